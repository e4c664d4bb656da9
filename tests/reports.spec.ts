// What reports say is what the work orders say.
import { readFile } from 'node:fs/promises'
import { inflateRawSync } from 'node:zlib'
import type { Page } from '@playwright/test'
import type { WorkOrderInfo } from '#business/workOrders'
import { expect, test } from './fixtures'
import { answer, ask, chooseDay, picker, workOrders } from './steps'

const pad = (value: number) => String(value).padStart(2, '0')
/**
 * Taken once when the file is loaded, in local time. All dates below derive from it, so they agree
 * with each other even if the tests run past midnight.
 */
const today = new Date()
const month = `${today.getFullYear()}-${pad(today.getMonth() + 1)}`

/**
 * Day 0 of a month is the last day of the month before; in January that is 31 December of the
 * previous year. Its day number is therefore also the length of that month, and always has two
 * digits.
 */
const before = new Date(today.getFullYear(), today.getMonth(), 0)
const monthBefore = `${before.getFullYear()}-${pad(before.getMonth() + 1)}`
const lastMonth = { startDate: `${monthBefore}-01`, endDate: `${monthBefore}-${before.getDate()}` }

/**
 * Each amount is rounded to whole cents before adding, as sums of fractions drift: 0.29 * 100
 * gives 28.999999999999996, which becomes 29. Figures compared with this have to be in cents too.
 */
const cents = (orders: WorkOrderInfo[]) =>
  orders.reduce((sum, { washingAmount }) => sum + Math.round(washingAmount * 100), 0)

/** What the tables close with, added up in cents. */
const closed = async (page: Page) =>
  (await page.locator('.closing').allInnerTexts()).reduce(
    (sum, text) => sum + Math.round(Number(/[\d.]+$/.exec(text)![0]) * 100),
    0,
  )

test("a customer's month comes to what its collections cost", async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('manager')
  // The refusal strikes one request, so the retry below gets the report without anything being
  // repaired.
  await sandbox.fault({ kind: 'refuse', path: 'loadCustomerReport', message: '报表正在生成' })
  await open('report/report/customerReport', { cusComId: 109 })
  await page.locator('main').getByText('报表正在生成').waitFor()
  await page.getByRole('button', { name: '重试' }).click()
  // This wait is needed before adding up: allInnerTexts() takes what is there at that moment, and
  // on a page still loading the sum would be 0.
  await expect(page.getByRole('heading', { name: '客房部' })).toBeVisible()
  const asked = { startDate: `${month}-01`, endDate: `${month}-31`, cusComId: 109, orderType: 0 }
  const collected = await workOrders(page, { ...asked, showAll: 1 })
  expect(await closed(page)).toBe(cents(collected))
})

/** What stands in the last row below a column, the columns counted from the end. */
const total = async (page: Page, fromEnd: number) =>
  Number(await page.locator('.report tfoot td').nth(-fromEnd).innerText())

test('a day counts the same by customers, by linen and by departments, and leads to its work orders', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('manager')
  await open('report/report/showProductWashingCountReport')
  const day = `${month}-${pad(today.getDate())}`
  const orders = await workOrders(page, { startDate: day, endDate: day, showAll: 1 })
  // Adds up the pieces in all lines of the orders of one type. Without a list it covers the whole
  // day; further down it gets the orders of a single customer.
  const pieces = (orderType: 0 | 1, list = orders) =>
    list
      .filter((order) => order.orderType === orderType)
      .flatMap(({ workOrderDetailList }) => workOrderDetailList)
      .reduce((sum, { getCount }) => sum + getCount, 0)

  await expect(page.locator('.report tfoot')).toContainText(String(pieces(0) - pieces(1)))

  await open('report/report/showWorkOrderInOut')
  await expect(page.locator('.report tfoot')).toBeVisible()
  // Collected pieces stand in the last column but one, returned ones in the last. The report
  // before showed the difference of the same two numbers.
  expect([await total(page, 2), await total(page, 1)]).toEqual([pieces(0), pieces(1)])

  // What a refused query would have shown doesn't mix with what stands there.
  const shown = await page.locator('main').innerText()
  // The search narrows to one customer and is refused. The page must then still show the figures
  // for everybody, letter for letter as noted above.
  await sandbox.fault({ kind: 'refuse', path: 'countWorkOrderInOut', message: '报表繁忙' })
  await page.locator('#btnShowSearch').click()
  await page.locator('#cusComName').click()
  await picker(page).getByText('钱江望潮').first().click()
  await page.locator('#btnSearch').click()
  await answer(page, '报表繁忙')
  expect(await page.locator('main').innerText()).toBe(shown)

  // The customer chosen before doesn't go on standing for everybody's day.
  await page.getByRole('button', { name: '查看某一天' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '今天' }).click()
  await page.locator('#btnShowSearch').click()
  await expect(page.locator('#cusComName')).toHaveValue('')
  await page.locator('#btnSearch').click()

  // The day needs at least one collection, otherwise there is nothing to take the customer from
  // and the test breaks off here.
  const { cusComName, cusComId } = orders.find(({ orderType }) => orderType === 0)!
  const own = orders.filter((order) => order.cusComId === cusComId)
  const row = page.getByRole('row').filter({ hasText: cusComName })
  // The exact match keeps a 12 from being found in 112. The click on the figure has to lead to the
  // orders of this same customer.
  await row.getByText(String(pieces(0, own)), { exact: true }).click()
  await page.waitForURL(/listWorkOrderInfo/)
  await expect(page.locator('.list-item').first()).toContainText(cusComName)
})

