// Hotels confirm and pay their work orders: never twice, and never shown as paid when they aren't.
import type { Page } from '@playwright/test'
import { atRest } from './atRest'
import { expect, test } from './fixtures'
import { answer, ask, numberOn, picker, refusePayments } from './steps'

const list = 'washing/customerOrderInfo/listCustomerOrderInfo'
/**
 * The path serves both to disturb the request in the sandbox and, with ** before it, to wait for
 * its answer whatever the host.
 */
const saveBatchPay = '/washing/customerOrderInfo/ajax/saveBatchPay'

/**
 * The counter is looked up in the page and not in the app, since on the handheld the dialog
 * belongs to the shell around it.
 */
const counter = (page: Page) => page.getByRole('dialog', { name: '微信支付' })
/**
 * The index counts from 0, so row 2 is the third order in the list.
 */
const row = (page: Page, index: number) => page.locator('.list-item').nth(index)

/** Ticks the newest deliveries, of one washing company, and comes to the counter with them. */
async function payTwo(page: Page) {
  // Indexes 2 and 5 are used throughout, because a payment takes orders of a single washing
  // company only.
  for (const index of [2, 5]) await row(page, index).getByRole('checkbox').check()
  await page.locator('#btnPayBatch').click()
  await page.locator('#btnSavePay').click()
}

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })
  test.beforeEach(async ({ signInAs, open }) => {
    await signInAs('hotelOwner')
    await open(list)
  })

  test('several orders are paid with the sum that the dialog shows, and given up without a trace', async ({
    page,
  }) => {
    await payTwo(page)
    // The sum is read from the page's dialog and then looked for at the counter, so the test holds
    // for whatever the orders cost.
    const amount = await page.locator('#payOrderAmount').innerText()
    await expect(counter(page)).toContainText(`¥${amount}`)
    await counter(page).getByText('取消').click()
    await answer(page)
    await page.locator('#btnCancelPay').click()

    // One of them alone costs what it costs.
    const fee = (await row(page, 2).locator('.amount').last().innerText()).trim()
    await row(page, 2).locator('h2').click()
    await page.locator('#btnPay').click()
    await expect(counter(page)).toContainText(`¥${fee}`)
    await counter(page).getByText('取消').click()
    await answer(page, '取消支付')
    await page.locator('.title-back').click()

    // The choice is still there, for another try.
    await expect(row(page, 2)).toContainText('未支付')
    // Neither giving up nor the visit to a single order has cleared the ticks: the bar still shows
    // the sum of both.
    await expect(page.locator('.tick-bar')).toContainText(amount)
    await page.locator('#btnPayBatch').click()
    await page.locator('#btnSavePay').click()
    await counter(page).getByText(`支付 ¥${amount}`).click()
    for (const index of [2, 5]) {
      await expect(row(page, index)).toContainText('已支付')
      // A paid order has no checkbox any more and so can't be chosen for another payment.
      await expect(row(page, index).getByRole('checkbox')).toHaveCount(0)
    }
    // The order in between wasn't ticked and must stay unpaid.
    await expect(row(page, 3)).toContainText('未支付')
  })

  test('orders of two washing companies are refused before anything is sent', async ({ page }) => {
    // Ticking everything brings orders of both companies together. The refusal comes before the
    // dialog with the sum opens.
    await page.locator('#bntCheckedAll').click()
    await page.locator('#btnPayBatch').click()
    await expect(page.getByRole('alertdialog')).toContainText('同一家洗涤公司')
    await expect(page.locator('#btnSavePay')).toBeHidden()
  })

  test('a payment that fails can be tried again at once, unless the money has gone all the same', async ({
    page,
  }) => {
    await refusePayments(page)
    await payTwo(page)
    await counter(page).getByText('支付 ¥').click()
    await answer(page, '余额不足')
    // Takes the refusal away again, so the next attempt reaches the counter as usual.
    await page.unrouteAll()
    // The dialog is still open with the same orders, so one click is enough for another try.
    await page.locator('#btnSavePay').click()
    // Here the money goes but the connection breaks afterwards. The page reports an error, and yet
    // the orders must turn out to be paid.
    await counter(page).getByText('付款后断线').click()
    await answer(page, '支付出错')
    for (const index of [2, 5]) await expect(row(page, index)).toContainText('已支付')
    // The dialog is open from before. Another click must not lead to the counter but say that the
    // orders are paid, and close the dialog.
    await page.locator('#btnSavePay').click()
    await answer(page, '已支付')
    await expect(page.locator('#btnSavePay')).toBeHidden()
  })

  test('a payment that is called off while it is prepared never reaches the counter', async ({
    page,
    sandbox,
  }) => {
    // The answer takes a second longer, which leaves time to call the payment off while it is
    // under way.
    await sandbox.fault({ kind: 'slow', path: saveBatchPay, delay: 1000 })
    const isPrepared = page.waitForResponse(`**${saveBatchPay}`)
    await payTwo(page)
    await page.locator('#btnCancelPay').click()
    // The late answer has to arrive before the counter is looked for. Checked earlier, the counter
    // would be absent in any case.
    await isPrepared
    await page.locator('#btnPayBatch').click()
    // Calling off must also unlock the button, or the orders couldn't be paid later on.
    await expect(page.locator('#btnSavePay')).toBeEnabled()
    await expect(counter(page)).toBeHidden()
  })

  test('orders that were just paid are not paid again in another window', async ({
    page,
    context,
    sandbox,
  }) => {
    // A page of the same context shares its login, so this is the same user in a second window.
    const second = await context.newPage()
    await second.goto(page.url())
    for (const index of [2, 5]) await row(second, index).getByRole('checkbox').check()
    // The second window has its dialog open before the first one pays, so what it shows is out of
    // date when its button is clicked.
    await second.locator('#btnPayBatch').click()

    // The news of the payment is held back, and the orders stay in between: paid at the counter
    // but not yet confirmed.
    await sandbox.breakdown({ kind: 'slow', path: '/sandbox/counter' })
    await payTwo(page)
    await counter(page).getByText('支付 ¥').click()
    await expect(row(page, 2)).toContainText('付款确认中')
    await second.locator('#btnSavePay').click()
    await answer(second, '付款确认中')
    await sandbox.mend()
    for (const window of [page, second]) {
      // After the mending both windows have to show the payment without being reloaded.
      for (const index of [2, 5]) await expect(row(window, index)).toContainText('已支付')
    }
  })

  test('a lost pay request can be sent again, also to a server that remembers the first', async ({
    page,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_/)
    await sandbox.breakdown({ kind: 'lost', path: saveBatchPay })
    await payTwo(page)
    await answer(page, '网络错误')
    await sandbox.mend()
    const message = '此次提交已经保存成功，请勿重复提交！'
    // The repeated request meets a server that already knows it. For the payer this refusal must
    // not be the end: the counter still has to open.
    await sandbox.fault({ kind: 'refuse', path: saveBatchPay, message })
    await page.locator('#btnSavePay').click()
    await counter(page).getByText('支付 ¥').click()
    await expect(row(page, 2)).toContainText('已支付')
  })

  test('an order that is corrected on the way to the counter is paid with its new fee, which its payer reads first', async ({
    page,
    open,
    sandbox,
  }) => {
    const driver = await sandbox.elsewhere('driver')
    const [cusComId, orderDeptId] = [108, 603]
    const written = { cusComId, orderDeptId, productName: '1.8米床单' }
    const call = '/washing/workOrderInfo/ajax/'
    // The driver writes the order in a separate session, so the corrections below happen behind
    // the back of the hotel's open page.
    const { orderId } = await driver(`${call}saveWorkOrderInfo`, { ...written, getCount: 100 })
    await open('washing/customerOrderInfo/showCustomerOrderInfo', { orderId })
    const fee = page.locator('#feeBox .amount')
    // Two corrections, from 100 pieces to 80 and then to 90, show that the fee is compared on each
    // attempt, after a rise as well as a fall.
    for (const getCount of [80, 90]) {
      const before = await fee.innerText()
      await driver(`${call}updateWorkOrderInfo`, { ...written, orderId, getCount })
      // The first tap finds that the fee has changed and shows the old and the new one instead of
      // the counter. Only the next tap, with the new fee on the page, leads there.
      await page.locator('#btnPay').click()
      // Everything but digits and the point is taken out of the old fee, so ¥120.00 would be
      // looked for as 120.00.
      await answer(page, new RegExp(`净澜.*本单洗涤费 ${before.replace(/[^\d.]/g, '')} → `))
      await expect(fee).not.toHaveText(before)
      await page.locator('#btnPay').click()
      await expect(counter(page)).toBeVisible()
      await expect(counter(page)).toContainText(`¥${await fee.innerText()}`)
      // The payment is given up, since the order has to be unpaid for the second round.
      await counter(page).getByText('取消').click()
      await answer(page)
      await atRest(page)
    }
  })

  test('a single order is paid once, whichever window asks', async ({ page, context, sandbox }) => {
    await row(page, 2).locator('h2').click()
    await expect(page.locator('#btnPay')).toBeVisible()
    const second = await context.newPage()
    await second.goto(page.url())
    // Both windows must offer the payment before the first one pays; the second one then acts on a
    // page that is out of date.
    await expect(second.locator('#btnPay')).toBeVisible()

    // WeChat tells the server late: until then the order is neither paid nor to be paid.
    await sandbox.breakdown({ kind: 'slow', path: '/sandbox/counter' })
    await page.locator('#btnPay').click()
    await counter(page).getByText('支付 ¥').click()
    await answer(page)
    await expect(page.locator('#feeBox')).toContainText('付款确认中')
    // The second window learns of the running payment when its button is clicked: the button goes,
    // and no counter opens.
    await second.locator('#btnPay').click()
    await expect(second.locator('#feeBox')).toContainText('付款确认中')
    await expect(second.locator('#btnPay')).toHaveCount(0)
    await sandbox.mend()
    for (const window of [page, second]) {
      await expect(window.locator('#feeBox')).toContainText('已支付')
      await expect(window.locator('#btnPay')).toHaveCount(0)
    }
  })
})

