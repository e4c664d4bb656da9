// What a laundry owes its maker: the same for both and for the platform, in lists, overdue rows, report and flow.
import type { Page } from '@playwright/test'
import type { FacOrderInfo } from '#business/supplyOrders'
import { expect, test } from './fixtures'
import { answer, ask } from './steps'

const list = 'fac/order/listOrderInfo'
const overdue = 'fac/order/showOverdueOrderInfoTotal'
const counter = (page: Page) => page.getByRole('dialog', { name: '微信支付' })
const row = (page: Page, text: string) => page.locator('.list-item', { hasText: text })
/**
 * Drops everything but digits and dots, so ¥1,234.50 becomes 1234.50 and then 123450. Rounding is
 * needed because 1.1 * 100 gives 110.00000000000001. A minus sign is dropped as well, so amounts
 * must not be negative.
 */
const cents = (text: string) => Math.round(Number(text.replace(/[^\d.]/g, '')) * 100)

/** By instalments over a year, of which five payments are late. */
async function yearly(page: Page): Promise<FacOrderInfo> {
  const { data } = await ask(page, '/fac/facOrderInfo/loadFacOrderInfoList', { pageSize: -1 })
  return data.entities.find(({ monthCount }: FacOrderInfo) => monthCount === 12)
}

/**
 * Payments on the same instalment add up: the test below settles one with two calls.
 */
const book = (page: Page, planId: number, amount: number) =>
  ask(page, '/fac/facOrderInfo/savePayPlanManual', { planId, amount, finish: 0 })

/** What the report says of an order, by the heads of its columns. */
async function reported(page: Page, id: number): Promise<Record<string, number>> {
  // evaluate runs at once on what is there, so the rows have to be waited for first.
  await expect(page.locator('.report tbody')).not.toHaveCount(0)
  return page.locator('.report table').evaluate((table: HTMLTableElement, id) => {
    // Of several head rows the last one is used; its cells name the single columns.
    const heads = [...table.tHead!.rows].pop()!.cells
    const cells = [...table.tBodies]
      .flatMap(({ rows }) => [...rows])
      .map((row) => [...row.cells].map(({ textContent }) => textContent.trim()))
      .find((texts) => texts.includes(String(id)))!
    // The buyer stands in the first of its rows only.
    const skipped = heads.length - cells.length
    // With 10 heads and 9 cells, skipped is 1 and the first cell goes with the second head.
    // Amounts come out in cents, and cells with other text as NaN, so callers may read just the
    // amounts.
    return Object.fromEntries(
      cells.map((text, i) => [
        heads[i + skipped]!.textContent.trim(),
        Math.round(Number(text) * 100),
      ]),
    )
  }, id)
}

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })

  // Five payments are late: the down payment and four instalments. The laundry pays the first, the
  // maker books the second in two parts, and the other three go together, so the overdue list
  // shrinks from 5 to 3 to none.
  test('late instalments are paid one by one, by hand in parts, and the rest together once; all sides see the same', async ({
    page,
    open,
    signInAs,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_/)
    await signInAs('owner')
    await open(list)
    const order = await yearly(page)
    const { id, comId, facOrderPayPlanList: plans } = order
    await open(overdue, { comId })
    const late = page.locator('li .list-item', { hasText: `采购单号：${id}` })
    await expect(late).toHaveCount(5)
    await late.filter({ hasText: '首付款' }).getByRole('button', { name: '去付款' }).click()
    // Some of it is paid from what the laundry has with the maker.
    const split = page.getByRole('dialog', { name: '支付分期账单' })
    await expect(split).toContainText('500.00')
    // The second tap of an impatient user must not open a second counter, which could charge the
    // same bill again.
    await split.getByRole('button', { name: '支付', exact: true }).dblclick()
    await expect(counter(page)).toHaveCount(1)
    await counter(page).getByText('支付 ¥').click()
    await expect(page.locator('#payState')).toContainText('已支付')

    await signInAs('makerOwner')
    await open(list)
    const [, first] = plans
    const due = first!.planAmount + first!.overdueInterest
    await book(page, first!.id, 500)
    // Together with the 500 this makes exactly the amount due, interest included. It is rounded to
    // cents because differences of decimals aren't exact: 0.3 - 0.1 gives 0.19999999999999998.
    await book(page, first!.id, Math.round((due - 500) * 100) / 100)
    // An older order has a payment that came in part.
    const { data } = await ask(page, '/fac/facOrderPayPlan/loadOverduePlanList')
    // Late payments of other orders are settled too, less what has already come in. Otherwise the
    // overdue page would never become empty further down.
    for (const plan of data.filter(({ orderId }: { orderId: number }) => orderId !== id)) {
      const rest = plan.planAmount + plan.overdueInterest - plan.realAmount
      await book(page, plan.id, Math.round(rest * 100) / 100)
    }

    await signInAs('owner')
    await open(overdue, { comId })
    await expect(late).toHaveCount(3)
    const total = await page.locator('.figures .bad').innerText()
    await sandbox.fault({ kind: 'lost', path: 'batchRepay' })
    const payAll = page.getByRole('button', { name: '全部还款' })
    await payAll.dblclick()
    await answer(page, '此次提交')
    // The repetition tells that the request was accepted, but doesn't bring the bill that the lost
    // answer contained. The page must not claim a payment; the next tap gets the bill, over the
    // total shown before.
    await answer(page, '没有收到要支付的账单')
    await payAll.click()
    await expect(counter(page)).toContainText(`¥${total}`)
    await counter(page).getByText('支付 ¥').click()
    await expect(page.locator('#payState')).toContainText('已支付')
    await open(overdue, { comId })
    await expect(page.locator('main')).toContainText('没有逾期的账单')
    await expect(payAll).toHaveCount(0)

    const flows: string[] = []
    for (const user of ['owner', 'makerOwner'] as const) {
      await signInAs(user)
      await open(list)
      // Of the five paid, the down payment isn't one of the twelve instalments, so the count is 4.
      await expect(row(page, `${id}`)).toContainText('4 / 12')
      await open('fac/order/listPayLogFlow')
      await expect(page.locator('h1')).toContainText('总金额')
      flows.push(await page.locator('h1').innerText())
      await open('fac/order/listOrderInfoReportForFac')
      const told = await reported(page, id)
      // An instalment without any payment may have no realAmount, which counts as 0 here.
      const paid = (await yearly(page)).facOrderPayPlanList.map((plan) => plan.realAmount || 0)
      expect(told.已回款).toBe(cents(paid.reduce((sum, each) => sum + each, 0).toFixed(2)))
      // Entries 0 to 4 are the paid ones, so the rest is what is still to come. plans was read
      // before any payment, but the planned amounts are what matters here.
      const open_ = plans.slice(5).reduce((sum, { planAmount }) => sum + planAmount, 0)
      expect(told.待回款).toBe(cents(open_.toFixed(2)))
      // The year comes from the clock of the page, which also drew the report, not from that of
      // the test runner.
      const thisYear = await page.evaluate(() => `${new Date().getFullYear()}`)
      // Dates are compared as text: 2031-01-05 is above 2031, while 2030-12-31 is below. Later
      // years are included, just as the month columns summed up next may reach beyond this year.
      const planned = plans.filter(({ planDate }) => planDate >= thisYear)
      const months = Object.entries(told).filter(([head]) => /^\d\d年/.test(head))
      expect(months.reduce((sum, [, amount]) => sum + amount, 0)).toBe(
        cents(planned.reduce((sum, { planAmount }) => sum + planAmount, 0).toFixed(2)),
      )
    }
    expect(flows[0]).toBe(flows[1])
    await signInAs('administrator')
    await open('fac/order/listOverduePayPlanForSys')
    await expect(page.locator('main')).not.toContainText('南通恒织')
  })
})

