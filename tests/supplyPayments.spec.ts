// What is owed for supply orders: paid online and by hand, seen alike by everybody who has to do with it.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, ask, refusePayments, signIn } from './steps'

/** Twelve instalments, of which nothing is paid yet; the first payment and four months are late. */
const order = { id: 2905 }
/**
 * Buyer and maker both open this screen; the administrator opens the same order under
 * showOrderInfoForSys, so a comparison of all three has to cover both addresses.
 */
const view = 'fac/order/showOrderInfo'

/**
 * The locator is resolved anew at each use, so it may be built before a page changes. The screen
 * of overdue bills marks its instalments in the same way, which is why this serves there too.
 */
const plans = (page: Page) => page.locator('.pay-plan li')
const counter = (page: Page) => page.getByRole('dialog', { name: '微信支付' })

/**
 * Money is compared in whole cents because decimal fractions aren't exact: Number('19.99') * 100
 * gives 1998.9999999999998, which rounding turns into 1999. An empty text counts as 0, any other
 * text that is no number as NaN.
 */
const cents = (text: string) => Math.round(Number(text) * 100)

/** What an instalment says of its money, also when it is folded away. */
const amounts = (page: Page, index: number) =>
  plans(page)
    .nth(index)
    .locator('.list-item p')
    .filter({ hasText: /应付金额|已付金额/ })
    .allTextContents()

/**
 * The id comes from the server's answer, not from the page. The index is the position in the plan
 * list of order 2905, where 0 is the first payment; one past the end of the list throws.
 */
const planId = async (page: Page, index: number) =>
  (await ask(page, '/fac/facOrderInfo/loadFacOrderInfo', order)).data.facOrderPayPlanList[index].id

/**
 * The sheet must be open already. Without an amount its field is left as it stands, and the first
 * test relies on this preset to pay the whole rest of an instalment.
 */
async function book(page: Page, amount?: string) {
  const sheet = page.getByRole('dialog', { name: '手工入账' })
  if (amount) await sheet.getByLabel('入账金额').fill(amount)
  await sheet.getByRole('button', { name: '保存' }).click()
  // The question comes before the booking and the message of success after it, so the two have to
  // be answered in this order.
  await answer(page, '确定要手工入账吗')
  await answer(page, '入账成功')
}

