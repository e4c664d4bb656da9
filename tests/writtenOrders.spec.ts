// Work orders written by hand: what is counted, what is owed, and that nothing typed is lost or stored twice.
import type { Page } from '@playwright/test'
import type { ProductInfo } from '#business/products'
import type { WorkOrderInfo } from '#business/workOrders'
import { expect, test } from './fixtures'
import {
  answer,
  approve,
  ask,
  type Client,
  choosePerson,
  lay,
  picker,
  pickerOk,
  picture,
  reloadClient,
  upload,
  withTray,
  workOrders,
} from './steps'

const screen = 'washing/workOrderInfo/'
const village = '富春桃源度假村'

/** Everybody's work orders. */
const orders = (page: Page) => workOrders(page, { showAll: 1 })

/**
 * The numbers come in the order in which the server lists the products, so callers compare them by
 * position: index 0 is the sheets, index 1 the covers.
 */
const owed = async (page: Page, { cusComId, cusDeptId }: WorkOrderInfo): Promise<number[]> =>
  (
    await ask(page, 'productInfo/ajax/loadProductInfoList', { cusComId, cusDeptId })
  ).data.entities.map((product: ProductInfo) => product.oweCount)

/**
 * The name has to match exactly, or a customer whose name contains it would be found as well.
 */
const pickCustomer = (client: Client, name: string) =>
  picker(client).getByText(name, { exact: true }).click()

/** From the department, whose choice opens by itself, to the customer's products. */
async function begin(client: Client, dept: string, customer = village) {
  await client.locator('.choice', { hasText: dept }).click()
  await pickCustomer(client, customer)
}

/** One count after the other, as with one thumb. */
async function count(page: Page, ...counts: (number | string)[]) {
  // Only the first field is clicked. Enter has to move on to the next one by itself, so the counts
  // land on the products in the order given.
  await page.locator('[name=getCount]').first().click()
  // Counts may be strings, so that characters other than plain digits can be typed too.
  for (const each of counts) {
    await page.keyboard.type(String(each))
    await page.keyboard.press('Enter')
  }
}

async function submit(client: Client, ...answers: string[]) {
  await client.locator('#btnSave').click()
  // The messages are answered one after the other in the order they appear. A question that is
  // missing, or out of turn, stops the test here.
  for (const text of answers) await answer(client, text)
}
/**
 * The usual course for an order without a picture: a warning, the question whether to submit, and
 * the success message.
 */
const withoutPhoto = ['还没有上传底单照片', '确定要提交该工单吗', '工单提交成功']