test.describe('on the handheld', () => {
  test.use({ shell: 'handheld' })

  test('the back key calls off a payment that is being prepared', async ({
    page,
    client,
    open,
    signInAs,
    sandbox,
  }) => {
    await signInAs('hotelOwner')
    await open(list)
    await client.getByRole('checkbox').first().check()
    await client.locator('#btnPayBatch').click()
    await client.locator('#btnSavePay').click()
    // The delay is set after the sum has been accepted, because on the handheld the request is
    // sent only once the payment app is chosen.
    await sandbox.fault({ kind: 'slow', path: saveBatchPay, delay: 1000 })
    const isPrepared = page.waitForResponse(`**${saveBatchPay}`)
    await client.getByRole('button', { name: '微信支付' }).click()
    // The key belongs to the device around the app, so it is found in the page. It has to do the
    // same as the cancel button in WeChat.
    await page.locator('.key-back').click()
    await expect(client.locator('#btnSavePay')).toBeHidden()
    await isPrepared
    await client.locator('#btnPayBatch').click()
    await expect(client.locator('#btnSavePay')).toBeEnabled()
    await expect(counter(page)).toBeHidden()
  })

  test('leaving the choice of payment apps leaves the order to be paid', async ({
    page,
    client,
    open,
    signInAs,
  }) => {
    await signInAs('hotelOwner')
    await open(list)
    await client.locator('.list-item h2').nth(2).click()
    const pay = client.locator('#btnPay')
    await pay.click()
    // Leaving the choice of apps must free the button again, or the next click couldn't open the
    // choice a second time.
    await client.getByRole('button', { name: '取消' }).click()
    await pay.click()
    await client.getByRole('button', { name: '微信支付' }).click()
    await counter(page).getByText('取消').click()
    await answer(client, '您取消了支付')
    await expect(client.locator('#feeBox')).toContainText('未支付')
    await pay.click()
    await client.getByRole('button', { name: '微信支付' }).click()
    await counter(page).getByText('支付 ¥').click()
    await expect(client.locator('#feeBox')).toContainText('已支付')
    await expect(pay).toHaveCount(0)
  })
})