test('salaries come from the approved work orders, and are read by those who earn them once sent', async ({
  page,
  open,
  signInAs,
}) => {
  const figure = async (id: string) => Number(await page.locator(`#${id}`).innerText())
  await signInAs('accountant')
  await open('report/reportSalaryInfo/listRptSalaryInfo')
  // Two quick clicks have to end in one message and then in the report.
  await page.locator('#btnMake').dblclick()
  await answer(page, '报表已生成')
  await page.waitForURL(/showRptSalaryInfo/)

  // Of last month all orders have been decided on.
  const made = await ask(page, '/report/rptSalaryInfo/makeReportData', lastMonth)
  await open('report/reportSalaryInfo/showRptSalaryInfo', { reportId: made.reportId })
  const orders = await workOrders(page, { ...lastMonth, showAll: 1 })
  // Picks the orders that count as income: those of the type that the customer is billed by,
  // without a washingType and with a checkState other than 2. The two fields read through the cast
  // are taken as plain numbers.
  const billed = orders.filter(({ orderType, washingType, ...order }) => {
    const { billWorkOrderType, checkState } = order as unknown as Record<string, number>
    return orderType === billWorkOrderType && !washingType && checkState !== 2
  })
  const days: Record<string, number>[] = (
    await ask(page, '/workOrderReport/countCompanyDayAmount', { month: monthBefore })
  ).data
  // Adds the named columns over all days, in cents. A name that the rows don't have turns the sum
  // into NaN, so a misspelt column fails the comparison instead of counting as 0.
  const sum = (...names: string[]) =>
    days.reduce((all, day) => all + names.reduce((a, b) => a + Math.round(day[b]! * 100), 0), 0)
  expect(sum('share_amount', 'old_amount')).toBe(cents(billed))
  // The page shows whole currency units, hence the division. Whole cents divided by 100 give the
  // very number that reading the two decimals gives, so an exact comparison holds.
  expect(await figure('income')).toBe(sum('amt') / 100)
  const payroll = await ask(page, '/report/ajax/loadStaffSalaryForCompany', { month: monthBefore })
  expect(await figure('totalSalary')).toBe(payroll.totalSalary)

  const row = page.getByRole('row').filter({ hasText: '赵强' })
  // Kept as text before it is sent. The driver, who signs in below, has to find the same figure in
  // the list, on the detail page and in the server's answer.
  const salary = await row.locator('.amount').innerText()
  await row.getByRole('button', { name: '发送' }).click()
  await answer(page, '发送成功')
  await expect(row.getByRole('button', { name: '发送' })).toHaveCount(0)

  await signInAs('driver')
  await open('report/reportSalaryInfo/listStaffSalary')
  await expect(page.locator('.list-item')).toHaveCount(2)
  await expect(page.locator('.list-item .amount').first()).toHaveText(salary)
  // The list holds two salaries, so the query is limited to last month to get the one that was
  // just sent.
  const earned = await ask(page, '/report/ajax/loadStaffSalary', lastMonth)
  expect(earned.data).toBe(Number(salary))
  await page.locator('.list-item').first().click()
  await expect(page.locator('#total')).toContainText(salary)
  await expect(page.getByRole('button', { name: '取消发送' })).toBeHidden()
})

test('whoever got no answer when making a salary report finds it among the earlier ones', async ({
  page,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  expectError('ERR_EMPTY_RESPONSE')
  await signInAs('accountant')
  await open('report/reportSalaryInfo/listRptSalaryInfo')
  const reports = page.locator('#historyBox .list-item')
  // One report before and two after: the attempt whose answer was lost did make a report, and the
  // second attempt must not add another.
  await expect(reports).toHaveCount(1)
  await sandbox.breakdown({ kind: 'lost', path: 'makeReportData' })
  await page.locator('#btnMake').click()
  await answer(page, '请再试一次')
  await sandbox.mend()
  await page.locator('#btnMake').click()
  await answer(page, '此次提交已经保存成功')
  await answer(page)
  await expect(reports.first()).toBeVisible()
  await expect(reports).toHaveCount(2)
})

test('own earnings stand below the dates that they were asked for', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('driver')
  await open('report/report/staffSalary')
  await page.locator('#btnQuery').click()
  await page.locator('#total').waitFor()
  // Setting the value by script fires no input or change event. The page therefore can't learn of
  // the new date before the next query reads the field.
  await page.locator('#startDate').evaluate((field: HTMLInputElement) => {
    field.value = '2999-01-01'
  })
  const result = page.locator('section').filter({ has: page.locator('#total') })
  await sandbox.fault({ kind: 'refuse', path: 'loadStaffSalary', message: '报表繁忙' })
  await page.locator('#btnQuery').click()
  await answer(page, '报表繁忙')
  // The refused query leaves the old total standing, so the dates above it must be the old ones as
  // well, although the field already holds another. Only the query that succeeds changes both.
  await expect(result).toContainText('不限日期')
  await page.locator('#btnQuery').click()
  await expect(result).toContainText('2999-01-01')
  await expect(page.locator('#total')).toHaveText('0.00')
})