test('linen is collected, submitted, delivered and corrected, and what is owed is right each time', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  // The test goes through five sign-ins and several screens, which takes more than the usual time.
  test.setTimeout(90_000)
  await signInAs('driver')
  await open(`${screen}addWorkOrderInfo`)
  await begin(page, '收洗部')
  // The second count is typed with full-width digits and an ideographic full stop. It is read as
  // 30.5 and cut to 30, so the total is 40 + 30 = 70.
  await count(page, 40, '３０。5')
  await expect(page.locator('#totalQty')).toHaveText('70')
  // This is an older order of the same customer. It is used only for its customer and department
  // ids, which tell owed whose products to ask for.
  const sheets = (await orders(page)).find((order) => order.cusComName === village)!
  // What is owed is read before submitting, as all later numbers are compared with this state. The
  // defaults stand in for a product that isn't listed.
  const [sheetsBefore = 0, coversBefore = 0] = await owed(page, sheets)
  await submit(page, ...withoutPhoto)
  await expect(page).toHaveURL(/listWorkOrderInfo/)
  // Linen that is collected is owed to the customer from the moment of submitting: 40 more sheets
  // and 30 more covers.
  expect((await owed(page, sheets)).slice(0, 2)).toEqual([sheetsBefore + 40, coversBefore + 30])

  // The washing department submits it, with somebody who worked on it.
  await signInAs('storekeeper')
  await open(`${screen}addWorkOrderInfo`)
  await begin(page, '水洗车间')
  // Another order that was tapped before comes too late.
  await sandbox.fault({ kind: 'slow', path: 'loadWorkOrderInfo', delay: 1000 })
  // The total of 70 marks the order made above. Any other one is tapped first, and its delayed
  // details must not replace those of the second tap.
  await page.locator('.order-item', { hasNotText: '70 件' }).first().click()
  await page.locator('.order-item', { hasText: '70 件' }).click()
  await choosePerson(page, '#submitAssistName', '白晓东')
  await page.locator('#btnSubmitOrder').click()
  await answer(page)
  await answer(page, '工单提交成功')
  await expect(page.locator('.order-item', { hasText: '70 件' })).toHaveCount(0)
  const collected = (await orders(page)).find((order) => order.totalQty === 70)!
  // The whole order is handed over as the query. The cast gets it past the narrower type of the
  // parameter.
  const { rec } = await ask(page, 'workOrderInfo/ajax/loadMainWorkOrderInfo', collected as never)
  expect(rec.staffList[0].staffName).toBe('白晓东')

  await signInAs('driver')
  await open(`${screen}addWorkOrderInfo`)
  await begin(page, '配送部')
  const owedAfter = page.locator('[name=oweCount]')
  await expect(owedAfter.first()).toHaveValue(String(sheetsBefore + 40))
  // Nothing has been counted yet, so the form refuses before it asks about a photo.
  await submit(page, '还没有填写洗涤数量')
  await count(page, 25)
  // The field shows what is left after this delivery: 40 more than at first, minus 25, makes 15
  // more.
  await expect(owedAfter.first()).toHaveValue(String(sheetsBefore + 15))
  await submit(page, ...withoutPhoto)
  await expect(page).toHaveURL(/listWorkOrderInfo/)
  const delivered = (await orders(page)).find((order) => order.totalQty === 25)!
  // The amount is kept from before the correction, to be compared with the corrected one at the
  // end.
  const { orderId, submitId, washingAmount } = delivered

  await signInAs('manager')
  await open(`${screen}checkWorkOrderInfo`, { submitId })
  await approve(page)
  await expect(page.locator('#checkNoteBox')).toContainText('已同意')

  await signInAs('driver')
  await open(`${screen}showWorkOrderInfo`, { orderId })
  await page.locator('#btnSendConfirm').click()
  await page.locator('#dlgSendConfirm textarea').fill('交前台')
  await page.locator('#btnSaveConfirm').click()
  await page.getByText('送达确认成功').waitFor()
  // Neither the approval nor the confirmed delivery changes what is owed. The 25 sheets were taken
  // off once, on submitting.
  expect((await owed(page, sheets))[0]).toBe(sheetsBefore + 15)

  // Five sheets fewer than written: the customer is owed them again, and pays for what it got.
  const manager = await sandbox.elsewhere('manager')
  // The delivery has been approved, so a change must be applied for and agreed to before the form
  // accepts it. The manager does so in a session of their own, and this page stays with the
  // driver.
  await manager('/washing/workOrderInfo/ajax/saveApply', { orderId, applyReason: '多记了5条' })
  await manager('/washing/workOrderInfo/ajax/saveEditCheck', { orderId, checkState: 2 })
  await open(`${screen}editWorkOrderInfo`, { orderId, submitId })
  await page.locator('[name=getCount]').first().fill('20')
  // The form adds the 25 written before to the 15 still owed and takes off the new 20, which
  // leaves 20 more than at the start.
  await expect(owedAfter.first()).toHaveValue(String(sheetsBefore + 20))
  await submit(page, '还没有上传底单照片', '确定提交该工单吗', '工单提交成功')
  await expect(page).toHaveURL(/listWorkOrderInfo/)
  expect((await owed(page, sheets))[0]).toBe(sheetsBefore + 20)
  const corrected = (await orders(page)).find((order) => order.orderId === orderId)!
  // The price follows the count, so an amount of 100 for 25 sheets becomes 80 for 20. Fractions
  // may be rounded differently, hence the comparison with a tolerance.
  expect(corrected.washingAmount).toBeCloseTo((washingAmount * 20) / 25)
})

for (const user of ['driver', 'manager'] as const) {
  test(`a saved order that the ${user} opens for correction and saves as it is stays the same`, async ({
    page,
    signInAs,
    open,
  }) => {
    await signInAs(user)
    await open(`${screen}listWorkOrderInfo`)
    const all = (await orders(page)).filter((order) => order.sourceType === 0)
    // Four orders are tried: for type 0 and for type 1, one whose customer has no department and
    // one whose customer has. They differ in how the form is filled when it opens.
    const cases = [0, 1].flatMap((type) => [
      all.find((order) => order.orderType === type && !order.cusDeptId)!,
      all.find((order) => order.orderType === type && order.cusDeptId)!,
    ])
    for (const { orderId, submitId } of cases) {
      const stored = async () => {
        const { data } = await ask(page, 'workOrderInfo/ajax/loadMainWorkOrderInfo', { orderId })
        // Saving may add to the log, so the log is left out of the comparison. What is owed is
        // included, since counting the same linen twice would show there and not in the order.
        return { ...data, logList: [], owed: await owed(page, data) }
      }
      const before = await stored()
      await open(`${screen}editWorkOrderInfo`, { orderId, submitId })
      await submit(page, '确定提交该工单吗', '工单提交成功')
      await expect(page).toHaveURL(/listWorkOrderInfo/)
      // The order is read again from the server, so this compares what is stored and not what the
      // form shows.
      expect(await stored()).toEqual(before)
    }
  })
}