test.describe('in WeChat', () => {
  // This holds for each test of the group. The tests after the group run without this shell.
  test.use({ shell: 'wechat' })

  test('instalments are paid online and by hand, and buyer, maker and platform see the same', async ({
    signInAs,
    open,
    page,
  }) => {
    // Five logins and the screens opened between them share this limit.
    test.setTimeout(120_000)
    await signInAs('owner')
    await open(view, order)
    const pay = page.getByRole('button', { name: '支付' })
    // The second instalment is tried while the first is still open, and has to be turned down with
    // the demand to pay in sequence.
    await pay.nth(1).click()
    await answer(page, '依次付款')
    // This is read before the payment, because it is the measure for the dialog of shares now and
    // for what buyer, maker and platform are shown in the end.
    const [due] = await amounts(page, 0)
    await pay.first().click()
    // What the buyer has with the maker pays a part.
    const shares = page.getByRole('dialog', { name: '支付分期账单' })
    await expect(shares).toContainText(/余额支付\s*500\.00/)
    // The share stays a text, since the counter has to show the very same digits. innerText
    // doesn't retry, so the expectation before it makes sure that the dialog is filled.
    const rest = /微信支付\s*([\d.]+)/.exec(await shares.innerText())![1]!
    // Balance and WeChat together make up the whole amount: a rest of 1500.00 would need an
    // instalment of 2000.00. toFixed restores the two decimals that the addition drops.
    expect(due).toBe(`应付金额：${(Number(rest) + 500).toFixed(2)}`)
    await shares.getByRole('button', { name: '支付' }).click()
    await counter(page).getByText(`支付 ¥${rest}`).click()
    await expect(page.locator('main')).toContainText('已支付')

    await signInAs('makerOwner')
    await open(view, order)
    // The pattern also fixes the order: the state first, then the balance, then WeChat. Its s flag
    // lets the dots run across line breaks.
    await expect(plans(page).first()).toContainText(/全部付款.*余额支付.*微信支付/s)
    const bookings = page.getByRole('button', { name: '手工入账' })
    await bookings.nth(1).click()
    await answer(page, '依次付款')
    // The index counts buttons and not instalments. The first instalment is paid and has no button
    // left, so the first button belongs to the second instalment, plans(page).nth(1).
    await bookings.first().click()
    await book(page, '600.5')
    await expect(plans(page).nth(1)).toContainText(/部分付款.*600\.50/s)
    // An instalment that is paid in part keeps its button, so this is the same one again. No
    // amount is given, and what the sheet proposes must complete it.
    await bookings.first().click()
    await book(page)
    await expect(plans(page).nth(1)).toContainText('全部付款')
    // The first payment is left out of this count: instalments 0 and 1 are paid here and it says
    // 1, later 0 to 4 are paid and it says 4.
    await expect(page.locator('main')).toContainText(/付款状态\s*1 \/ 12/)

    // Three more months are late, and the rest of an instalment of another order.
    await signInAs('owner')
    await open('fac/order/showOverdueOrderInfoTotal', { comId: 125, cusComId: 101 })
    await expect(plans(page)).toHaveCount(4)
    // The total is kept as text for the counter, which has to ask for exactly this, and is turned
    // into cents for the sum below.
    const total = await page.locator('.figures .bad').innerText()
    // What has been paid of them accounts for the difference.
    const facts = await page.locator('main').innerText()
    // The three names follow the order of the labels, so both lists must be changed together. Each
    // label is looked up at its first occurrence in the text, and one that is missing makes the
    // test throw. The backslashes are doubled because the pattern is built from a string.
    const [owed, penalty, paid] = ['待还本金', '违约金', '已付金额'].map((label) =>
      cents(new RegExp(`${label}\\s*([\\d.]+)`).exec(facts)![1]!),
    )
    // The amounts are whole cents, so plain equality will do; in decimals 0.1 + 0.2 would already
    // differ from 0.3.
    expect(owed! + penalty! - paid!).toBe(cents(total))
    await page.getByRole('button', { name: '全部还款' }).click()
    await counter(page).getByText(`支付 ¥${total}`).click()
    await expect(page.locator('main')).toContainText('已支付')
    await open('fac/order/showOverdueOrderInfoTotal', { comId: 125, cusComId: 101 })
    await expect(page.locator('main')).toContainText('没有逾期的账单')
    // A count of 0 would also hold on a page that is still loading, so the message before it has
    // to be awaited first.
    await expect(page.getByRole('button', { name: '全部还款' })).toHaveCount(0)

    // Six instalments are read: the five that were due and the first that is still to come. The
    // call takes the texts of the moment and doesn't wait for them.
    const seen = async () => Promise.all([0, 1, 2, 3, 4, 5].map((index) => amounts(page, index)))
    await open(view, order)
    // Waiting for this count makes sure that the plan is there, with the payment of the overdue
    // bills in it, before its texts are taken.
    await expect(page.locator('main')).toContainText(/付款状态\s*4 \/ 12/)
    const byBuyer = await seen()
    // The paid amount must equal the due one although it came from two sources: 应付金额：2000.00 would
    // have to be followed by 已付金额：2000.00.
    expect(byBuyer[0]).toEqual([due, due!.replace('应付', '已付')])
    // Whatever is due is paid, and nothing of what is to come.
    for (const paid of byBuyer.slice(0, 5)) expect(paid[1]).toBe(paid[0]!.replace('应付', '已付'))
    // One entry means that the amount due stands alone, without any paid amount beside it.
    expect(byBuyer[5]).toHaveLength(1)
    await signInAs('administrator')
    await open('fac/order/showOrderInfoForSys', order)
    expect(await seen()).toEqual(byBuyer)
    await signInAs('makerOwner')
    await open(view, order)
    expect(await seen()).toEqual(byBuyer)

    // The report shows each month from January on; what was due before stands in none.
    const year = String(new Date().getFullYear())
    // The year is the run of digits up to the first separator and stays a string. Comparing
    // strings further down works because years of four digits sort like numbers.
    const planned = (await plans(page).allTextContents()).map((text) => ({
      year: /应付款日：(\d+)/.exec(text)![1]!,
      amount: cents(/计划还款：([\d.]+)/.exec(text)![1]!),
    }))
    await open('fac/order/listOrderInfoReportForFac')
    const table = page.locator('main table')
    const line = table.getByRole('row', { name: '2905' }).locator('td')
    // allInnerTexts doesn't wait for rows, so the last cell of this order has to exist before the
    // cells are read.
    await expect(line.last()).toBeAttached()
    const heads = await table.locator('thead tr').last().locator('th').allInnerTexts()
    // A buyer's name stands in its first row only.
    const cells = (await line.allInnerTexts()).reverse().map(cents)
    // This gives a column's place counted from the right, starting at 1, because a missing cell
    // for the buyer shifts everything counted from the left. With 16 heads, the head at index 2
    // gives 14, which is cells[13] in the reversed row.
    const from = (head: string) => heads.length - heads.indexOf(head)
    const sum = (amounts: number[]) => amounts.reduce((all, amount) => all + amount, 0)
    expect(sum(planned.map(({ amount }) => amount))).toBe(cells[from('总金额') - 1])
    // The slice holds the cells to the right of 回款日: if that head is the 13th from the right,
    // these are the 12 after it. Instalments of earlier years are left out of the other side, as
    // no month holds them.
    expect(sum(cells.slice(0, from('回款日') - 1))).toBe(
      sum(planned.filter((plan) => plan.year >= year).map(({ amount }) => amount)),
    )
  })

  test('an instalment is paid once, however late the server hears of it, and with whatever bill', async ({
    signInAs,
    open,
    page,
    context,
    sandbox,
  }) => {
    const overdue = 'fac/order/showOverdueOrderInfoTotal'
    const parties = { comId: 125, cusComId: 101 }
    const payAll = { name: '全部还款' }
    await signInAs('owner')
    await open(overdue, parties)
    const count = await plans(page).count()
    // A page of the same context shares the cookies, and with them the login. It is to keep the
    // state from before the payment.
    const second = await context.newPage()
    await second.goto(page.url())
    // Without this wait the second window might load after the payment and would no longer be out
    // of date.
    await expect(second.getByRole('button', payAll)).toBeVisible()

    // This has to come before the payment, which then stays unconfirmed until mend is called.
    await sandbox.breakdown({ kind: 'slow', path: '/sandbox/counter' })
    const first = plans(page).filter({ hasText: '2905' }).first()
    await first.getByRole('button', { name: '去付款' }).click()
    const shares = page.getByRole('dialog', { name: '支付分期账单' })
    await shares.getByRole('button', { name: '支付' }).click()
    await counter(page).getByText('支付 ¥').click()
    await expect(page.locator('#payState')).toContainText('付款确认中')

    // The other window still shows everything as it was.
    await second.getByRole('button', payAll).click()
    await answer(second, '不需要支付')
    // The second window must have caught up by itself after its refusal, while the first one is
    // opened again. From then on both have to show the same.
    for (const window of [second, page]) {
      if (window === page) await open(overdue, parties)
      await expect(window.getByText('付款确认中')).toHaveCount(1)
      // With 6 instalments at the start, 5 can still be paid one by one. Paying all at once isn't
      // offered while one of them awaits confirmation.
      await expect(window.getByRole('button', { name: '去付款' })).toHaveCount(count - 1)
      await expect(window.getByRole('button', payAll)).toHaveCount(0)
      await expect(window.locator('.figures')).toContainText(`${count - 1}`)
    }
    await open(view, order)
    await expect(plans(page).first()).toContainText('付款确认中')
    await sandbox.mend()
    // Nothing is reloaded between mend and the following expectations, so both windows have to
    // learn of the confirmation by themselves. In the second one the paid instalment leaves the
    // list and the button for all comes back.
    await expect(plans(page).first()).toContainText('全部付款')
    await expect(plans(second)).toHaveCount(count - 1)
    await expect(second.getByRole('button', payAll)).toBeVisible()

    // Whoever gets the money has nothing to pay.
    const { data } = await ask(page, '/fac/facOrderPayLog/repay', {
      id: await planId(page, 1),
      useBalance: 0,
    })
    // The bill was asked for while the buyer was signed in; its seller now opens the same bill by
    // its orderId.
    await signInAs('makerOwner')
    await open('order/orderInfo/showOrderInfo', { orderId: data.orderId })
    // The amount shows that the bill has loaded; only then does the missing button mean anything.
    await expect(page.locator('#amountDue')).toBeVisible()
    await expect(page.getByRole('button', { name: '支付' })).toHaveCount(0)
  })

  test('a balance is spent once, however late the server hears of it', async ({
    signInAs,
    open,
    page,
    sandbox,
  }) => {
    await signInAs('owner')
    await open(view, order)
    const pay = page.getByRole('button', { name: '支付' })
    const shares = page.getByRole('dialog', { name: '支付分期账单' })
    await pay.first().click()
    await expect(shares).toContainText(/余额支付\s*500\.00/)
    // The payment that uses the balance stays unconfirmed from here on, so the next one begins
    // while the server hasn't heard of it.
    await sandbox.breakdown({ kind: 'slow', path: '/sandbox/counter' })
    await shares.getByRole('button', { name: '支付' }).click()
    await counter(page).getByText('支付 ¥').click()
    await expect(page.locator('#payState')).toContainText('付款确认中')

    await open(view, order)
    const [due] = await amounts(page, 1)
    // The first button now belongs to the second instalment. The counter has to open with its full
    // amount, for instance ¥900.00 for 应付金额：900.00, as the 500.00 are taken already.
    await pay.first().click()
    await expect(counter(page)).toContainText(due!.replace('应付金额：', '¥'))
    await sandbox.mend()
    await counter(page).getByText('支付 ¥').click()
    await open(view, order)
    for (const index of [0, 1]) await expect(plans(page).nth(index)).toContainText('全部付款')
    const { extra } = await ask(page, '/fac/facOrderInfo/loadFacOrderInfo', order)
    // Both instalments are paid in full and 0 is left; a balance spent twice would show here or in
    // the amount at the counter.
    expect(extra.cusRef.balanceAmount).toBe(0)
  })

  test('an instalment whose payment was refused can be paid again at once, before the next one', async ({
    signInAs,
    open,
    page,
  }) => {
    // The refusal is set up before the first click, so the payment below runs into it.
    await refusePayments(page)
    await signInAs('owner')
    await open(view, order)
    const pay = page.getByRole('button', { name: '支付' })
    await pay.first().click()
    const shares = page.getByRole('dialog', { name: '支付分期账单' })
    await shares.getByRole('button', { name: '支付' }).click()
    await counter(page).getByText('支付 ¥').click()
    await answer(page, '余额不足')
    await expect(page.locator('#footerNav .btn-pay')).toBeEnabled()
    await open(view, order)
    // A refused payment doesn't count as one: the next instalment is still turned down, and the
    // first can go to the counter again.
    await pay.nth(1).click()
    await answer(page, '依次付款')
    await pay.first().click()
    await shares.getByRole('button', { name: '支付' }).click()
    await expect(counter(page)).toBeVisible()
  })

  test('whatever a bill pays is paid with it, also when the server hands it out for a part', async ({
    signInAs,
    open,
    page,
    sandbox,
  }) => {
    const overdue = () => open('fac/order/showOverdueOrderInfoTotal', { comId: 125, cusComId: 101 })
    await signInAs('owner')
    await overdue()
    const count = await plans(page).count()
    // This makes a bill for everything overdue, and cancelling leaves it unpaid. Its number is
    // taken from the address before the page moves on.
    await page.getByRole('button', { name: '全部还款' }).click()
    await counter(page).getByText('取消').click()
    await answer(page, '取消')
    const orderId = Number(new URL(page.url()).searchParams.get('orderId'))
    // The request for a single instalment is answered with the older bill for all of them, so the
    // page has to go on with a bill wider than what was clicked.
    await page.route(/facOrderPayLog\/repay/, (route) =>
      route.fulfill({ json: { state: 1, message: '您有未支付的订单！', data: { orderId } } }),
    )
    await overdue()
    await page.getByRole('button', { name: '去付款' }).first().click()
    await page
      .getByRole('dialog', { name: '支付分期账单' })
      .getByRole('button', { name: '支付' })
      .click()
    await answer(page, '未支付的订单')
    await sandbox.breakdown({ kind: 'slow', path: '/sandbox/counter' })
    await counter(page).getByText('支付 ¥').click()
    await expect(page.locator('#payState')).toContainText('付款确认中')
    await overdue()
    // One instalment was clicked, but all of them are covered by the bill, so all must be waiting
    // for confirmation and none may offer payment.
    await expect(page.getByText('付款确认中')).toHaveCount(count)
    await expect(page.getByRole('button', { name: '去付款' })).toHaveCount(0)
  })

  test('whoever has signed without a login is led through WeChat to the first payment', async ({
    page,
    context,
    open,
    signInAs,
    baseURL,
    expectError,
  }) => {
    const rental = { id: 2906, pay: 1 }
    const payNow = page.getByRole('button', { name: '立即支付' })
    // Whoever gets the money isn't asked for it; of all others the server decides.
    await signInAs('owner')
    await open('fac/order/showSignedRentOrderInfo', rental)
    // The link to the contract is awaited first, so the missing button isn't just a page that
    // hasn't loaded.
    await expect(page.getByText('查看合同')).toBeVisible()
    await expect(payNow).toHaveCount(0)
    await signInAs('makerOwner')
    await open('fac/order/showSignedRentOrderInfo', rental)
    await answer(page, '付款计划不存在')
    await expect(payNow).toBeVisible()
    await page.goto('about:blank')

    // An old login is none.
    expectError(/401/)
    // The JSON is encoded because quotes and commas have no place in a cookie's value. The cookie
    // has the name of the login, so the page finds one, but with a token that has ended.
    const ended = encodeURIComponent(JSON.stringify({ staffId: 1, comId: 108, token: 'ended' }))
    await context.addCookies([
      { name: 'sandbox-wechat', value: 'wx-shenjiayi', url: baseURL! },
      { name: 'loginInfo', value: ended, url: baseURL! },
    ])
    await page.goto('/html/fac/order/showSignedRentOrderInfo.html?id=2906')
    await payNow.click()
    await counter(page).getByText('支付 ¥2000.00').click()
    await expect(page.locator('main')).toContainText('已支付')
    // The payment has been made by now, so the same button has to report that nothing is left to
    // pay.
    await page.goto('/html/fac/order/showSignedRentOrderInfo.html?id=2906&pay=1')
    await payNow.click()
    await answer(page, '没有待支付的信息')
  })
})

