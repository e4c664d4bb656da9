// What becomes of delivery notes: merged, claimed, billed, signed for, or deleted.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, ask, numberOn, picker, withTray, workOrders } from './steps'

/**
 * Reads a note as the server has it, whatever the screen shows. It takes one reply of the list
 * call and searches it by id. An id that isn't in the reply gives undefined, so reading a field of
 * the result then throws and fails the test.
 */
const note = async (page: Page, id: number) => {
  const list = '/company/contractOrderInfo/ajax/loadContractOrderInfoList'
  const { entities } = (await ask(page, list, { pageSize: -1 })).data
  return entities.find((each: { id: number }) => each.id === id)
}

// The limit covers a whole test, not a single step. Several tests here sign in two or three times
// and answer a row of dialogs, and all of that counts against the same two minutes.
test.setTimeout(120_000)

/**
 * Takes direct children of the list, so that items nested inside a row don't shift the positions
 * used with nth(). The locator is looked up anew at each use and so follows the page through
 * reloads and other sign-ins.
 */
const rows = (page: Page) => page.locator('.list > li')

// Follows one note through the hands of both companies. The merge makes it, its id is taken from
// the address, the laundry claims and bills it, the hotel signs, and the laundry then finds the
// signature on the same id.
test('two notes become one, which is taken out, billed and signed for', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  await open('storage/productOutOrder/listProductOutOrder', { storageId: 81 })
  const merge = page.getByRole('button', { name: '合并出库' })
  // Ticks by position, so the test relies on the order of the list: rows 0 and 1 can be merged,
  // while row 3 was filled in by hand and is refused.
  const tick = (index: number) => rows(page).nth(index).getByRole('checkbox')
  await merge.click()
  await answer(page, '请选择要合并的出库单')
  // A single tick isn't enough for a merge. It stays set during the next two attempts and becomes
  // one half of the pair that is accepted in the end.
  await tick(0).check()
  await merge.click()
  await answer(page, '请选择两张以上')
  await tick(3).check()
  await merge.click()
  await answer(page, '不支持对手工填写单据的合并')
  await tick(3).uncheck()
  await tick(1).check()
  await merge.click()

  const lines = page.locator('.entry-lines li')
  await expect(lines).toHaveText([/1.8米床单.*标签数\s*8/s, /枕套.*标签数\s*8/s])
  await expect(page.getByLabel('是否计洗涤费')).not.toBeChecked()
  // An emptied quantity must be refused rather than saved as nothing. The line then gets 9 in
  // place of the 8 tags read, and the new note reads 8 + 9 = 17.
  await lines.nth(1).getByLabel('实送数').fill('')
  await page.locator('#btnSave').click()
  await answer(page, '实送数不能为空')
  await lines.nth(1).getByLabel('实送数').fill('9')
  await page.locator('#btnSave').click()
  await answer(page, '保存成功，等待出库')
  await expect(rows(page).first()).toContainText('出库数量：17')
  // The merged note now stands first, and below it comes one of those that went into it. Deleting
  // that one is confirmed first and refused afterwards, because it belongs to the merged note.
  await rows(page).nth(1).getByRole('button', { name: '删除' }).click()
  await answer(page, '确定要删除吗')
  await answer(page, '已合并到出库单')

  await rows(page).first().locator('.list-item').click()
  await expect(page.locator('main')).toContainText(/由以下出库单合并而成.*700011.*700012/s)
  // Kept for the end of the test, where the owner opens the same note again after the hotel has
  // signed.
  const id = Number(new URL(page.url()).searchParams.get('orderId'))
  await page.getByRole('button', { name: '领取送货单' }).click()
  await answer(page, '确定要领取')
  await answer(page, '领取成功')
  // Counted before billing, so that the check below holds for whatever number of work orders there
  // was.
  const before = await workOrders(page)
  await page.getByRole('button', { name: '补洗涤费工单' }).click()
  await answer(page, '洗涤费工单吗')
  await answer(page, '已生成')
  // The button goes once the note is billed. Waiting for that comes before the count, which is
  // read once and not retried.
  await expect(page.getByRole('button', { name: '补洗涤费工单' })).toBeHidden()
  expect(await workOrders(page)).toHaveLength(before.length + 1)

  await signInAs('hotelOwner')
  await open('company/contractOrderInfo/listContractOrderInfo_customer')
  // Has to be read before signing. The check at the end compares with it and expects one less, not
  // a fixed number.
  const toSign = await numberOn(page.locator('#unsignedCount'))
  // The hotel's list words the quantity differently from the laundry's, but the sum of 17 is the
  // same and picks out the merged note.
  await rows(page).filter({ hasText: '配送数量：17' }).locator('.list-item').click()
  await page.getByRole('button', { name: '签收' }).click()
  await answer(page, '确定将开始签署签收单合同')
  await page.getByRole('button', { name: '签署', exact: true }).click()
  await expect(page.getByRole('heading')).toHaveText('已签署')
  // The list is opened again so that its count is loaded after the signature.
  await open('company/contractOrderInfo/listContractOrderInfo_customer')
  expect(await numberOn(page.locator('#unsignedCount'))).toBe(toSign - 1)

  await signInAs('owner')
  await open('storage/productOutOrder/listOutOrderDetail', { orderId: id })
  await expect(page.locator('main')).toContainText('完成签收')
})

