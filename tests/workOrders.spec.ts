// The staff's lists of work orders, and one order with what may be done about it.
import type { Page } from '@playwright/test'
import type { WorkOrderDetail } from '#business/workOrders'
import { atRest } from './atRest'
import { expect, test } from './fixtures'
import { answer, numberOn, picker, pickerOk, workOrders } from './steps'

/**
 * This part of the address serves both to recognise the list's requests and to aim faults at them.
 */
const listCall = 'loadWorkOrderInfoList'

/** What the next load of the list asks for. */
const nextQuery = async (page: Page) =>
  Object.fromEntries(
    new URL((await page.waitForRequest((request) => request.url().includes(listCall))).url())
      .searchParams,
  )

test('a list is asked for what its address and the query say, page by page', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  // The promise is kept and awaited only after the screen is opened. Awaiting it here would block
  // for ever, and calling it afterwards could miss the request.
  const first = nextQuery(page)
  // An orderType of 0 is a real choice, so it has to arrive as '0' and must not be dropped like an
  // empty value.
  await open('washing/workOrderInfo/listWorkOrderInfo', { endDate: '2090-01-01', orderType: 0 })
  // These parameters stay the same through all three requests. Unset ones are sent as empty
  // strings, and because whole objects are compared, a missing or an extra parameter fails the
  // test.
  const always = {
    pageSize: '10',
    checkState: '0',
    cusComId: '',
    showAll: '',
    endDate: '2090-01-01',
  }
  expect(await first).toEqual({ ...always, page: '1', sourceType: '', orderType: '0' })

  const told = page.locator('.list-asked').first()
  // No start date was given, so nothing stands before the dash.
  await expect(told).toHaveText('– 2090-01-01，收货单')

  await page.locator('#btnShowSearch').click()
  await page.locator('#orderType').selectOption('1')
  // Resetting goes back to what the address asked for, which is 0 here, and not to an empty form.
  await page.getByRole('button', { name: '重置' }).click()
  await expect(page.locator('#orderType')).toHaveValue('0')
  await page.locator('#orderType').selectOption('1')
  await page.locator('#sourceType').selectOption('0')
  const queried = nextQuery(page)
  await page.locator('#btnSearch').click()
  const asked = { ...always, sourceType: '0', orderType: '1' }
  expect(await queried).toEqual({ ...asked, page: '1' })

  // What is chosen and not searched for doesn't concern the next page.
  await page.locator('#btnShowSearch').click()
  // The choice is changed to 0 and the dialog closed without searching. Page 2 must still ask for
  // orderType 1, as page 1 did.
  await page.locator('#orderType').selectOption('0')
  await page.getByRole('button', { name: '关闭' }).click()
  // The full first page has to be there before the next request is awaited and the last row is
  // scrolled to. Otherwise the last row might not be the tenth.
  await expect(page.locator('#ulUnCheckListBox > li')).toHaveCount(10)
  const second = nextQuery(page)
  await page.locator('#ulUnCheckListBox > li').last().scrollIntoViewIfNeeded()
  expect(await second).toEqual({ ...asked, page: '2' })
})

test('lists of one customer, and of lost linen, keep to what their address names', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  const asked = nextQuery(page)
  await open('washing/workOrderInfo/listCustomerWorkOrderInfo', {
    cusComId: 110,
    startDate: '2020-01-01',
  })
  // The address gives no end date, which is sent as an empty string, and the number 110 arrives as
  // text.
  expect(await asked).toEqual({
    page: '1',
    pageSize: '10',
    startDate: '2020-01-01',
    endDate: '',
    checkState: '0',
    cusComId: '110',
    opType: '0',
    showAll: '1',
  })
  const rows = page.locator('.list-item')
  // An empty list would satisfy the check for foreign rows below, so there must be at least one
  // row first.
  await expect(rows).not.toHaveCount(0)
  // The heading begins with the customer's name, followed by a space, so the first word is enough
  // to compare the other rows with.
  const name = (await rows.locator('h2').first().innerText()).split(' ')[0]!
  await expect(rows.filter({ hasNotText: name })).toHaveCount(0)
  await expect(page.locator('.list-asked').first()).toContainText(name)

  // The locator for the rows is evaluated again on this screen, and the name learnt from the other
  // list is used to check it.
  await open('washing/workOrderInfo/listLostChipWorkOrderInfo', { cusComId: 110 })
  await expect(rows).not.toHaveCount(0)
  await expect(rows.filter({ hasNotText: name })).toHaveCount(0)
  await rows.first().click()
  await expect(page.locator('#ulListBox .short-line')).not.toHaveCount(0)
})