test('without a login only signers see their order and keep its contract, which opens once they have signed in', async ({
  page,
  context,
  expectError,
}) => {
  // Errors are announced before the first page is opened, because the refusal already comes while
  // it loads.
  expectError(/401/)
  await page.goto('/html/fac/order/showOrderInfo.html?id=2906')
  await page.waitForURL(/member\/login/)
  // What is paid at once is the first payment there, too.
  await page.route(/loadFacOrderInfo/, async (route) => {
    // The real answer is fetched and one field of it changed, so the rest of the order stays as
    // the server tells it. The route is removed afterwards for the pages that follow.
    const response = await route.fetch()
    const told = await response.json()
    told.data.monthCount = 0
    await route.fulfill({ response, json: told })
  })
  await page.goto('/html/fac/order/showSignedOrderInfo.html?id=2905')
  await expect(page.locator('.pay-plan li').first()).toContainText('首付款')
  await page.unroute(/loadFacOrderInfo/)
  await page.goto('/html/fac/order/showSignedRentOrderInfo.html?id=2906')
  // Listening starts before the click and is awaited after it, or a quick answer would be missed.
  // The context is asked instead of the page, so it doesn't matter which of its pages loads the
  // contract.
  const contract = context.waitForEvent('response', (response) => /viewPdf/.test(response.url()))
  await page.getByText('下载合同').click()
  expect((await contract).status()).toBe(200)
  await page.getByText('查看合同').click()
  await signIn(page, 'hotelOwner')
  await expect(page.locator('main')).toContainText('布草租洗合同')
  // A link that knows no more than its number leads to the view of rentals, where it can be paid.
  await page.goto('/html/fac/order/showOrderInfo.html?id=2906')
  await expect(page.getByRole('button', { name: '去付款' })).toBeVisible()
})