// Deletes a note whose contract is being signed. Two questions come up: the usual one, and a
// second because the note has already left. Cancelling the second must leave the note in place.
test('what is on its way is deleted only if the user is sure', async ({ signInAs, open, page }) => {
  await signInAs('owner')
  await open('storage/productOutOrder/listProductOutOrder', { storageId: 81 })
  const row = rows(page).filter({ hasText: '合同签署中' })
  // Goes through both questions and passes the reply to the second. Run first with cancel and then
  // with confirm, it also shows that cancelling changed nothing, as the second run needs the same
  // row again.
  const remove = async (reply: string) => {
    await row.getByRole('button', { name: '删除' }).click()
    await answer(page, '确定要删除吗')
    await answer(page, '已经出库', reply)
  }
  await remove('取消')
  await remove('确定')
  await answer(page, '删除成功')
  await expect(row).toHaveCount(0)

  // Administrators can delete any note, and are asked the same.
  await signInAs('administrator')
  await open('company/contractOrderInfo/listContractOrderInfoForSys')
  await page.getByRole('button', { name: '查询' }).click()
  await page.getByLabel('选择客户').click()
  await picker(page).getByText('杭州净澜布草洗涤有限公司').click()
  await page.locator('#btnSearch').click()
  // No row may lack the customer's name. A count of zero would also hold for an empty list, but
  // the next step needs a row to click.
  await expect(rows(page).filter({ hasNotText: '客户名称：杭州净澜' })).toHaveCount(0)
  const received = rows(page).filter({ hasText: '南通恒织' }).filter({ hasText: '部分签收' })
  await received.getByRole('button', { name: '删除' }).click()
  await answer(page, '确定要删除该出库单吗')
  await answer(page, '已经出库')
  await answer(page, '删除成功')
  await expect(received).toHaveCount(0)
})

test('a driver claims a note and hands it back', async ({ signInAs, open, page }) => {
  await signInAs('driver')
  await open('company/contractOrderInfo/listContractOrderInfoForApply')
  // Bound to the first row and its claim button, so that after claiming a count of zero means that
  // this row has lost the button, even if others still have theirs.
  const claim = rows(page).first().getByRole('button', { name: '领取' })
  await claim.click()
  await answer(page, '确定要领取')
  await answer(page, '领取出库单成功')
  await expect(claim).toHaveCount(0)
  await expect(rows(page).first()).toContainText('已出库')
  // The screen says that the note is out; this asks the server for the same. State 1 stands after
  // claiming, and 0 again after handing back.
  expect((await note(page, 700012)).orderState).toBe(1)

  await page.getByRole('button', { name: '查询' }).click()
  // A claimed note is looked for among the claimed ones, where it can be handed back.
  await page.getByLabel('是否领单').selectOption('已领单')
  await page.locator('#btnSearch').click()
  await rows(page).first().getByRole('button', { name: '退回' }).click()
  await answer(page, '确定要退回')
  await answer(page, '退回出库单成功')
  // Both fields must be reset. With the state alone at 0, the note would still carry the driver's
  // staffId.
  expect(await note(page, 700012)).toMatchObject({ orderState: 0, staffId: 0 })
})