test('whoever read chips last still finds the form in which linen is counted', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('driver')
  // The chip screen is visited first, so that it is the last one used when the menu entry is
  // tapped.
  await open(`${screen}confirmSendWorkOrder`)
  await open('member/ucenter')
  await page.getByText('回收洗涤').click()
  await page.getByText('手工填写').click()
  await begin(page, '收洗部')
  await expect(page.locator('[name=getCount]').first()).toBeVisible()
})

test.describe('a driver who writes an order', () => {
  test.beforeEach(async ({ signInAs, open }) => {
    await signInAs('driver')
    await open(`${screen}addWorkOrderInfo`)
  })

  test('products of a customer that is no longer chosen come too late', async ({
    page,
    sandbox,
  }) => {
    await sandbox.fault({ kind: 'slow', path: 'loadProductInfoList', delay: 1500 })
    // The wait begins before the customer is chosen, because the request goes out during that
    // step.
    const asked = page.waitForRequest(/loadProductInfoList/)
    await begin(page, '收洗部')
    // The response is deliberately not awaited yet. Waiting here would let the first customer's
    // products arrive before the second customer is chosen.
    const late = (await asked).response()
    await page.locator('#cusComName').click()
    await pickCustomer(page, '杭州钱江望潮国际大酒店')
    await page.locator('#cusDeptPicker').click()
    await page.getByText('餐饮部').click()
    // The department chosen now has three products, so a list replaced by the late one can be told
    // by its length.
    await expect(page.locator('[name=getCount]')).toHaveCount(3)
    // Now the late answer is allowed to arrive in full. There is no response object if the request
    // failed, which the optional call allows for.
    await (await late)?.finished()
    // One more frame gives the page time to act on the late answer. Without it the next check
    // could pass before anything had changed.
    await page.evaluate(() => new Promise(requestAnimationFrame))
    await expect(page.locator('[name=getCount]')).toHaveCount(3)
  })

  test('a day that is chosen stays, whenever the customer is known or changed', async ({
    page,
    sandbox,
  }) => {
    // Details of the customer arrive a second and a half late, so the day is chosen before they
    // are known.
    await sandbox.fault({ kind: 'slow', path: 'loadCompanyInfo', delay: 1500 })
    await begin(page, '收洗部')
    await page.locator('#orderDate').click()
    await page.getByRole('button', { name: '1', exact: true }).click()
    // Only the ending is compared, so the test works in whatever month the calendar opens.
    await expect(page.locator('#orderDate')).toHaveValue(/-01$/)
    await expect(page.locator('[name=getCount]').first()).toBeVisible()
    await page.locator('#cusComName').click()
    await pickCustomer(page, '北高峰精品酒店')
    // The new customer's products must have appeared before the day is checked again, or the check
    // would still look at the former state.
    await expect(page.locator('[name=getCount]').first()).toBeVisible()
    await expect(page.locator('#orderDate')).toHaveValue(/-01$/)
  })

  test('counts survive a refused save and a page that was put away, and are asked about before they go', async ({
    page,
    sandbox,
  }) => {
    await begin(page, '收洗部')
    // The two counts make 19, the number by which the order is recognised in the rest of the test.
    await count(page, 12, 7)
    await sandbox.fault({ kind: 'refuse', path: 'saveWorkOrderInfo', message: '服务器正忙' })
    await submit(page, '还没有上传底单照片', '确定要提交该工单吗', '服务器正忙')

    // This takes care of the browser's own dialogs, such as the question before a page is
    // unloaded. Once there is a listener it has to answer them, or the reload would hang.
    page.on('dialog', (dialog) => dialog.accept())
    // The draft is kept in the history entry, which outlives a reload. The page is reloaded only
    // after the draft has been written there.
    await page.waitForFunction(() => JSON.stringify(history.state).includes('unsaved'))
    await page.reload()
    await expect(page.locator('#totalQty')).toHaveText('19')
    await expect(page.locator('#cusComName')).toHaveValue(village)

    await page.locator('.title-back').click()
    // The way back is declined, so the form stays and the customer can be changed next.
    await answer(page, '还没有保存', '取消')
    await page.locator('#cusComName').click()
    await pickCustomer(page, '北高峰精品酒店')
    await expect(page.getByRole('alertdialog')).toContainText('已经填写了19件')
    // The question is still open when the page is loaded again.
    await page.reload()
    // The question has to come back after the reload, since the new customer is chosen but nobody
    // has decided about the counts. Keeping them leaves the total at 19.
    await answer(page, '已经填写了19件', '保留')
    await expect(page.locator('#totalQty')).toHaveText('19')
    await submit(page, ...withoutPhoto)
    await expect(page).toHaveURL(/listWorkOrderInfo/)
    const saved = (await orders(page)).filter((order) => order.totalQty === 19)
    // Comparing the whole list proves two things: the refused attempt left no second order, and
    // the one stored belongs to the customer chosen last.
    expect(saved.map((order) => order.cusComName)).toEqual(['北高峰精品酒店'])
  })

  test('a customer that has used up what it prepaid gets nothing delivered, but its linen collected', async ({
    page,
  }) => {
    await begin(page, '配送部', '余杭小满民宿')
    await answer(page)
    await expect(page.locator('#addOrderBox')).toContainText('客户的预存余额不足，不能出库！')
    await expect(page.locator('#btnSave')).toBeHidden()
    // The same customer is tried again for another department. Only deliveries are barred, so the
    // fields for counting must appear this time.
    await page.locator('#orderDeptPicker').click()
    await begin(page, '收洗部', '余杭小满民宿')
    await expect(page.locator('[name=getCount]').first()).toBeVisible()
  })
})

