// Where linen has been, how often it was washed, what lies idle and what is owed.
import { expect, test } from './fixtures'
import { answer, ask, lay, picker, readChips, rememberSled, withTray } from './steps'

test.describe('on a handheld', () => {
  test.use(withTray)

  test('linen that is read shows where it has been; what is cleared meanwhile never turns up', async ({
    page,
    client,
    signInAs,
    open,
    sandbox,
  }) => {
    await rememberSled(page)
    await signInAs('storekeeper')
    await open('report/report/chips/showChipsFlowList')
    await expect(client.getByText('查询标签')).toBeVisible()
    await lay(page, '杭州西溪云舍酒店 · 使用中', 12)
    // Twelve pieces are read but ten are shown, and the user is told about the limit.
    await readChips(page, client, 12)
    await answer(client, '只显示前10个标签')
    await expect(client.locator('.list-group')).toHaveCount(10)
    await expect(client.locator('.list-item').first()).toContainText('送货')

    await client.locator('#btnClearTags').click()
    await expect(client.getByText('请至少扫描')).toBeVisible()
    // Three seconds leave time to clear the list while the answer is still on its way.
    await sandbox.fault({ kind: 'slow', path: 'queryChipFlowList', delay: 3000 })
    await lay(page, '杭州西溪云舍酒店 · 使用中', 12)
    await readChips(page, client, 12)
    const late = page.waitForResponse(/queryChipFlowList/)
    await answer(client, '只显示前10个标签')
    // Clearing must also make the page ignore the answer that it is still waiting for.
    await client.locator('#btnClearTags').click()
    await late
    // Gives the page time to show the late answer if it wrongly would. Without the pause, the
    // check below could pass before anything had been drawn.
    await page.waitForTimeout(200)
    await expect(client.getByText('请至少扫描')).toBeVisible()
  })
})

test('uses of typed pieces are counted, and told one by one', async ({ page, signInAs, open }) => {
  await signInAs('storekeeper')
  await open('report/report/chips/showChipsRate')
  // A page of one entry gives the piece that also stands first in the list, so the test needs no
  // fixed code.
  const [first] = (await ask(page, '/report/ajax/getCountListChipsRate', { pageSize: 1 })).data
    .entities
  await expect(page.locator('.list-item').first()).toContainText(first.chip_code)
  await page.locator('.list-item').first().click()
  await expect(page.locator('.list-asked')).toHaveText(first.use_month)

  await open('report/report/chips/showChipsUsage')
  const query = page.getByRole('button', { name: '查询', exact: true }).last()
  await query.click()
  await answer(page, '请至少扫描或输入一个标签')
  // Two codes separated by a comma, of which only the first brings a row: reading the row's text
  // below would fail if there were two.
  await page.getByLabel('标签编号').fill(`${first.chip_code},E28000000000`)
  await query.click()
  const row = page.locator('.list-item')
  // Takes the digits before the unit, so 17次 gives 17.
  const count = Number(/(\d+)次/.exec(await row.innerText())![1])
  expect(count).toBeGreaterThanOrEqual(first.chips_count)
  // It stays about these pieces, and says so.
  await page.locator('#btnShowSearch').click()
  await page.getByRole('button', { name: '重置' }).click()
  await query.click()
  await expect(page.locator('.list-asked')).toContainText(first.chip_code)
  // The way back can load the page again.
  await page.reload()
  await row.getByRole('button', { name: '使用记录' }).click()
  await expect(page.getByText('标签启用时间')).toBeVisible()
  // Scrolling makes the list fetch further records, so that the rows can reach the number counted
  // before.
  await page.mouse.wheel(0, 5000)
  await expect(row).toHaveCount(count)
})