test.describe('whom WeChat doesn’t know', () => {
  test.use({ shell: 'wechat' })

  test('is asked to sign in there once, and then told', async ({ page, open, signInAs }) => {
    await signInAs('hotelEmployee')
    // Plays an authorisation that leads straight back to the start page without telling who the
    // user is.
    await page.route('**/connect/oauth2/authorize*', (route) =>
      route.fulfill({ status: 302, headers: { location: '/html/index.html' } }),
    )
    await open(list)
    await payTwo(page)
    await expect(page.getByRole('alertdialog')).toContainText('您没有关注公众号')
    // The request is awaited together with the click that causes it, as it may be sent before the
    // click has returned.
    await Promise.all([page.waitForRequest('**/connect/oauth2/authorize*'), answer(page)])
    await expect(row(page, 2)).toBeVisible()
    await payTwo(page)
    // The page has to remember that it already asked. It now gives a message instead of leading to
    // WeChat again, which would go round in circles.
    await answer(page, '仍然没有获取到您的微信信息')
    await expect(page.locator('#btnSavePay')).toBeEnabled()
  })

  test('finds what was entered once they have signed in there', async ({
    page,
    open,
    signInAs,
  }) => {
    await signInAs('hotelEmployee')
    await open('pay/cusBalance')
    await page.locator('#btnChoose').click()
    await picker(page).locator('.list-item').first().click()
    await page.locator('#rechargeAmount').fill('1500')
    await page.locator('#btnBalance').click()
    await answer(page, '您没有关注公众号')
    await page.getByText('一个新的微信用户').click()
    // Signing in leads away from the page and back, and the amount has to survive the journey, so
    // the payer needn't type it again.
    await expect(page.locator('#rechargeAmount')).toHaveValue('1500')
    await page.locator('#btnBalance').click()
    await expect(counter(page)).toContainText('¥1500.00')
  })

  test('comes to the counter at once for what was billed to be paid at once', async ({
    signInAs,
    open,
    page,
  }) => {
    await signInAs('hotelEmployee')
    await open('member/ucenter_customer')
    const unpaid = { payState: 0, orderState: 1, orderType: 4 }
    const { data } = await ask(page, '/order/orderInfo/ajax/loadOrderInfoList', unpaid)
    const { orderId } = data.entities[0]
    // With autoPay the page goes on to the payment by itself; the test clicks no button for it.
    await open('order/orderInfo/showOrderInfo', { orderId, autoPay: 1 })
    await answer(page, '您没有关注公众号')
    await page.getByText('一个新的微信用户').click()
    await counter(page).getByText('取消').click()
    await answer(page, '您取消了支付')
    // Whoever has given it up isn't asked once more.
    await page.reload()
    // The page must have come to the order before the counter is found missing. Right after
    // reloading it would be missing anyway.
    await expect(page.locator('#toPay')).toBeVisible()
    await expect(counter(page)).toHaveCount(0)
  })
})