test('a correction for another customer keeps the counts; old photos go only with the save', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('driver')
  await open(`${screen}listWorkOrderInfo`)
  // The order needs a photo to remove and a customer without a department, so that the department
  // given later is a real change.
  const order = (await orders(page)).find(
    (each) => each.sourceType === 0 && each.orderType === 0 && !each.cusDeptId && each.orderImage,
  )!
  const removals: string[] = []
  // Removals are recorded from before the form is opened, so one sent too early, on the click
  // itself, would be noticed.
  page.on('request', (request) => {
    if (request.url().includes('removeFile')) removals.push(request.url())
  })
  await open(`${screen}editWorkOrderInfo`, { orderId: order.orderId, submitId: order.submitId })
  await page.locator('.btn-del-img').click()
  await answer(page)
  await expect(page.locator('.btn-del-img')).toHaveCount(0)
  await page.locator('#cusComName').click()
  await pickCustomer(page, '杭州钱江望潮国际大酒店')
  await page.locator('#cusDeptPicker').click()
  await page.getByText('餐饮部').click()
  await expect(page.locator('#totalQty')).toHaveText(String(order.totalQty))
  // The photo has gone from the form, but the file must still exist. If the user left now without
  // saving, the stored order would still refer to it.
  expect(removals).toEqual([])
  // With its photo taken away, the order counts as one without a picture, so the warning appears
  // again.
  await submit(page, '还没有上传底单照片', '确定提交该工单吗', '工单提交成功')
  await expect(page).toHaveURL(/listWorkOrderInfo/)
  expect(removals).toHaveLength(1)
  const after = (await orders(page)).find((each) => each.orderId === order.orderId)!
  expect(after).toMatchObject({ cusDeptName: '餐饮部', totalQty: order.totalQty, orderImage: '' })
})

test('a correction keeps its counts while its department is changed', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('driver')
  await open(`${screen}listWorkOrderInfo`)
  const order = (await orders(page)).find(
    (each) => each.sourceType === 0 && each.orderType === 0 && each.orderImage,
  )!
  const { orderId, submitId, totalQty } = order
  // The new total is worked out from the stored one: with 50 pieces in all and 20 of the first
  // product, changing that to 7 gives 37.
  const corrected = String(totalQty - order.workOrderDetailList[0]!.getCount + 7)
  await open(`${screen}editWorkOrderInfo-bak`, { orderId, submitId })
  await page.locator('[name=getCount]').first().fill('7')
  // The department is changed twice, and the counts have to outlast both changes, not merely the
  // last one.
  for (const dept of ['水洗车间', '收洗部']) {
    await page.locator('#orderDeptPicker').click()
    await page.locator('.choice', { hasText: dept }).click()
  }
  await expect(page.locator('#totalQty')).toHaveText(corrected)
  await submit(page, '确定修改该工单吗', '工单修改成功')
  await page.waitForURL(/listWorkOrderInfo/)
  const after = (await orders(page)).find((each) => each.orderId === orderId)!
  expect(String(after.totalQty)).toBe(corrected)
})