test('an order goes for all sides: unsigned ones are deleted, signed ones declared void', async ({
  page,
  context,
  open,
  signInAs,
}) => {
  await signInAs('owner')
  await open(list)
  const swiped = (client: Page, text: string) => client.locator('.swipe-row', { hasText: text })
  // Paid in part.
  const id = '2901'
  await expect(swiped(page, id).getByRole('button', { name: '不可删除' })).toHaveCount(1)
  const unsigned = swiped(page, '已创建')
  await expect(unsigned).toHaveCount(1)
  // Has to be loaded before the deletion, so that it still shows the order when the other page has
  // already deleted it.
  const second = await context.newPage()
  await second.goto(page.url())
  for (const client of [page, second]) {
    await swiped(client, '已创建').getByRole('button', { name: '删除' }).dispatchEvent('click')
    await answer(client, '确定要删除吗')
    // Somebody else was faster.
    await answer(client, client === page ? '删除成功' : '订单不存在')
    await expect(swiped(client, '已创建')).toHaveCount(0)
  }

  await signInAs('administrator')
  await open('fac/order/listOrderInfoForSys')
  await page.getByRole('button', { name: '已收' }).click()
  await swiped(page, '2905').getByRole('button', { name: '删除' }).dispatchEvent('click')
  // Cancelled on purpose: 2905 has to remain, as the maker's screens are checked for it at the
  // end.
  await answer(page, '确定要删除这个订单吗', '取消')
  await page.getByRole('button', { name: '发货' }).click()
  await swiped(page, id).getByRole('button', { name: '作废' }).dispatchEvent('click')
  await answer(page, '确定要作废这个订单吗')
  await answer(page, '作废成功')
  await expect(row(page, id)).toHaveCount(0)
  await page.getByRole('button', { name: '作废', exact: true }).first().click()
  await expect(row(page, id)).toBeVisible()

  await signInAs('makerOwner')
  for (const screen of [
    list,
    'fac/order/listOrderInfoForOut',
    'fac/order/listOrderInfoReportForFac',
  ]) {
    await open(screen)
    // Waiting for 2905 first shows that the list has loaded. Without that, the absence of the
    // voided order would also be true of a page that is still empty.
    await expect(page.locator('main')).toContainText('2905')
    await expect(page.locator('main')).not.toContainText(id)
  }
})
