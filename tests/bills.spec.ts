// Bills are paid once, whichever way, and both sides see the same.
import type { Page } from '@playwright/test'
import type { OrderInfo } from '#business/payments'
import { expect, test } from './fixtures'
import { answer, ask, reloadClient } from './steps'

/**
 * This address also serves as a beginning: with SelectPay added to it, it opens the list that lets
 * its user choose how to pay.
 */
const bills = 'washing/customerOrderInfo/listCustomerMonthlyBill'
const orders = 'order/orderInfo/listOrderInfo'

const counter = (page: Page) => page.getByRole('dialog', { name: '微信支付' })
/** The bill of last month, with its late fee. */
const bill = (page: Page) => page.locator('.list-item').filter({ hasText: '违约金：12.90' })

const load = async (page: Page, orderId: number): Promise<OrderInfo> =>
  (await ask(page, '/order/orderInfo/ajax/loadOrderInfo', { orderId })).data

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })

  test('a bill is paid once, whichever window asks, and the laundry sees it', async ({
    page,
    context,
    open,
    signInAs,
    sandbox,
  }) => {
    await signInAs('hotelOwner')
    await open(bills)
    // A page of the same context shares the login. It is opened by address, since `open` works on
    // the first page.
    const second = await context.newPage()
    await second.goto(page.url())
    const pay = { name: '支付', exact: true }
    // The second window has to show its button before the first one pays. That makes it a list
    // that doesn't know of the payment yet.
    await expect(bill(second).getByRole('button', pay)).toBeVisible()

    // WeChat tells the server late: until then the bill is neither paid nor to be paid.
    await sandbox.breakdown({ kind: 'slow', path: '/sandbox/counter' })
    // Two quick taps may open only one counter, or the bill could be paid twice.
    await bill(page).getByRole('button', pay).dblclick()
    await expect(counter(page)).toHaveCount(1)
    await expect(counter(page)).toContainText('¥8612.90')
    await counter(page).getByText('支付 ¥').click()
    await expect(bill(page)).toContainText('付款确认中')
    // The button still stands in the second window because its list is older than the payment. The
    // tap has to end in a message and not in another counter.
    await bill(second).getByRole('button', pay).click()
    await answer(second, '不需要支付')
    const statements = await context.newPage()
    await statements.goto(
      page.url().replace(bills, 'report/report/showReportCustomerList_customer'),
    )
    await expect(statements.getByText('付款确认中')).toHaveCount(1)

    // One list was opened only now, and another one hears of it last.
    await second.reload()
    await expect(bill(second)).toContainText('付款确认中')
    // The first window gets no usable answer about the single order any more. It has to learn of
    // the payment in another way, while the second one can still ask.
    await page.route('**/loadOrderInfo?*', (route) => route.fulfill({ json: { state: 1 } }))
    await sandbox.mend()
    for (const window of [page, second]) {
      await expect(bill(window)).toContainText('已支付')
      await expect(bill(window).getByRole('button', pay)).toHaveCount(0)
    }
    // They would go on asking with a login that has ended.
    for (const window of [second, statements]) await window.close()

    await signInAs('accountant')
    await open(orders, { orderType: 4 })
    await expect(bill(page)).toContainText('入账金额：8612.90')
    await expect(bill(page)).toContainText('未付金额 0.00')
  })

  test('a bill of which its list tells an older sum is paid once its payer has read the new one', async ({
    page,
    open,
    signInAs,
  }) => {
    await page.route('**/loadOrderInfoList?*', async (route) => {
      // The browser finds names under localhost by itself, but `fetch` sends from the process of
      // the test, which can't count on that. Hence the plain address.
      const url = route.request().url().replace('wechat.localhost', '127.0.0.1')
      const response = await route.fetch({ url })
      const told = await response.json()
      // Only the list is told 100 less, so it shows 8512.90 while the server still wants 8612.90.
      for (const order of told.data.entities) order.orderAmount -= 100
      await route.fulfill({ response, json: told })
    })
    await signInAs('hotelOwner')
    await open(bills)
    const pay = bill(page).getByRole('button', { name: '支付', exact: true })
    await pay.click()
    // The first tap ends with the two sums and opens no counter. The second tap counts as consent
    // to the new one.
    await answer(page, '8512.90 → 8612.90')
    await pay.click()
    await expect(counter(page)).toContainText('¥8612.90')
  })

  test('a second bill that is tapped meanwhile waits until the first is paid or given up', async ({
    page,
    open,
    signInAs,
    sandbox,
  }) => {
    await signInAs('hotelOwner')
    await open(bills)
    const pay = page.getByRole('button', { name: '支付', exact: true })
    // Each answer about orders takes 800 ms, so the second tap falls into the time in which the
    // first is still being worked on.
    await sandbox.breakdown({ kind: 'slow', path: '/order/orderInfo/ajax/', delay: 800 })
    await pay.nth(1).click()
    // `force` leaves out the checks that would make Playwright wait for a button that is covered
    // or disabled. The tap has to come right now.
    await pay.nth(0).click({ force: true })
    await expect(counter(page)).toContainText('¥8612.90')
    await sandbox.mend()
    await counter(page).getByText('取消').click()
    await answer(page, '您取消了支付')
    // Giving up the first payment has to free the way for the second, whose counter shows its own
    // 10.00.
    await pay.nth(0).click()
    await expect(counter(page)).toContainText('¥10.00')
    await counter(page).getByText('取消').click()
    await answer(page, '您取消了支付')

    // A part has been booked since: nobody pays another sum than the one in sight.
    const { data } = await ask(page, '/order/orderInfo/ajax/loadOrderInfoList', { pageSize: -1 })
    const { orderId } = data.entities.find((order: OrderInfo) => order.orderAmount === 10)
    const accountant = await sandbox.elsewhere('accountant')
    // Of the 10.00 in the list 4 are paid here, behind the back of the page, and 6.00 are left.
    // The next tap only says so, and the one after it opens the counter with 6.00.
    await accountant('/order/orderInfo/ajax/manualPay', { orderId, payAmount: 4 })
    await pay.nth(0).click()
    await answer(page, /刚刚有变化.*6\.00/s)
    await expect(counter(page)).toHaveCount(0)
    await pay.nth(0).click()
    await expect(counter(page)).toContainText('¥6.00')
  })
})