test.describe('a delivery that its driver corrects', () => {
  // The tests of this group share these two ids. They are set anew before each test, so the zeros
  // are never used for a request.
  let [orderId, submitId] = [0, 0]

  test.beforeEach(async ({ page, signInAs, open }) => {
    await signInAs('driver')
    await open(`${screen}listWorkOrderInfo`)
    const order = (await orders(page)).find(
      (each) =>
        each.sourceType === 0 && each.orderType === 1 && each.orderImage && each.checkState === 0,
    )!
    ;({ orderId, submitId } = order)
    // The form is open from here on. Whatever a test changes elsewhere afterwards is unknown to
    // this page.
    await open(`${screen}editWorkOrderInfo2`, { orderId, submitId })
  })

  test('keeps what was corrected in another window meanwhile', async ({
    page,
    context,
    sandbox,
  }) => {
    // The second window belongs to the same context and therefore shares the login.
    const other = await context.newPage()
    await other.goto(page.url())
    const save = ['确定提交该工单吗', '工单提交成功']
    // The other window changes the second product, the photos and the helpers, while this page
    // will change the first product. Nothing is edited in both, so nothing may get lost.
    await other.locator('[name=getCount]').nth(1).fill('4')
    await upload(other, '拍照', picture('slip'))
    // One photo was there and one is added. Waiting for two makes sure that the upload has ended
    // before the order is submitted.
    await expect(other.locator('.btn-del-img')).toHaveCount(2)
    await choosePerson(other, '#staffPicker', '马小兵')
    await submit(other, ...save)
    await other.waitForURL(/home|listWorkOrderInfo/)

    const choose = async (customer: string) => {
      await page.locator('#cusComName').click()
      await pickCustomer(page, customer)
    }
    await choose(village)
    const { cusComName } = (await orders(page)).find((each) => each.orderId === orderId)!
    // What the first one is owed must not go out for the second.
    await sandbox.fault({ kind: 'slow', path: 'loadCompanyInfo', delay: 2000 })
    // The customer is changed to another one and back again, the second time with a slow answer.
    // The owed counts must be those of the customer the order ends up with.
    await choose(cusComName)
    const counts = page.locator('[name=getCount]')
    await counts.first().fill('3')
    await submit(page, ...save)
    await page.waitForURL(/listWorkOrderInfo/)
    const after = (await orders(page)).find((each) => each.orderId === orderId)!
    expect(after.assistList.map(({ nickname }) => nickname)).toContain('马小兵')
    // The 3 comes from this page and the 4 from the other window. A save that sent the whole form
    // as first loaded would have overwritten the 4.
    expect(after.workOrderDetailList.slice(0, 2).map(({ getCount }) => getCount)).toEqual([3, 4])
    const told = after.workOrderDetailList.slice(0, 2).map(({ oweCount }) => oweCount)
    // What the order says is still owed must agree with the products' own numbers after both
    // saves.
    expect(told).toEqual((await owed(page, after)).slice(0, 2))
    expect(after.orderImage.split(',')).toHaveLength(2)
  })

  test('is corrected as he has it after a lost answer, on a page loaded again, too', async ({
    page,
    sandbox,
    expectError,
  }) => {
    // Inside this test the name stands for the field of the first product and hides the function
    // that types counts.
    const count = page.locator('[name=getCount]').first()
    const photos = page.locator('.btn-del-img')
    await count.fill('77')
    await upload(page, '拍照', picture('slip'))
    await expect(photos).toHaveCount(2)
    // A lost answer makes the browser report errors of its own in the console, and these two
    // patterns let them pass.
    expectError(/ERR_|Failed to load resource/)
    await sandbox.breakdown({ kind: 'lost', path: 'updateWorkOrderInfo' })
    await submit(page, '确定提交该工单吗', '刚才的操作可能已经完成')
    // Unlike a refusal, this breakdown lasts until it is lifted, so the next save could not get
    // through without this step.
    await sandbox.mend()
    await page.reload()
    await expect(count).toHaveValue('77')
    // The lost save may have stored 77. A different number shows that the second save is what
    // counts in the end.
    await count.fill('78')
    // The photo removed is the one added in this test. The save with the lost answer may have
    // stored it already, so it must be gone from the order, too.
    await photos.nth(1).click()
    await answer(page)
    await expect(photos).toHaveCount(1)
    await submit(page, '确定提交该工单吗', '工单提交成功')
    await page.waitForURL(/listWorkOrderInfo/)
    const after = (await orders(page)).find((each) => each.orderId === orderId)!
    expect(after.workOrderDetailList[0]!.getCount).toBe(78)
    expect(after.orderImage.split(',')).toHaveLength(1)
  })

  test('stays as it was approved meanwhile, until a change is agreed to', async ({
    page,
    sandbox,
  }) => {
    const call = '/washing/workOrderInfo/ajax/'
    const manager = await sandbox.elsewhere('manager')
    // The order is approved while this page still shows it as open, so the form lets the driver
    // type and the refusal comes only with the save.
    await manager(`${call}saveCheckWorkResult`, { submitId, checkState: 1, confirmFlag: 1 })
    const count = page.locator('[name=getCount]').first()
    await count.fill('999')
    await submit(page, '确定提交该工单吗', '请先申请修改')
    // This is a function and not a value, because the order is read twice, once after the refusal
    // and once after the save.
    const stored = async () =>
      (await orders(page)).find((each) => each.orderId === orderId)!.workOrderDetailList[0]!
    expect((await stored()).getCount).not.toBe(999)

    await manager(`${call}saveApply`, { orderId, applyReason: '少记了床单' })
    await manager(`${call}saveEditCheck`, { orderId, checkState: 2 })
    // The refused count is still in the field. Once the change has been agreed to, the same page
    // can be submitted without typing anything again.
    await expect(count).toHaveValue('999')
    await submit(page, '确定提交该工单吗', '工单提交成功')
    await page.waitForURL(/listWorkOrderInfo/)
    expect((await stored()).getCount).toBe(999)
  })
})