// Merges for signing while a note disappears underneath, then checks what has become of the parts:
// they point to the merged note, can't be signed for by themselves, and leave one open note that
// goes straight to signing.
test('notes are merged for signing; a single one is signed as it is', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  await open('storage/productOutOrder/listProductOutOrder')
  // The customer is read from a known note, so that the page opened next lists the notes that
  // belong with it.
  const { cusComId } = await note(page, 700012)
  await open('company/contractOrderInfo/mergeContractOrderInfo', { storageId: 81, cusComId })
  // Besides checking the number, this waits until the list is loaded. The change that follows must
  // come after that, or the page would never show the note that is then gone.
  await expect(rows(page)).toHaveCount(5)
  // Somebody else is faster.
  await ask(page, '/company/contractOrderInfo/ajax/updateState', { id: 700010, state: 3 })
  await page.getByRole('button', { name: '全选' }).click()
  const merge = async () => {
    await page.getByRole('button', { name: '发起合并签署' }).click()
    // The answer yes is what the check of feeFlag further down relies on: the merged note must
    // carry 1.
    await answer(page, '是否需要计算洗涤费', '是')
  }
  await merge()
  await answer(page, '已经变更')
  // The refused attempt has loaded the list anew, five notes less the one that was changed. The
  // next attempt ticks nothing, so the remaining four must have kept their ticks.
  await expect(rows(page)).toHaveCount(4)
  await merge()
  await answer(page, '发起合并签署成功')
  await expect(rows(page).first()).toContainText('出库数量：34')
  // Each part names the note that it went into. From here on the merged note is known by this id.
  const { mergeToOrderId } = await note(page, 700012)
  expect((await note(page, mergeToOrderId)).feeFlag).toBe(1)

  // What was out already is billed with the note that it belongs to now.
  await rows(page).filter({ hasText: '出库单号：700008' }).locator('.list-item').click()
  await expect(page.locator('main')).toContainText(`已合并到出库单${mergeToOrderId}`)
  await expect(page.getByText('预览签收单')).toBeVisible()
  // Absence is checked after the preview has appeared. On a page still loading the button would be
  // missing anyway.
  await expect(page.getByRole('button', { name: '补洗涤费工单' })).toHaveCount(0)

  // Goes to the signing page directly with a note that was merged, past the lists that would lead
  // elsewhere. It must be refused there as well.
  await open('company/contractInfo/addSendElectContractInfo', {
    sourceType: 4,
    sourceRefId: 700012,
  })
  await answer(page, '已合并到出库单')

  // All that is open now is this one.
  const next = page.waitForRequest(/addSendElectContractInfo/)
  // With one note open there is nothing to merge, and the page goes on to signing by itself. The
  // wait for that request began before this call, because the request may be sent while the page
  // is still opening.
  await open('company/contractOrderInfo/mergeContractOrderInfo', { storageId: 81, cusComId })
  expect((await next).url()).toContain(`sourceRefId=${mergeToOrderId}`)
})

// Here the other change comes while the question about the fee is open, after the merge was
// started. One note is left, and the page must stay where it is instead of sending that one for
// signing unasked.
test('notes are signed as one whether or not they are billed, and nobody else decides for the last', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  await open('company/contractOrderInfo/mergeContractOrderInfo', { storageId: 81, cusComId: 109 })
  await page.getByRole('button', { name: '全选' }).click()
  await page.getByRole('button', { name: '发起合并签署' }).click()
  // Sent between the click and the answer, so that the notes ticked no longer match those on the
  // server when the merge is carried out.
  await ask(page, '/company/contractOrderInfo/ajax/updateState', { id: 700003, state: 3 })
  await answer(page, '是否需要计算洗涤费', '是')
  await answer(page, '已经变更')
  await expect(rows(page)).toHaveCount(1)
  // The button can be used again, which leaves the decision about the last note to the user.
  await expect(page.getByRole('button', { name: '发起合并签署' })).toBeEnabled()
})

// Saves a note with no tags read but seven pieces sent. The seven must appear in the list for
// merging and in the contract that the hotel gets.
test('a hotel signs for what was sent, whatever of it was read', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  await open('storage/productOutOrder/listProductOutOrder')
  // Saved by a direct call, which sets the two quantities apart: qty 0 and realQty 7. Whatever
  // shows qty would show 0, so each 7 below can come from realQty.
  const saved = await ask(page, '/company/contractOrderInfo/ajax/saveContractOrderInfo', {
    storageId: 81,
    cusComId: 108,
    'contractOrderDetailList[0].productId': 401,
    'contractOrderDetailList[0].qty': 0,
    'contractOrderDetailList[0].realQty': 7,
  })
  await open('company/contractOrderInfo/mergeContractOrderInfo', { storageId: 81, cusComId: 108 })
  await expect(rows(page).first()).toContainText(/床单.*白\s*7/)

  await signInAs('hotelOwner')
  await open('company/contractOrderInfo/listContractOrderInfo_customer')
  // The hotel's own view of the note carries the contract made for it, and the contract's id is
  // needed to open it.
  const { extra } = await ask(
    page,
    '/company/contractOrderInfo/ajax/loadContractOrderInfoForCustomer',
    { id: saved.data.id },
  )
  await open('company/contractInfo/showSendContractInfo', { id: extra.contractInfo.id })
  await expect(page.locator('tbody tr td').last()).toHaveText('7')
})