test('an instalment that is paid in part leaves the next one to its buyer, and is settled by its seller with nothing', async ({
  signInAs,
  open,
  page,
}) => {
  const begun = plans(page).filter({ hasText: '部分付款' })
  // The text is matched as a part, yet 第12期 isn't caught, since its 第 isn't followed by 2.
  const next = plans(page).filter({ hasText: '第2期' })
  await signInAs('owner')
  await open(view, { id: 2901 })
  await expect(begun.getByRole('button')).toHaveCount(0)
  await next.getByRole('button', { name: '支付' }).click()
  const shares = page.getByRole('dialog', { name: '支付分期账单' })
  await shares.getByRole('button', { name: '支付' }).click()
  // The balance pays all of it, in every browser.
  await expect(page.locator('#payState')).toContainText('已支付')

  await signInAs('makerOwner')
  await open(view, { id: 2901 })
  await begun.getByRole('button').click()
  const sheet = page.getByRole('dialog', { name: '手工入账' })
  // The amount is 0 and the tick alone settles the instalment. The helper for bookings doesn't fit
  // here, as it sets no tick and expects another question.
  await sheet.getByLabel('入账金额').fill('0')
  await sheet.getByLabel('是否结清').check()
  await sheet.getByRole('button', { name: '保存' }).click()
  await answer(page, '确定要结清该账单吗')
  await answer(page, '入账成功')
  await expect(begun).toHaveCount(0)
  await expect(page.getByText('无需再付 3 笔')).toBeVisible()
})