test('the exchange rate is drawn for a month, and told for a period that can be changed, not cleared or turned round', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('manager')
  await open('report/charts/showWashingProductExchangeRate')
  await expect(page.locator('#chart canvas')).toBeVisible()
  await expect(page.locator('#chart .spinner')).toHaveCount(0)

  await open('report/charts/showCustomerExchangeRate')
  await page.locator('#btnShowSearch').click()
  await page.locator('#startDate').click()
  const calendar = page.getByRole('dialog').last()
  // Wait for a button that must be there before checking for one that mustn't: in a calendar not
  // yet drawn, the missing one would prove nothing.
  await expect(calendar.getByRole('button', { name: '今天' })).toBeVisible()
  await expect(calendar.getByRole('button', { name: '清除' })).toHaveCount(0)
  await page.keyboard.press('Escape')
  // This is 1 January of next year, which lies after today on whatever day the test runs, so the
  // period is turned round.
  await chooseDay(page, '#startDate', new Date(today.getFullYear() + 1, 0))
  await page.locator('#btnSearch').click()
  await answer(page, '开始日期不能大于结束日期！')
})

test.describe('on the handheld', () => {
  test.use({ shell: 'handheld' })

  test('a salary that is taken back leaves the list that leads to it in vain', async ({
    page,
    client,
    open,
    signInAs,
    sandbox,
  }) => {
    // The accountant acts through a session of its own, so the driver stays signed in on the
    // handheld while the salary is taken back.
    const accountant = await sandbox.elsewhere('accountant')
    const call = '/report/rptSalaryInfo/ajax/'
    const { reportId } = (await accountant(`${call}loadRptSalaryInfoList`)).entities[0]
    await signInAs('driver')
    await open('report/reportSalaryInfo/listStaffSalary')
    await expect(client.locator('.list-item')).toHaveCount(1)
    // The list on the handheld was loaded before this and still shows the entry. Opening it leads
    // to a message, and going back has to bring a list without it.
    await accountant(`${call}updateState`, { reportId, state: 3 })
    await client.locator('.list-item').click()
    await expect(client.getByText('工资报表不存在')).toBeVisible()
    await page.locator('.key-back').click()
    await expect(client.locator('.list-item')).toHaveCount(0)
  })
})

/** The texts of the spreadsheet that a screen makes. */
async function exported(page: Page): Promise<string> {
  // The wait is set up before the click, as the download could otherwise begin unnoticed.
  const download = page.waitForEvent('download')
  await page.locator('#btnExport').click()
  const file = await readFile(await (await download).path())
  const texts = 'xl/sharedStrings.xml'
  // A spreadsheet is a zip archive, in which the packed data of an entry follows its name. This
  // holds as long as no extra field stands between the two. The first place where the name occurs
  // is the entry itself, as the archive's directory comes last.
  return inflateRawSync(file.subarray(file.indexOf(texts) + texts.length)).toString()
}

test('a spreadsheet holds the month in sight, also after one that failed', async ({
  page,
  signInAs,
  open,
  expectError,
}) => {
  expectError('no room')
  await signInAs('administrator')
  await open('report/fin/showWashingMonthlyOrder')
  const title = page.locator('main .title')
  await expect(title).toContainText(monthBefore)
  // Makes the next export fail, and that one alone: the replacement puts the real function back
  // before it throws.
  await page.evaluate(() => {
    const make = URL.createObjectURL
    URL.createObjectURL = () => {
      URL.createObjectURL = make
      throw Error('no room')
    }
  })
  // The error is thrown inside the page, so it is awaited as an event, and the wait has to exist
  // before the click that causes it.
  const failed = page.context().waitForEvent('weberror')
  await page.locator('#btnExport').click()
  await failed

  await page.locator('#btnShowSearch').click()
  await page.locator('#month').click()
  await page.getByRole('button', { name: '本月' }).click()
  await page.locator('#btnSearch').click()
  // The title has to show the new month before exporting, otherwise the spreadsheet could still be
  // made from the month before.
  await expect(title).toContainText(month)
  expect(await exported(page)).toContain(`${month} 账单明细`)
})