test('what is added to a delivery begins with what the hotel is owed, wherever it is found', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('driver')
  await open(`${screen}listWorkOrderInfo`)
  // Orders may come without a list of products, which then counts as empty.
  const isOn = ({ workOrderDetailList = [] }: WorkOrderInfo, name: string) =>
    workOrderDetailList.some(({ productName }) => productName === name)
  // The delivery has to hold the sheets but not the other two products, so that those are new to
  // it and the sheets can be removed and added again.
  const order = (await orders(page)).find(
    (each) =>
      each.sourceType === 0 &&
      each.orderType === 1 &&
      each.checkState === 0 &&
      isOn(each, '1.8米床单') &&
      !isOn(each, '浴巾') &&
      !isOn(each, '台布'),
  )!
  const { orderId, submitId, cusComId } = order
  // The line is kept as it was before anything is changed. If it says 20 delivered and 5 still
  // owed, 25 were owed before this delivery, and that is expected below instead of the 50 set now.
  const sheets = order.workOrderDetailList[0]!
  const { data } = await ask(page, 'productInfo/ajax/loadProductInfoList', { cusComId })
  const manager = await sandbox.elsewhere('manager')
  for (const [name, oweCount] of [
    ['1.8米床单', 50],
    ['浴巾', 12],
    ['台布', 37],
  ]) {
    const product = data.entities.find((each: ProductInfo) => each.productName === name)
    // The other fields are sent along as they were, and only the owed count is replaced.
    await manager('/washing/productInfo/ajax/updateProductInfo', { ...product, oweCount })
  }

  await open(`${screen}editWorkOrderInfo`, { orderId, submitId })
  await page.locator('#btnSortProduct').click()
  await page.getByRole('button', { name: '删除 1.8米床单' }).click()
  await answer(page, '确定要删除这个品类吗')
  // The second click ends the mode in which products can be deleted.
  await page.locator('#btnSortProduct').click()
  // A product's row is found by its name, and the field in it by the kind of count, so the same
  // helper reads what is owed and fills in what is delivered.
  const field = (kind: string, name: string) =>
    page.locator('#ulProductListBox li', { hasText: kind }).locator(`[name=${name}]`)
  for (const [tab, kind, owedBefore] of [
    ['手工单品类', '台布', 37],
    ['系统品类', '浴巾', 12],
    // What has been collected since this delivery doesn't count.
    ['共享单品类', '1.8米床单', sheets.getCount + sheets.oweCount],
  ] as const) {
    await page.locator('#btnSelectProduct').click()
    await picker(page).getByRole('button', { name: tab }).click()
    await picker(page).getByText(kind).click()
    // The question for what is owed is refused once, for each of the three products. The product
    // must not be added without that number.
    await sandbox.fault({ kind: 'refuse', path: 'loadProductInfoList', message: '稍后再试' })
    await pickerOk(page).click()
    await answer(page, '稍后再试')
    await expect(field(kind, 'oweCount')).toHaveCount(0)
    // The picker has stayed open with its choice, so confirming again is enough to add the
    // product.
    await pickerOk(page).click()
    await expect(field(kind, 'oweCount')).toHaveValue(String(owedBefore))
  }
  await field('台布', 'getCount').fill('4')
  await submit(page, '确定提交该工单吗', '工单提交成功')
  await page.waitForURL(/listWorkOrderInfo/)
  const after = (await orders(page)).find((each) => each.orderId === orderId)!
  // Of the three products added, only this one is given a count, and it is expected as the last
  // line stored: 37 owed minus 4 delivered leaves 33.
  expect(after.workOrderDetailList.at(-1)).toMatchObject({ productName: '台布', oweCount: 33 })
})