test('a purchase wholly on credit waits for no first payment', async ({ signInAs, open, page }) => {
  // The word boundary keeps the calls for lists out, whose names go on after loadFacOrderInfo.
  await page.route(/loadFacOrderInfo\b/, async (route) => {
    const response = await route.fetch()
    const told = await response.json()
    Object.assign(told.data.facOrderPayPlanList[0], { planAmount: 0, overdueInterest: 0 })
    told.data.orderState = 3
    await route.fulfill({ response, json: told })
  })
  await signInAs('makerOwner')
  await open(view, order)
  await expect(page.getByRole('button', { name: '确认订单' })).toBeVisible()
  const next = plans(page).filter({ hasText: '第1期' })
  await next.getByRole('button', { name: '手工入账' }).click()
  await book(page)
  await expect(next).toContainText('全部付款')
  // The two are the first payment, which has nothing to pay, and the instalment just booked. They
  // are folded away, so the line is clicked to unfold them.
  await page.getByText('无需再付 2 笔').click()
  await expect(plans(page).first()).toContainText('无需付款')
})

test('what the balance has paid isn’t asked for again when the server names no bill for it', async ({
  signInAs,
  open,
  page,
}) => {
  let asked = 0
  await page.route(/facOrderPayLog\/repay/, async (route) => {
    asked++
    // The server really carries out the payment from the balance; the bill is merely taken out of
    // its answer. The page must therefore show the instalment as paid without sending a second
    // request.
    const response = await route.fetch()
    const { data: _bill, ...told } = await response.json()
    await route.fulfill({ response, json: told })
  })
  await signInAs('owner')
  await open(view, { id: 2901 })
  const next = plans(page).filter({ hasText: '第2期' })
  await next.getByRole('button', { name: '支付' }).click()
  await page
    .getByRole('dialog', { name: '支付分期账单' })
    .getByRole('button', { name: '支付' })
    .click()
  await answer(page, '没有收到要支付的账单')
  await expect(next).toContainText('全部付款')
  expect(asked).toBe(1)
})