test('a list that fails to load says so and can be asked again; an order is cancelled', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('driver')
  // The fault isn't lifted anywhere, yet the retry is expected to succeed, so it applies to a
  // single call.
  await sandbox.fault({ kind: 'refuse', path: listCall, message: '系统维护中' })
  await open('washing/workOrderInfo/listWorkOrderInfo')
  await expect(page.getByText('系统维护中')).toBeVisible()
  await page.getByRole('button', { name: '重试' }).click()
  const badge = page.locator('#uncheckWorkOrderCount')
  // The number is read before the cancellation, so the test depends on the difference of one and
  // not on how many orders there are.
  const before = await numberOn(badge)

  await page.locator('.btn-cancel').first().click()
  await answer(page, '确定取消该工单吗', '取消工单')
  await answer(page, '删除成功！')
  await expect(badge).toHaveText(String(before - 1))
})

test('a change is asked for, refused once, and allowed', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('driver')
  await open('washing/workOrderInfo/listWorkOrderInfo')
  // The order must not have a change applied for yet. If there were no such order, the
  // destructuring would throw here, close to the cause.
  const { orderId } = (await workOrders(page)).find(
    (order) => order.sourceType === 0 && order.checkState === 1 && order.applyState === 0,
  )!
  await open('washing/workOrderInfo/showWorkOrderInfo', { orderId })
  await page.locator('#btnApply').click()
  await page.locator('#applyReason').fill('少记了2条')
  await sandbox.fault({ kind: 'refuse', path: 'saveApply', message: '已结账，不能修改' })
  // How the order stood then is known only after the next try.
  await sandbox.fault({ kind: 'slow', path: 'loadMainWorkOrderInfo', delay: 3000 })
  await page.locator('#btnSaveApply').click()
  await answer(page, '已结账，不能修改')
  // After the refusal the reason is still in its field, so the second try sends it without typing
  // it again.
  await expect(page.locator('#applyReason')).toHaveValue('少记了2条')
  await page.locator('#btnSaveApply').click()
  await answer(page, '申请成功！')

  const footer = page.locator('#footerNav')
  await expect(footer).toHaveText('申请修改，等待审批')
  await page.evaluate(() => dispatchEvent(new Event('reloadList')))
  // The expected text already stands from before the event. Checked at once, it would pass before
  // a late answer could replace it, so the page is left to settle first.
  await atRest(page)
  await expect(footer).toHaveText('申请修改，等待审批')
  // Whoever opens the order then can decide.
  await page.reload()
  await page.locator('#btnCheckApply').click()
  await expect(page.locator('#pApplyReason')).toHaveText('少记了2条')
  await page.getByRole('button', { name: '同意修改' }).click()
  await answer(page, '审批成功！')
  await expect(footer).toContainText('修改申请 已审批')
  await expect(page.locator('#btnToEdit')).toBeVisible()
})

test('an older view tells managers the fee of linen that is washed again, too', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  await open('washing/workOrderInfo/listWorkOrderInfo')
  // The fee is looked for on an order with washingType 1 in both views, once absent and once
  // shown, so the same order id is used for both.
  const { orderId } = (await workOrders(page)).find((order) => order.washingType === 1)!
  await open('washing/workOrderInfo/showWorkOrderInfo', { orderId })
  await expect(page.locator('#washingAmountBox')).toHaveCount(0)
  await open('washing/workOrderInfo/showWorkOrderInfo_customer', { orderId })
  await expect(page.locator('#washingAmountBox')).toBeVisible()
})

test('a delivery is confirmed with a note where no chip can be read', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('driver')
  await open('washing/workOrderInfo/listWorkOrderInfo')
  // The filter asks for deliveries, and orderState 0 picks one that hasn't been confirmed yet.
  const { orderId } = (await workOrders(page, { orderType: 1 })).find(
    (order) => order.orderState === 0,
  )!
  await open('washing/workOrderInfo/showWorkOrderInfo', { orderId })
  await page.locator('#btnSendConfirm').click()
  // The first attempt has neither chips nor a note and is turned down. The dialog stays open, so
  // the note can be added and saved.
  await page.locator('#btnSaveConfirm').click()
  await answer(page, '没有扫描标签时，必须填写备注！')
  await page.locator('#note').fill('交前台')
  await page.locator('#btnSaveConfirm').click()
  await answer(page, '送达确认成功！')
  await expect(page.locator('#orderStateBox')).toHaveText('已送达')
  await expect(page.locator('#logBox')).toContainText('交前台')
  await expect(page.locator('#btnSendConfirm')).toBeHidden()
})