test.describe('in the installed app', () => {
  test.use(withTray)

  // Covers both moments at which a note can vanish: while the merge form is open, and before the
  // form is opened. In both cases going back must show a list without it, with the other notes
  // still there.
  test("a note that somebody else has deleted goes from the list once it can't be merged", async ({
    signInAs,
    open,
    page,
    client,
  }) => {
    await signInAs('owner')
    await open('storage/productOutOrder/listProductOutOrder', { storageId: 81 })
    // Rows are found by number here, not by position, since positions shift when a note goes.
    const row = (id: number) => client.locator('.list > li').filter({ hasText: `出库单号：${id}` })
    // Deletes behind the app's back with a direct call. The list on the screen isn't told and
    // keeps the row until it loads again.
    const remove = (id: number) =>
      ask(page, '/company/contractOrderInfo/ajax/updateState', { id, state: 3 })
    const merge = async (...ids: number[]) => {
      for (const id of ids) await row(id).getByRole('checkbox').check()
      await client.locator('#btnMerge').click()
    }
    await merge(700011, 700012)
    // Both lines must be in the form before one of the notes is deleted, so that the refusal comes
    // from saving and not from opening.
    await expect(client.locator('.entry-lines li')).toHaveCount(2)
    await remove(700011)
    await client.locator('#btnSave').click()
    await answer(client, '已经变更')
    // The back key belongs to the device around the app, hence page, while the app's content is
    // reached through client.
    await page.locator('.key-back').click()
    await expect(row(700012)).toBeVisible()
    await expect(row(700011)).toHaveCount(0)

    await remove(700010)
    // Ticks one note more. A single tick is turned down in the first test, so this counts on
    // 700012 still being ticked from before.
    await merge(700010)
    await expect(client.getByText('已经变更')).toBeVisible()
    await page.locator('.key-back').click()
    await expect(row(700012)).toBeVisible()
    await expect(row(700010)).toHaveCount(0)
  })
})

test('a send list holds what its notes bring, at the prices that were typed', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  // Both notes are named in the address, and the form starts with a line for each of their goods.
  await open('company/contractSendOrderInfo/addContractSendOrderInfo', { ids: '700011,700012' })
  const lines = page.locator('.entry-lines li')
  await lines.nth(1).getByLabel('单价').fill('')
  await page.getByRole('button', { name: '提交发货单' }).click()
  await answer(page, '单价不能为空')
  await lines.nth(0).getByLabel('实送数').fill('5')
  await lines.nth(0).getByLabel('单价').fill('70.1')
  await lines.nth(1).getByLabel('单价').fill('10')
  // The total follows what was typed: 5 × 70.10 is 350.50, 8 × 10.00 is 80.00, together 430.50.
  // The 8 of the second line was brought by the notes and is left alone.
  await expect(page.locator('.entry-total')).toContainText('430.50')
  await page.getByRole('button', { name: '提交发货单' }).click()
  await answer(page, '保存成功')
  // An array asks for exactly these rows in this order, so a surplus line would fail as well.
  await expect(page.locator('tbody tr')).toHaveText([
    /5 条\s*70.10\s*350.50/,
    /8 个\s*10.00\s*80.00/,
  ])
})

// The note looks open to the user until the server refuses. A missing reason is caught first,
// before the question whether to take the contract back.
test('a contract is taken back with a reason, unless it is signed', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  await open('storage/productOutOrder/listOutOrderDetail', { orderId: 700002 })
  await page.getByRole('button', { name: '撤回合同' }).click()
  const send = page.getByRole('button', { name: '确定撤回' })
  await send.click()
  await answer(page, '请填写撤回原因')
  await page.getByLabel('撤回原因').fill('数量有误')
  await send.click()
  await answer(page, '确定要撤回合同吗')
  await answer(page, '不能撤回')
  // The note is shown as it is now, and the reason waits for another try.
  await page.getByRole('button', { name: '撤回合同' }).click()
  // Filled in before the refusal and not typed again, so the form must have kept it while the note
  // was reloaded.
  await expect(page.getByLabel('撤回原因')).toHaveValue('数量有误')
})