test('nothing is paid, booked or sent for an order that the platform has made void', async ({
  signInAs,
  open,
  page,
}) => {
  const sent = { id: 2901 }
  await signInAs('administrator')
  await open('fac/order/showOrderInfoForSys', sent)
  const book = page.getByRole('button', { name: '手工入款' })
  // Seeing the buttons first proves that their absence later comes from the order being void.
  await expect(book.first()).toBeVisible()
  await ask(page, '/fac/facOrderInfo/forbid', { 'id[]': sent.id, state: 3 })
  await page.reload()
  // The administrator comes first because he is still signed in and on his own screen; the other
  // two sign in and open theirs. For each, the void state is awaited before buttons are counted.
  for (const user of ['administrator', 'owner', 'makerOwner'] as const) {
    if (user !== 'administrator') {
      await signInAs(user)
      await open(view, sent)
    }
    await expect(page.locator('main')).toContainText('已作废')
    // The shortened 手工入 covers both wordings, 手工入账 for the maker and 手工入款 for the administrator.
    const steps = page.getByRole('button', { name: /支付|手工入|出库配货|确认订单/ })
    await expect(steps).toHaveCount(0)
  }
  // What was sent before can still be looked up.
  await expect(page.getByRole('button', { name: '出库列表' })).toBeVisible()
})

test('a maker confirms an order that is paid in part, and notes its own number', async ({
  signInAs,
  open,
  page,
}) => {
  await page.route(/loadFacOrderInfo\b/, async (route) => {
    const response = await route.fetch()
    const told = await response.json()
    // As it stands between signing and sending.
    if (Number(told.data.orderState) === 2) told.data.orderState = 3
    await route.fulfill({ response, json: told })
  })
  await signInAs('makerOwner')
  await open(view, { id: 2901 })
  const confirm = page.getByRole('button', { name: '确认订单' })
  await confirm.click()
  // Somebody else was faster.
  await answer(page, '订单状态已改变')
  // The page was shown state 3 while the server kept 2, hence the refusal. Waiting for running
  // handlers lets them finish before the reload, which then shows the server's own state.
  await page.unrouteAll({ behavior: 'wait' })
  await page.reload()
  await expect(page.getByRole('button', { name: '出库配货' })).toBeVisible()
  await expect(confirm).toHaveCount(0)
  await page.getByRole('button', { name: '修改' }).click()
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '请填写ERP单号')
  await page.getByPlaceholder('请输入ERP订单号').fill(' HZ-7 ')
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功')
  await expect(page.locator('main')).toContainText(/ERP单号\s*HZ-7/)
})