test.describe('on the handheld', () => {
  test.use({ shell: 'handheld' })

  test('an order that was billed to be paid at once is paid, unless it can’t be', async ({
    page,
    client,
    open,
    signInAs,
  }) => {
    await signInAs('hotelOwner')
    await open(bills)
    const { data } = await ask(page, '/order/orderInfo/ajax/loadOrderInfoList', { pageSize: -1 })
    const all: OrderInfo[] = data.entities
    // The handheld's screens are looked up in `client`, but the counter in `page`, as it stands
    // outside of them.
    const pay = client.locator('#footerNav .btn-pay')
    const isClosed = ({ payState, orderState }: OrderInfo) => payState === 1 || orderState > 2
    for (const { orderId } of all.filter(isClosed)) {
      await open('order/orderInfo/showOrderInfo', { id: orderId, autoPay: 1 })
      // The sum that is due shows that the order has loaded. On an empty page the missing button
      // would prove nothing.
      await expect(client.locator('#amountDue')).toBeVisible()
      await expect(pay).toHaveCount(0)
    }
    // This order has been paid in part: 4120.50 are asked for now, and 9120.50 are paid in the
    // end, so 5000.00 had come before. That is why two payments are listed.
    const { orderId } = all.find(({ payState }) => payState === 2)!
    await open('report/report/showReportCustomerDetail_customer', { orderId })
    await client.getByRole('button', { name: '支付账单' }).click()
    const channel = client.getByRole('button', { name: '微信支付' })
    await channel.click()
    await counter(page).getByText('取消').click()
    await answer(client, '您取消了支付')
    // A counter that was given up may not block the order: the same button has to lead to it once
    // more.
    await pay.click()
    await channel.click()
    await counter(page).getByText('支付 ¥4120.50').click()
    await expect(client.locator('#payState')).toContainText('已支付')
    await expect(client.locator('#amountPaid')).toContainText('9120.50')
    await expect(client.locator('.bill-payments li')).toHaveCount(2)
    await expect(pay).toHaveCount(0)
  })

  // WeChat's browser doesn't know this hotel's owner; the app needs nobody to be known there.
  test('a balance is topped up once, and shows it', async ({
    page,
    client,
    open,
    signInAs,
    sandbox,
    expectError,
  }) => {
    await signInAs('prepaidHotelOwner')
    // What came with the company holds until more is known.
    await sandbox.breakdown({ kind: 'refuse', path: 'loadcomCustomerRef' })
    await open('pay/cusBalance')
    const topUp = client.locator('#btnBalance')
    const balance = client.locator('#balanceAmount')
    const amount = client.getByLabel('充值金额')
    const channel = client.getByRole('button', { name: '微信支付' })
    // There is one washing company to choose.
    await expect(balance).toHaveText('12860.50')
    await amount.fill('0')
    await topUp.click()
    await answer(client, '大于0')
    await sandbox.mend()

    // It seems to fail, and the money has gone all the same.
    await amount.fill('200.5')
    await topUp.click()
    await channel.click()
    await counter(page).getByText('付款后断线').click()
    await answer(client, '支付失败')
    // The screen spoke of a failure, and still the 200.50 have arrived: 12860.50 becomes 13061.00.
    // The list of recharges has to show them once.
    await expect(balance).toHaveText('13061.00')
    await client.getByRole('button', { name: '充值明细' }).click()
    await expect(client.getByText('200.50')).toHaveCount(1)
    await client.getByRole('button', { name: '余额', exact: true }).click()

    // Nor does the screen give up waiting for the server's word when the connection breaks.
    expectError(/ERR_/)
    await sandbox.breakdown({ kind: 'slow', path: '/sandbox/counter' })
    await amount.fill('100')
    await topUp.click()
    await channel.click()
    await counter(page).getByText('支付 ¥100.00').click()
    await expect(client.locator('#paid')).toHaveText('￥100.00元')
    // The payment itself is through, and the screen is waiting for word of it when its questions
    // begin to fail.
    await sandbox.breakdown({ kind: 'offline', path: 'loadOrderInfo' })
    // Three failures have to be seen in a row before the connection is mended. They show that the
    // screen goes on asking after an error.
    for (const _ of [1, 2, 3]) await page.waitForEvent('requestfailed')
    await sandbox.mend()
    await expect(client.getByText('充值记录id')).toBeVisible()
    await expect(counter(page)).toHaveCount(0)
    await client.getByText('查看余额').click()
    // The 100 have been added once to 13061.00, in spite of the questions that failed.
    await expect(balance).toHaveText('13161.00')

    // The laundry has booked a transfer meanwhile.
    const laundry = await sandbox.elsewhere('accountant')
    const { comId } = JSON.parse(await sandbox.login('prepaidHotelOwner'))
    // This recharge is as large as the payment that follows, on purpose. The server now has
    // 13261.00, while the page still knows 13161.00, so a balance that is 100 higher than the one
    // in sight doesn't prove that the payment has arrived.
    await laundry('/company/finCustomerRechargeRecord/ajax/saveFinCustomerRechargeRecord', {
      ...{ cusComId: comId, rechargeAmount: '100', note: '' },
    })
    await amount.fill('100')

    // Where the server doesn't name the bill, the balance tells that the money is there.
    await page.route(/saveCusBalanceOrderInfo/, async (route) => {
      const url = route.request().url().replace('handheld.localhost', '127.0.0.1')
      const response = await route.fetch({ url })
      // The order is saved as usual, but the page isn't told its number. It can't ask for that
      // order and has to go by the balance.
      await route.fulfill({ response, json: { ...(await response.json()), data: null } })
    })
    await sandbox.breakdown({ kind: 'slow', path: '/sandbox/counter' })
    await topUp.click()
    await channel.click()
    await counter(page).getByText('支付 ¥100.00').click()
    await expect(client.locator('main')).toContainText('付款确认中')
    // That a payment is on its way has to outlast a reload, or the customer might pay again.
    await reloadClient(page)
    await expect(client.locator('main')).toContainText('付款确认中')
    await sandbox.mend()
    await expect(client.locator('main')).not.toContainText('付款确认中')
    // From 13161.00, the laundry's 100 and the customer's 100 give 13361.00.
    await expect(balance).toHaveText('13361.00')
  })
})