test('what is missing leads to the orders it went missing with, and sums are those of the customers', async ({
  page,
  signInAs,
  open,
}) => {
  // Leaves out the band rows, which are headings such as the name of an employee, and keeps those
  // with figures.
  const rows = page.locator('tbody tr:not(.band)')
  await signInAs('manager')
  await open('report/report/showStaffOwe')
  const query = page.locator('#btnSearch')
  await query.click()
  await answer(page, '请输入一项查询条件')
  await page.locator('#cusComName').click()
  await picker(page).getByText('湖州竹外山房度假酒店').click()
  await query.click()
  await expect(page.locator('.band')).toContainText('员工：')
  // A single pattern also demands that there is exactly one such row. The spaces allow for
  // whatever separates the cells.
  await expect(rows).toHaveText(/湖州竹外山房度假酒店\s*1.8米床单\s*0\s*3/)
  await rows.click()
  await expect(page.locator('.list-item')).toHaveCount(1)
  await expect(page.locator('.list-item')).toContainText('湖州竹外山房度假酒店')

  // The name of the customer in an address isn't known yet.
  const asked = page.waitForRequest(/loadMyOweData/)
  await open('report/report/showMyOwe', { cusComId: 108 })
  // The whole query is compared, so an empty or made-up name sent along with the number would
  // show.
  expect(new URL((await asked).url()).search).toBe('?cusComId=108')

  await open('report/report/showOweCountReport')
  const row = rows.filter({ hasText: '湖州竹外山房度假酒店' })
  // The sum in the customer's last column must turn up again in the foot of the table that the row
  // leads to.
  const owed = await row.locator('td').last().innerText()
  await row.click()
  await expect(page.locator('tfoot')).toContainText(owed)
})

test('counts by kind lead from idle linen to its customers, and storages hold what came in and stayed', async ({
  page,
  signInAs,
  open,
}) => {
  const rows = page.locator('tbody tr:not(.band)')
  await signInAs('storekeeper')
  await open('report/report/chips/showChipsInfo')
  await expect(rows.filter({ hasText: '浴巾' })).toBeVisible()
  await page.locator('#btnShowSearch').click()
  await page.locator('#btnSearch').click()
  // What is put to use today, as the panel offers.
  await expect(page.getByText('暂无数据')).toBeVisible()

  await open('report/report/chips/showChipsNotUsed')
  // Only the cell with a url attribute leads on to the customers, so the click has to hit that one
  // and not just the row.
  await rows.filter({ hasText: '送货' }).first().locator('td[url]').click()
  await expect(page.getByText('客户超时芯片')).toBeVisible()
  await expect(rows.filter({ hasText: '杭州西溪云舍酒店' })).toHaveCount(1)

  await open('report/report/chips/showTimeoutChip')
  await expect(page.locator('main')).toContainText('超过7天未回收')
  // Adds up the last column: 4, 0 and 7 give 11. Reading all texts at once doesn't wait for rows,
  // so the heading with the number of days is awaited before each call.
  const pieces = async () =>
    (await rows.locator('td:last-child').allInnerTexts()).reduce(
      (sum, text) => sum + Number(text),
      0,
    )
  const week = await pieces()
  await page.locator('#btnShowSearch').click()
  await page.getByLabel('滞留天数').selectOption('15天')
  await page.locator('#btnSearch').click()
  await expect(page.locator('main')).toContainText('超过15天未回收')
  // Whatever has been out for over 15 days has been out for over 7 as well, so the sum can't grow.
  // It must really shrink, which takes some pieces in between.
  expect(await pieces()).toBeLessThan(week)

  await open('report/storage/showStorageInOutReport')
  const towel = rows.filter({ hasText: '浴巾' }).locator('td')
  // The first cell holds the name and is skipped. The others are numbers in the order of the
  // columns.
  const [, came, back, left, stock] = (await towel.allInnerTexts()).map(Number)
  // Rules out an empty storage, where the sum below would hold with nothing but zeros.
  expect(stock).toBeGreaterThan(0)
  // What came in and what came back, less what left, is what remains: 100 and 20 less 30 would
  // leave 90.
  expect(came! + back! - left!).toBe(stock)
  // The stock in the report is also held against the count that the server gives for the storage
  // itself.
  const { data } = await ask(page, '/storage/productChipInfo/countStorageData', { storageId: 81 })
  const counted = data.find((each: { product_name: string }) => each.product_name === '浴巾')
  expect(stock).toBe(counted.notoutcnt)
})
