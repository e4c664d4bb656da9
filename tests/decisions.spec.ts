// Whoever agrees to counts or money is told first what others have corrected meanwhile.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import type { Sandbox } from './sandbox'
import {
  answer,
  approve,
  lay,
  picker,
  readChips,
  rememberSled,
  withTray,
  workOrders,
} from './steps'

const approvals = 'washing/workOrderInfo/'

/** A driver corrects a written order that waits for the manager. */
async function correct(page: Page, sandbox: Sandbox, getCount: number) {
  // Each call searches anew, so a second correction meets the same order only while that is still
  // waiting and still comes first. The submitId has to be set, as the approval page is opened with
  // it.
  const written = (await workOrders(page, { checkState: 0 })).find(
    ({ sourceType, submitId }) => sourceType === 0 && submitId,
  )!
  const { orderId, submitId, cusComId, cusComName, submitDeptId: orderDeptId } = written
  // The driver's call runs beside the page, which stays signed in as the manager and learns
  // nothing of the change by itself.
  const driver = await sandbox.elsewhere('driver')
  const change = { orderId, cusComId, orderDeptId, productName: '1.8米床单', getCount }
  await driver('/washing/workOrderInfo/ajax/updateWorkOrderInfo', change)
  return { orderId, submitId, cusComName }
}

test.describe('an order that a manager looks at', () => {
  // Filled before each test with the order that the page then shows. The 0 is never used.
  let submitId = 0

  test.beforeEach(async ({ page, signInAs, open, sandbox }) => {
    await signInAs('manager')
    await open(`${approvals}listCheckWorkOrderInfo`)
    // Sets a known count before the page is opened, so that a later correction can be told with
    // both numbers.
    submitId = (await correct(page, sandbox, 292)).submitId
    await open(`${approvals}checkWorkOrderInfo`, { submitId })
  })

  test('is approved only once a count that was corrected meanwhile is named', async ({
    page,
    sandbox,
  }) => {
    // Comes while the page still shows 292, so what the manager is about to approve is out of
    // date.
    await correct(page, sandbox, 999)
    await approve(page)
    // This first try approves nothing. It names the change from 292 to 999, the page takes over
    // the new count, and the button stays for a second try.
    await answer(page, '1.8米床单 292 → 999')
    await expect(page.locator('main')).toContainText('999')
    await expect(page.locator('#btnCheckOrder')).toBeVisible()
    await approve(page)
    await answer(page, '产品数：1', '继续审批')
    await answer(page, '确定同意', '同意')
    await expect(page.getByText('审批成功')).toBeVisible()
  })

  test('isn’t approved before its user knows that a colleague has refused it', async ({
    page,
    open,
    sandbox,
  }) => {
    const colleague = await sandbox.elsewhere('owner')
    // Takes the submission as an argument, because it refuses the one on the open page and later
    // one from the list.
    const refuse = (refused: number) =>
      colleague('/washing/workOrderInfo/ajax/saveCheckWorkResult', {
        ...{ submitId: refused, checkState: 0, confirmFlag: 1 },
      })
    await refuse(submitId)
    await approve(page)
    await answer(page, /陈国平.*不同意/)
    await expect(page.locator('#btnCheckOrder')).toBeHidden()

    await open(`${approvals}listCheckWorkOrderInfo`)
    const boxes = page.locator('#ulUnCheckListBox [name=WorkOrderInfo]')
    // The value of a box is the submission's id. It is read before the refusal, while the list
    // still has the order in second place.
    const second = Number(await boxes.nth(1).getAttribute('value'))
    for (const index of [0, 1]) await boxes.nth(index).check()
    await page.locator('#showdlgApplyChange').click()
    const sheet = page.locator('#dlgApplyChange')
    // Both orders are ticked and the sheet is open by now, but only the second one is refused, so
    // the batch is a mix of valid and outdated.
    await refuse(second)
    await approve(page, sheet)
    await answer(page, /陈国平.*不同意/)
    const refused = (await workOrders(page, { showAll: 1 })).filter((order) =>
      [submitId, second].includes(order.submitId),
    )
    // Both have to keep the state that the refusal gave them, which an approval would have
    // overwritten. Two entries also show that neither is absent from the list.
    expect(refused.map(({ checkState }) => checkState)).toEqual([2, 2])
  })
})