test('a bill is paid by a bank transfer, and then by nothing else', async ({
  page,
  context,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('hotelOwner')
  await open(`${bills}SelectPay`)
  const pay = page.getByRole('button', { name: '支付', exact: true })
  const small = page.locator('.list-item').filter({ hasText: '备注：补差' })
  await small.getByRole('button', { name: '支付', exact: true }).click()
  await expect(page.getByText('微信在线支付')).toBeVisible()
  // This bill can be paid in WeChat only, so the bank transfer may not be offered for it.
  await expect(page.getByText('对公网银支付')).toHaveCount(0)
  await page.keyboard.press('Escape')
  await page.reload()
  await expect(bill(page)).toBeVisible()

  // A part comes in otherwise while the list stands there.
  const { data } = await ask(page, '/order/orderInfo/ajax/loadOrderInfoList', { pageSize: -1 })
  // The late fee of 12.90 marks the same bill that `bill` finds on the page by its text.
  const { orderId } = data.entities.find((order: OrderInfo) => order.interestAmount === 12.9)
  const accountant = await sandbox.elsewhere('accountant')
  await accountant('/order/orderInfo/ajax/manualPay', { orderId, payAmount: 5000 })
  const begin = async () => {
    await bill(page).getByRole('button', { name: '支付', exact: true }).click()
    await page.getByText('对公网银支付').click()
  }
  await begin()
  await page.getByRole('button', { name: '立即支付' }).click()
  // After the 5000 that were booked meanwhile, 8612.90 has become 3612.90. The attempt ends here,
  // and the choice of how to pay has to be made again for the new sum.
  await answer(page, '8612.90 → 3612.90')
  await begin()
  // A server that remembers the lost request is asked anew.
  const transfer = 'makePayB2BRequest'
  const message = '此次提交已经保存成功，请勿重复提交！'
  await sandbox.breakdown({ kind: 'lost', path: transfer })
  await page.getByRole('button', { name: '立即支付' }).click()
  await answer(page, '支付出错了')
  await sandbox.mend()
  // The next answer is the refusal of a server that has kept the lost request. It brings no link
  // with it, so the page has to get one from this same tap.
  await sandbox.fault({ kind: 'refuse', path: transfer, message })
  await page.getByRole('button', { name: '立即支付' }).click()
  // The link is for all that was due then.
  await expect(page.locator('#payUrl')).toBeVisible()
  // Now 3600.00 are due, and the link was made for 3612.90. After the reload the page may not
  // offer it any more.
  await accountant('/order/orderInfo/ajax/manualPay', { orderId, payAmount: 12.9 })
  await page.reload()
  await expect(page.getByText('请重新发起支付')).toBeVisible()
  await open(`${bills}SelectPay`)
  await bill(page).getByRole('button', { name: '支付', exact: true }).click()
  await page.getByText('对公网银支付').click()
  await page.getByRole('button', { name: '立即支付' }).click()
  // A transfer that was begun for this bill is reported, and a link for the present sum has to be
  // there all the same: the bank asks for 3600.00 below.
  await answer(page, '已经发起过网银支付')

  const link = await page.locator('#payUrl').innerText()
  await page.getByRole('button', { name: '复制链接' }).click()
  await answer(page, '复制成功')
  // Coming back from the bank's app shows itself to the page as this event. It is sent by hand, as
  // switching between pages of a test doesn't reliably cause it.
  const comeBack = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  // Perhaps only to copy it once more.
  await comeBack()
  await expect(page.locator('#payUrl')).toBeVisible()
  const bank = await context.newPage()
  await bank.goto(link)
  await expect(bank.getByText('¥3600.00')).toBeVisible()
  await bank.getByText('确认转账').click()
  await expect(bank.getByText('已支付')).toBeVisible()
  // The bank has been paid in another page, which this one can't see. The return is its occasion
  // to ask for the bill again.
  await comeBack()
  await expect(page.getByText('不需要支付')).toBeVisible()

  await open(`${bills}SelectPay`)
  // Other bills can still be paid, so their button shows that the list is there before the missing
  // one on this bill counts.
  await expect(pay.first()).toBeVisible()
  await expect(bill(page)).toContainText('已支付')
  await expect(bill(page).getByRole('button', { name: '支付', exact: true })).toHaveCount(0)
})

test('money that came in otherwise is booked in parts, once each, and the hotel sees it', async ({
  page,
  context,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('accountant')
  await open(orders, { orderType: 4 })
  const book = bill(page).getByRole('button', { name: '手工入账' })
  const amount = page.getByLabel('入账金额')
  const save = page.getByRole('button', { name: '保存' })
  await book.click()
  // One cent more than the 8612.90 that are due is already too much.
  await amount.fill('8612.91')
  await save.click()
  await answer(page, '不能大于')
  const second = await context.newPage()
  await second.goto(page.url())
  await bill(second).getByRole('button', { name: '手工入账' }).click()
  // This form is filled in before the first window books anything, so it rests on the sum that was
  // due then. It is sent later with the same 600.
  await second.getByLabel('入账金额').fill('600')

  // The answer gets lost. A Chinese keyboard has another point.
  await amount.fill('６00。00')
  await page.getByLabel('备注').fill('现金')
  await sandbox.breakdown({ kind: 'lost', path: 'manualPay' })
  await save.dblclick()
  await answer(page, '请再试一次')
  await sandbox.mend()
  await save.click()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '入账成功')
  await expect(bill(page)).toContainText('未付金额 8012.90')
  // An order of which a part is paid can't be cancelled any more.
  await expect(bill(page).getByRole('button', { name: '取消订单' })).toHaveCount(0)

  await second.getByRole('button', { name: '保存' }).click()
  // Its 600 are not booked: what remains is 8012.90 and not 7412.90.
  await answer(second, '刚刚有新的入账')
  await expect(bill(second)).toContainText('未付金额 8012.90')

  // Another time, another form: nothing of the last one stands in it. Settled with less has to be meant.
  await book.click()
  await expect(amount).toHaveValue('8012.90')
  await expect(page.getByLabel('备注')).toHaveValue('')
  const settled = page.getByLabel('是', { exact: true })
  // Both answers are offered, and neither is chosen beforehand. `exact` keeps labels out that
  // merely contain one of these characters.
  await expect(settled.or(page.getByLabel('否', { exact: true }))).toHaveCount(2)
  await expect(page.locator('#dlgManualPay :checked')).toHaveCount(0)
  // This is 12.90 less than what is due, and the order is to count as settled with it.
  await amount.fill('8000')
  await settled.check()
  // Closed unawares, it is there again as it was left.
  await page.keyboard.press('Escape')
  await book.click()
  await expect(amount).toHaveValue('8000')
  await expect(settled).toBeChecked()
  await save.click()
  // The difference has to be confirmed. Taken back at first, nothing is booked, and the form stays
  // open for the second try.
  await answer(page, '不一致', '取消')
  await save.click()
  await answer(page, '不一致')
  await answer(page, '入账成功')
  await expect(bill(page)).toContainText('订单状态：已支付')
  await expect(book).toHaveCount(0)

  await signInAs('hotelOwner')
  await open(bills)
  // The hotel sees what really came in, 600 and 8000, and not the 8612.90 of the bill.
  await expect(bill(page)).toContainText('实付金额：8600.00')
})

test('a payment whose answer got lost isn’t booked twice, and a second one of the same sum can be', async ({
  page,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('accountant')
  await open(orders, { orderType: 4 })
  const sheet = page.getByRole('dialog', { name: '手工入账' })
  const begin = async () => {
    await bill(page).getByRole('button', { name: '手工入账' }).click()
    await sheet.getByLabel('入账金额').fill('500')
  }
  const save = sheet.getByRole('button', { name: '保存' })
  await begin()
  await sandbox.breakdown({ kind: 'lost', path: 'manualPay' })
  await save.click()
  await answer(page, '请再试一次')
  await sandbox.mend()
  // The form is closed and filled in anew after the lost answer. The same order and the same 500
  // still have to be taken for the same payment, so 8112.90 remain.
  await sheet.getByRole('button', { name: '关闭' }).click()
  await begin()
  await save.click()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '入账成功')
  await expect(bill(page)).toContainText('未付金额 8112.90')
  // The last booking was confirmed, so the same 500 now mean another payment. This one lowers the
  // rest to 7612.90.
  await begin()
  const sent = page.waitForRequest(/manualPay/)
  await save.click()
  // Nobody has said whether it is settled.
  expect(new URL((await sent).url()).searchParams.get('finish')).toBe('')
  await answer(page, '入账成功')
  await expect(bill(page)).toContainText('未付金额 7612.90')
})

test('whoever holds the same transfer as a colleague learns that it is booked', async ({
  page,
  context,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('accountant')
  await open(orders, { orderType: 4 })
  const book = { name: '手工入账', exact: true }
  const sheet = page.getByRole('dialog', { name: '手工入账' })
  const save = sheet.getByRole('button', { name: '保存' })

  await bill(page).getByRole('button', book).click()
  await expect(sheet).toContainText('西溪云舍')
  // The colleague books without a page: the token in the header makes the manager the sender,
  // while the accountant stays signed in here. It returns the order's id so that its payments can
  // be counted afterwards.
  const bookOther = async () => {
    const token = JSON.parse(await sandbox.login('manager')).token
    const { orderId } = (
      await ask(page, '/order/orderInfo/ajax/loadOrderInfoList', { orderType: 4, pageSize: -1 })
    ).data.entities.find((each: OrderInfo) => each.interestAmount === 12.9)
    const query = new URLSearchParams({ orderId, payAmount: '600', finish: '0', note: '' })
    await context.request.get(`/order/orderInfo/ajax/manualPay?${query}`, { headers: { token } })
    return orderId
  }
  await sheet.getByLabel('入账金额').fill('600')
  // The form is already filled in at this moment, so its user can't have seen the booking.
  const orderId = await bookOther()
  await save.click()
  await answer(page, '刚刚有新的入账')
  await expect(bill(page)).toContainText('未付金额 8012.90')
  // The single entry is the colleague's. The accountant's 600 were held back, not booked and then
  // corrected.
  expect((await load(page, orderId)).orderPayLogs).toHaveLength(1)
})

test('what a company has billed can be found, cancelled and deleted until somebody pays', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('accountant')
  await open(orders, { orderType: 4 })
  await page.locator('#btnShowSearch').click()
  await page.getByLabel('订单状态').selectOption('已取消')
  await page.locator('#btnSearch').click()
  // The locator is evaluated anew at each use, so after another search it stands for the rows of
  // the new list.
  const rows = page.locator('.list-item')
  await expect(rows).toHaveCount(1)
  await expect(rows.getByRole('button', { name: '手工入账' })).toHaveCount(0)
  await page.locator('#btnShowSearch').click()
  await page.getByRole('button', { name: '重置' }).click()
  // Resetting changes the panel alone. Without this search the list would still hold just the
  // cancelled order.
  await page.locator('#btnSearch').click()
  // Also one that went into another bill.
  await rows.last().scrollIntoViewIfNeeded()
  await rows.filter({ hasText: '已转接' }).getByRole('button', { name: '取消订单' }).click()
  await answer(page, '确定要取消', '取消订单')
  await answer(page, '操作成功')
  await bill(page).getByRole('button', { name: '取消订单' }).click()
  await answer(page, '确定要取消', '取消订单')
  await answer(page, '操作成功')
  // A cancelled order stays in the list and changes its words, so it can be looked up later.
  await expect(bill(page)).toContainText('已取消')
  const { orderId } = (
    await ask(page, '/order/orderInfo/ajax/loadOrderInfoList', { orderState: 5 })
  ).data.entities[0]
  expect(await load(page, orderId)).toMatchObject({ state: 2, payState: 0 })
})