test('a hotel finds what it owes, and confirms an order with a note', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('hotelOwner')
  await open(list)
  await page.locator('#btnShowSearch').click()
  await page.getByLabel('是否支付').selectOption('未支付')
  await page.locator('#btnSearch').click()
  await expect(page.locator('.list-asked')).toHaveText('未支付')
  // An empty list would pass the next check too, so at least one order has to be shown.
  await expect(page.locator('.list-item')).not.toHaveCount(0)
  await expect(page.locator('.list-item').getByText('已支付')).toHaveCount(0)

  await row(page, 0).locator('h2').click()
  await page.locator('#divConfirmBox').click()
  await page.getByLabel('确认意见').fill('少两条浴巾')
  await page.locator('.btn-check').click()
  await answer(page)
  await expect(page.locator('#checkNoteBox')).toContainText('少两条浴巾')
  // An order can be confirmed once: with the note in place, the box for it is gone.
  await expect(page.locator('#divConfirmBox')).toHaveCount(0)
})

test('the older address of an order confirms it as well', async ({ page, open, signInAs }) => {
  await signInAs('hotelOwner')
  await open(list)
  await row(page, 2).locator('h2').click()
  // The number of the order is taken from the address, so the test waits until the address carries
  // it.
  await page.waitForURL(/orderId/)
  await open(
    'washing/customerOrderInfo/showCustomerMonthOrderInfo',
    Object.fromEntries(new URL(page.url()).searchParams),
  )
  await page.locator('#divConfirmBox').click()
  await page.locator('.btn-check').click()
  await answer(page, '确认成功')
  await expect(page.locator('#checkNoteBox')).toBeVisible()
  await expect(page.locator('#divConfirmBox')).toHaveCount(0)
})

test('an ordinary browser says that it can’t pay when somebody wants to', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('hotelOwner')
  await open(list)
  await payTwo(page)
  // No shell is set here. Choosing the orders works as elsewhere, and the message comes only when
  // the payment itself is asked for.
  await answer(page, '当前不支持在线支付操作')
  await page.locator('#btnCancelPay').click()
  await row(page, 2).locator('h2').click()
  await page.locator('#btnPay').click()
  await answer(page, '当前不支持在线支付操作')
  // The order is still to be paid, so the button must not stay locked after the message.
  await expect(page.locator('#btnPay')).toBeEnabled()
})

test('the washing company books what was paid by hand, also when the answer gets lost', async ({
  page,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('accountant')
  await open('washing/workOrderInfo/listUnpaidWorkOrderInfo')
  const unpaid = page.locator('#uncheckWorkOrderCount')
  // The count is read beforehand, so the test doesn't depend on how many unpaid orders there are.
  const before = await numberOn(unpaid)
  await row(page, 0).getByRole('checkbox').check()
  await page.locator('#btnPayBatch').click()
  // Only one answer gets lost, and the test clicks no second time. The page itself has to find out
  // that the booking has been stored.
  await sandbox.fault({ kind: 'lost', path: 'saveManualBatchPayWorkOrder' })
  await page.locator('#btnSavePay').click()
  await answer(page, '此次提交')
  await answer(page)
  // The count falls by exactly one, for example from 12 to 11, although the answer was lost on the
  // way.
  await expect(unpaid).toHaveText(String(before - 1))
})