test('an order that a colleague has moved to another hotel never gets a department of the former one', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('manager')
  await open(`${screen}listWorkOrderInfo`)
  const all = await orders(page)
  // The order needs a department of its customer, as the test is about a department being saved
  // for the wrong hotel.
  const { orderId, submitId, submitDeptId, cusComName, cusDeptName } = all.find(
    (each) => each.sourceType === 0 && each.checkState === 0 && each.cusDeptId,
  )!
  await open(`${screen}editWorkOrderInfo`, { orderId, submitId })
  const colleague = await sandbox.elsewhere('owner')
  // The order is moved by a direct call while the form is open. The page still shows the former
  // hotel and offers its departments.
  await colleague('/washing/workOrderInfo/ajax/updateWorkOrderInfo', {
    ...{ orderId, orderDeptId: submitDeptId, productName: '1.8米床单', getCount: 40 },
    cusComId: all.find((each) => each.cusComName === village)!.cusComId,
  })
  await page.locator('#cusDeptPicker').click()
  const others = page.getByRole('dialog').locator('.choice', { hasNotText: cusDeptName })
  // The name is read before the click, as the choices are gone from the dialog afterwards.
  const chosen = await others.first().innerText()
  await others.first().click()
  await submit(page, '确定提交该工单吗', '工单提交成功')
  await page.waitForURL(/listWorkOrderInfo/)
  const after = (await orders(page)).find((each) => each.orderId === orderId)!
  // Hotel and department are checked together. The page had both of the former hotel, so saving
  // just the department would leave a pair that doesn't belong together.
  expect(after).toMatchObject({ cusComName, cusDeptName: chosen })
})

test('whoever submits for a department also corrects who worked on the order', async ({
  page,
  context,
  signInAs,
  open,
}) => {
  await signInAs('storekeeper')
  await open(`${screen}submitWorkOrderInfo`)
  const second = await context.newPage()
  // Both windows load the list before either submits, so the second one works with an order that
  // is no longer waiting.
  await second.goto(page.url())
  for (const each of [page, second]) {
    await each.locator('#hotelPicker').click()
    await pickCustomer(each, village)
    await each.locator('#orderDate').click()
    await each.getByRole('button', { name: '今天' }).click()
    await each.locator('.order-item').first().click()
  }
  // Submitting opens a choice of departments, and it is this choice that sends the order on.
  const submitTo = async (each: Page, dept: string) => {
    await each.locator('#btnSubmitOrder').click()
    await each.locator('.choice', { hasText: dept }).click()
  }
  await submitTo(page, '水洗车间')
  await answer(page, '工单提交成功')
  // It waits for that department's approval, and its wage counts.
  await choosePerson(second, '#submitAssistName', '白晓东')
  await submitTo(second, '配送部')
  await answer(second, '工单已经提交')
  // The second window is told that it came too late, but the person entered there stays in the
  // field and the button stays usable.
  await expect(second.locator('#submitAssistName')).toHaveValue(/白晓东/)
  await expect(second.locator('#btnSubmitOrder')).toBeVisible()
  const none = page.getByText('没有需要提交的工单')
  await expect(none).toBeVisible()
  // The message belongs to the hotel and day asked for. Clearing them must also remove it.
  await page.getByRole('button', { name: '清除' }).click()
  await expect(none).toHaveCount(0)

  const { orderId, submitId } = (await orders(page)).find((each) => each.cusComName === village)!
  await open(`${screen}editWorkOrderInfo-bak`, { orderId, submitId })
  // This user may correct who worked on the order but not what was counted, so there are no fields
  // for counts.
  await expect(page.locator('[name=getCount]')).toHaveCount(0)
  await page.locator('#orderDeptPicker').click()
  // Comparing with a list of one also checks the number of choices: a second department would fail
  // the test.
  await expect(page.locator('.choice')).toHaveText(['水洗车间'])
  await page.locator('.choice').click()
  await choosePerson(page, '#staffPicker', '白晓东')
  await submit(page, '确定修改该工单吗', '工单修改成功')
  await page.waitForURL(/submitWorkOrderInfo/)
  const { rec } = await ask(page, 'workOrderInfo/ajax/loadMainWorkOrderInfo', { orderId })
  const names = rec.staffList.map(({ staffName }: { staffName: string }) => staffName)
  // The one who submitted remains first, and the person added follows. The lists are compared
  // whole, so nobody may appear twice.
  expect(names).toEqual(['吴大海', '白晓东'])

  // Where nothing can be changed, nothing can be lost.
  await open(`${screen}editWorkOrderInfo`, { orderId, submitId })
  await page.locator('#orderDate').click()
  await page.getByRole('button', { name: '今天' }).click()
  await expect(page.getByText('该部门没有工单需要提交')).toBeVisible()
  // No question is answered after this click, so one about unsaved input would keep the page here
  // and fail the next check.
  await page.locator('.title-back').click()
  // The escaped dot marks the end of the screen's name, so editWorkOrderInfo-bak, which was opened
  // before, doesn't count as the same screen.
  await expect(page).not.toHaveURL(/editWorkOrderInfo\./)
})