test('a batch is approved with the counts that its sheet tells, and without what a colleague was faster with', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('manager')
  await open(`${approvals}listCheckWorkOrderInfo`)
  await page.locator('#bntCheckedAll').click()
  await page.locator('#showdlgApplyChange').click()
  const sheet = page.locator('#dlgApplyChange')
  // Both changes come after the sheet was opened: a count corrected here, and an order refused
  // below. The sheet's own numbers are outdated in two ways.
  await correct(page, sandbox, 1240)
  const office = await sandbox.elsewhere('owner')
  const link = await page.locator('#ulUnCheckListBox .list-item').first().getAttribute('url')
  // The list's rows carry a link, and the submission's id is cut out of it: "…submitId=17" gives
  // "17".
  const decided = { submitId: /submitId=(\d+)/.exec(link!)![1]!, checkState: 0 }
  await office('/washing/workOrderInfo/ajax/saveCheckWorkResult', decided)
  await approve(page, sheet)
  // The count before the correction isn't set by this test, so only the new one is checked.
  await answer(page, /→ 1240/)
  await answer(page, /无 → .*不同意/)
  // The refused order leaves the batch while the corrected one stays in it, so nine are left to
  // approve.
  await expect(sheet).toContainText('9')
  await approve(page, sheet)
  await answer(page, '', '继续审批')
  await answer(page, '确定同意这 9 张工单吗？', '同意')
  await expect(page.getByText('审批成功')).toBeVisible()
})

test.describe('a hotel', () => {
  test.use({ shell: 'wechat' })

  test('pays a batch with the sum of now, which its dialog tells first', async ({
    page,
    signInAs,
    open,
    sandbox,
  }) => {
    const driver = await sandbox.elsewhere('driver')
    const call = '/washing/workOrderInfo/ajax/'
    const written = { cusComId: 108, orderDeptId: 603, productName: '1.8米床单' }
    // The test writes an order of its own with 100 pieces and keeps its id, so the hotel can tick
    // precisely this one.
    const { orderId } = await driver(`${call}saveWorkOrderInfo`, { ...written, getCount: 100 })
    await signInAs('hotelOwner')
    await open('washing/customerOrderInfo/listCustomerOrderInfo')
    await page.locator(`[name=orderId][value="${orderId}"]`).check()
    await page.locator('#btnPayBatch').click()
    const sum = page.locator('#payOrderAmount')
    // The sum is read while it still stands for 100 pieces. No price is known here, so the test
    // can only compare the sums before and after.
    const before = await sum.innerText()
    await driver(`${call}updateWorkOrderInfo`, { ...written, orderId, getCount: 80 })
    // The order has dropped to 80 pieces by now. This tap therefore opens no payment: it tells the
    // changed fee and renews the sum, and the next tap pays.
    await page.locator('#btnSavePay').click()
    await answer(page, '本单洗涤费')
    await expect(sum).not.toHaveText(before)
    await page.locator('#btnSavePay').click()
    await expect(page.getByRole('dialog', { name: '微信支付' })).toContainText(
      `¥${await sum.innerText()}`,
    )
  })
})

test('papers that the company has changed meanwhile are named before they are approved', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  const calls = '/payment/payMerchantApplyment/'
  const owner = await sandbox.elsewhere('owner')
  const papers = { comFullName: '杭州净澜', bankCardNo: '6222' }
  // Saved before the administrator looks, so 6222 is the number on the screen when it changes.
  await owner(`${calls}savePayMerchantApplyment`, papers)
  await signInAs('administrator')
  await open('payment/listApplyment')
  await page.locator('.list-item', { hasText: '杭州净澜' }).click()
  const result = page.getByRole('button', { name: '修改审核状态' })
  await result.click()
  await page.getByLabel('审核通过').check()
  // The result is already ticked when the bank account changes, so a save now would approve a
  // number that nobody has looked at.
  await owner(`${calls}savePayMerchantApplyment`, { ...papers, bankCardNo: '9555' })
  const save = page.locator('#btnSave')
  await save.click()
  await answer(page, '银行账号 6222 → 9555')
  // The administrator's choice survives the notice, and the second save only has to confirm it.
  await expect(page.getByLabel('审核通过')).toBeChecked()
  await save.click()
  await expect(page.getByText('审核通过')).toBeVisible()
  await expect(result).toBeVisible()
})