test('names and notes of others are text', async ({ page, signInAs, open, sandbox }) => {
  await signInAs('manager')
  // The path is a part shared by the calls for the list and for the single order, so the hostile
  // names reach both screens.
  await sandbox.breakdown({ kind: 'hostile', path: 'WorkOrderInfo' })
  await open('washing/workOrderInfo/listWorkOrderInfo')
  const hostile = page.locator('.list-item').first()
  // Only text is compared here. Finding the characters of the tag means that it was written out
  // and not turned into an element.
  await expect(hostile).toContainText('<img src=x')
  await hostile.click()
  await expect(page.locator('#cusComName')).toContainText('<img src=x')
  expect(await page.evaluate(() => 'hacked' in window)).toBe(false)
})

test('cancelled orders can be looked at, and nothing else', async ({ page, signInAs, open }) => {
  await signInAs('manager')
  await open('washing/workOrderInfo/listWorkOrderInfoForDelete')
  await page.locator('.list-item').first().click()
  await expect(page.locator('.order-head')).toContainText('已取消')
  await expect(page.locator('#footerNav')).toBeHidden()
  await page.locator('#btnShowLogDlg').click()
  await expect(page.locator('#logBoxForDlg')).toContainText('提交收货单')
})

test('a customer that is missing is added while choosing it, and so is a product, once', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('driver')
  await open('washing/workOrderInfo/listWorkOrderInfo')
  // The order itself isn't saved. It gives the form something to open and later lends the name of
  // a product that already exists.
  const [order] = await workOrders(page, { sourceType: 0, checkState: 0 })
  const { orderId, submitId } = order!
  await open('washing/workOrderInfo/editWorkOrderInfo-bak', { orderId, submitId })
  await page.locator('#cusComName').click()
  const customers = picker(page)
  // A new customer is in no group.
  await customers.getByRole('button', { name: '民宿公寓' }).click()
  await customers.getByRole('searchbox').fill('新桥')
  await customers.locator('#btnShowAddCustomer').click()
  const name = customers.getByLabel('客户名称')
  await expect(name).toHaveValue('新桥')
  // This helper is for attempts that fail, as it expects a message. The successful save is clicked
  // directly.
  const save = async (text: string, fault: string) => {
    await name.fill(text)
    await customers.locator('#btnSaveCustomer').click()
    await answer(customers, fault)
  }
  // A single blank counts as no name.
  await save(' ', '客户名称不能为空！')
  await sandbox.fault({ kind: 'refuse', path: 'saveCustomer', message: '稍后再试' })
  await save('新桥客栈', '稍后再试')
  // The name isn't filled in again, which shows that the refused save has left it in the form.
  await customers.locator('#btnSaveCustomer').click()
  // The group chosen above is still set, and the new customer belongs to none. It must be found
  // all the same.
  await customers.getByRole('heading', { name: '新桥客栈' }).click()
  await expect(page.locator('#cusComName')).toHaveValue('新桥客栈')

  await page.locator('#btnSelectProduct').click()
  const products = picker(page)
  await products.getByRole('checkbox').first().waitFor()
  await products.getByRole('button', { name: '添加品类' }).click()
  await products.getByLabel('传统手工单').check()
  // The outcome is left to the caller, because a known name brings up a message and a new one adds
  // a product.
  const add = async (productName: string) => {
    await products.getByLabel('品类名称').fill(productName)
    await products.getByRole('button', { name: '确定' }).click()
  }
  // The cast promises at least one product, so its name can be taken without a check for
  // undefined.
  const [{ productName }] = order!.workOrderDetailList as [WorkOrderDetail]
  await add(productName)
  await answer(products, `品类“${productName}”已存在，请不要重复添加！`)
  await add('沙发套')
  await products.getByText('沙发套').click()
  await pickerOk(page).click()
  await expect(page.locator('#ulProductListBox')).toContainText('沙发套')
})