test.describe('in WeChat on Android', () => {
  test.use({ shell: 'wechat' })

  test('a driver writes an order, and hears nothing of printers that only the app can reach', async ({
    page,
    signInAs,
    open,
  }) => {
    await signInAs('driver')
    await open(`${screen}addWorkOrderInfo`)
    await begin(page, '收洗部')
    await count(page, 12)
    // These are the only messages expected. One about a printer would get in the way of the next
    // answer or of the list.
    await submit(page, ...withoutPhoto)
    await expect(page).toHaveURL(/listWorkOrderInfo/)
  })
})

test.describe('on the handheld', () => {
  test.use(withTray)

  test('a written order is printed with what was counted', async ({
    page,
    signInAs,
    open,
    client,
    sandbox,
  }) => {
    await signInAs('driver')
    await open(`${screen}addWorkOrderInfo`)
    // The printer is set up before the department is chosen, and finding it may take longer than
    // the usual time allowed.
    await client.getByText('MPT-II').click({ timeout: 20_000 })
    await client.locator('#btnSavePrinter').click()
    await begin(client, '配送部')
    // Only the third product gets a count, so the receipt must show this product and leave out the
    // others.
    await client.locator('[name=getCount]').nth(2).fill('8')
    await submit(client, '还没有上传底单照片', '确定要提交该工单吗')
    const receipt = page.locator('.paper')
    // The s flag lets the pattern run across lines. It checks the order on the paper as well: kind
    // of order, customer, product with its count, total.
    await expect(receipt).toContainText(/送货单.*富春桃源度假村.*枕套\s+8.*合计：8/s, {
      timeout: 20_000,
    })
    await expect(receipt).not.toContainText('浴巾')
    await expect(client.getByText('保存成功，是否继续填单？')).toBeVisible()

    // Its copy can be had as soon as the order is there.
    const { orderId } = (await orders(page)).find((each) => each.totalQty === 8)!
    await sandbox.fault({ kind: 'slow', path: 'loadMainWorkOrderInfo', delay: 2000 })
    // The screen is used before its data has arrived, and the order comes two seconds late.
    // Printing has to wait for it instead of putting out an empty copy.
    await open(`${screen}showWorkOrderInfo`, { orderId }, { beforeAnswers: true })
    await client.locator('#btnPrint').click()
    // The copy words its total differently from the first receipt, so the paper printed before
    // can't satisfy this check.
    await expect(receipt).toContainText('总数：8', { timeout: 20_000 })
  })

  test('an order whose linen is read by its chips holds what was read', async ({
    page,
    signInAs,
    open,
    client,
  }) => {
    await signInAs('driver')
    await open(`${screen}addWorkOrderInfoByBle2`)
    await begin(client, '收洗部', '杭州西溪云舍酒店')
    await lay(page, '杭州西溪云舍酒店 · 使用中', 10)
    await client.locator('#btnGetTagList').click({ timeout: 20_000 })
    const counts = client.locator('#addOrderBox')
    // The character after the 10 must not be a digit, so that 100 or 105 pieces don't pass.
    await expect(counts).toContainText(/合计\s*10\D/s, { timeout: 20_000 })
    await client.locator('#note').fill('两袋')

    // A phone is put away while nobody has chosen yet which department the linen is of.
    await client.locator('#cusComName').click()
    await pickCustomer(client, '杭州钱江望潮国际大酒店')
    await expect(client.getByText('请选择客户部门')).toBeVisible()
    // The client is loaded again with the question for the department still open. Customer,
    // question and the chips read so far all have to come back.
    await reloadClient(page)
    await expect(client.getByText('请选择客户部门')).toBeVisible()
    await client.locator('#cusComName').click()
    await pickCustomer(client, '杭州西溪云舍酒店')
    // The linen was read before the change of customer, the reload and the change back, and the
    // total must still be 10.
    await expect(counts).toContainText(/合计\s*10\D/)
    await submit(client, '还没有上传底单照片', '确定提交该工单吗')
    // This customer already has such an order for the day, so the form asks once more, and the
    // test picks the button that submits regardless.
    await answer(client, '今天已经有收货单', '仍然提交')
    await expect(client.getByText('保存成功，是否继续填单？')).toBeVisible()
    // The note was typed in this test and tells its order from the earlier one of the same day.
    const saved = (await orders(page)).find((order) => order.note === '两袋')!
    expect(saved).toMatchObject({ cusComName: '杭州西溪云舍酒店', totalQty: 10 })
  })
})