test.describe('a maker', () => {
  test.use(withTray)
  test.setTimeout(120_000)

  test('hears what a colleague has sent of the same order before more goes out', async ({
    page,
    client,
    signInAs,
    open,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_|Failed to load resource/)
    const orderId = 2902
    await rememberSled(page)
    await signInAs('makerStorekeeper')
    await open('storage/productOutOrder/addProductOutOrderForPurchase', { orderId })
    await client.locator('#storageName').click()
    await picker(client).getByText('成品库').click()
    await lay(page, '南通恒织纺织品有限公司 · 成品库', 1)
    await readChips(page, client, 1)
    const towels = client.locator('.entry-lines li').filter({ hasText: '浴巾' })
    // 25 is within the 30 that are still to be sent when the form is opened, and becomes too many
    // through the colleague's delivery.
    await towels.getByLabel('实送数').fill('25')

    const colleague = await sandbox.elsewhere('makerOwner')
    const { cusComId } = await colleague('/fac/facOrderInfo/loadFacOrderInfo', { id: orderId })
    // The call takes its lines as flat form fields, so each key carries the list's name and the
    // place of the line, as in contractOrderDetailList[0].realQty.
    const line = 'contractOrderDetailList[0].'
    await colleague('/company/contractOrderInfo/ajax/saveContractOrderInfoForFac', {
      ...{ refFacOrderId: orderId, cusComId, storageId: 86 },
      ...{ [`${line}productId`]: 34, [`${line}realQty`]: 8 },
    })
    await client.locator('#btnSave').click()
    // The colleague sent 8 of the 30, which leaves 22. Nothing goes out with this tap.
    await answer(client, '浴巾 待送数 30 → 22')
    await expect(towels).toContainText('待送数22')
    // The typed 25 is kept although only 22 are left: the number is the user's to change, which
    // the next step does with 5.
    await expect(towels.getByLabel('实送数')).toHaveValue('25')
    await towels.getByLabel('实送数').fill('5')
    await client.locator('#btnSave').click()
    await answer(client, '出库成功')
  })
})

test('after a refusal the screen shows what a colleague was faster with', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  const owner = await sandbox.elsewhere('owner')
  await signInAs('accountant')
  await open('order/orderInfo/listOrderInfo', { orderType: 4 })
  const bill = page.locator('.list > li').filter({ hasText: '取消订单' }).first()
  // The link is read first, because bill is sought anew at each use by its cancel button and would
  // mean another row once this one has lost it.
  const link = await bill.locator('.list-item').getAttribute('url')
  await bill.getByRole('button', { name: '手工入账' }).click()
  const orderId = /orderId=(\d+)/.exec(link!)![1]!
  // The order is cancelled after the booking form was opened, so the refusal has to come from the
  // save.
  await owner('/order/orderInfo/ajax/updateState', { orderId, state: 2 })
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '订单已取消，不能支付')
  // Exactly one cancelled row shows that the list was renewed after the refusal. It also needs a
  // list that had none before.
  await expect(page.locator('.list > li').filter({ hasText: '已取消' })).toHaveCount(1)

  await signInAs('storekeeper')
  await open('storage/productOutOrder/listProductOutOrder', { storageId: 81 })
  await page.locator('.list .list-item').first().click()
  await expect(page.getByRole('button', { name: '领取送货单' })).toBeVisible()
  const id = new URL(page.url()).searchParams.get('orderId')!
  await owner('/company/contractOrderInfo/ajax/updateState', { id, confirmFlag: 1 })
  await page.getByRole('button', { name: '领取送货单' }).click()
  await answer(page, '确定要领取')
  await answer(page, '出库单不存在')
  // A list that is still loading has no rows and would satisfy the count of 0 below, so a first
  // row has to be there before.
  await expect(page.locator('.list .list-item').first()).toBeVisible()
  // The address has to end with the id, so that for 12 a row with orderId=123 isn't counted.
  await expect(page.locator(`.list-item[url$="orderId=${id}"]`)).toHaveCount(0)
})

// Makes two tests, one for each way in which the look before an approval can fail. as const keeps
// the kinds as literal types instead of plain strings.
for (const [why, fault] of [
  ['is refused', { kind: 'refuse' }],
  ['asks for what its user may not see', { kind: 'status', status: 403 }],
] as const) {
  test(`a look that ${why} stops nobody, and ends no login`, async ({
    page,
    signInAs,
    open,
    sandbox,
    expectError,
  }) => {
    expectError(/403/)
    await signInAs('manager')
    await open(`${approvals}listCheckWorkOrderInfo`)
    await page.locator('#ulUnCheckListBox .list-item').first().click()
    await page.getByRole('button', { name: '同意', exact: true }).click()
    // Hits only the look that precedes the approval. The call that saves the decision has another
    // path and works as usual.
    await sandbox.fault({ ...fault, path: 'loadWorkOrderInfoForCheck' })
    // The wait starts before the answer that triggers the call, since a response that came earlier
    // would be missed. It is awaited only at the end.
    const sent = page.waitForResponse(/saveCheckWorkResult/)
    await answer(page, '确定同意', '同意')
    expect(await (await sent).json()).toMatchObject({ state: 0 })
  })
}

test('without a network a look leaves the list as it was, for the next try', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('accountant')
  await open('washing/workOrderInfo/listUnpaidWorkOrderInfo')
  await page.locator('.tick input').first().check()
  await page.locator('#btnPayBatch').click()
  // The network goes after the dialog was opened, so the look on saving is the first call to fail.
  await sandbox.breakdown({ kind: 'offline' })
  await page.locator('#btnSavePay').click()
  await answer(page, '请再试一次')
  // The bar of the ticked orders is still there, so the user can try again without choosing anew.
  await expect(page.locator('.tick-bar')).toBeVisible()
})
