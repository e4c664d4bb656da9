// What a list or a report is asked for: it holds until the user asks for something else, and nothing else counts.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, chooseMonth, picker } from './steps'

/**
 * Lines that are hidden don't count here, so a count of 0 means that none is in sight, not that
 * none is in the document.
 */
const told = (page: Page) => page.locator('.list-asked').filter({ visible: true })

/** What the next request to a call says. */
async function sent(page: Page, call: string): Promise<Record<string, string>> {
  // Only requests that go out after this call are seen. Callers therefore start it before the tap
  // that causes the request, and await it afterwards. The values come from the query string, so a
  // number that was sent as 1 is read as '1'.
  const request = await page.waitForRequest((each) => each.url().includes(call))
  return Object.fromEntries(new URL(request.url()).searchParams)
}

/** Opens the query panel, changes it, and searches. */
async function search(page: Page, change: () => Promise<unknown>) {
  await page.locator('#btnShowSearch').click()
  // The change is passed as a function because the fields can be filled in only while the panel is
  // open. Afterwards the search button has to be gone, so that what a caller taps next isn't
  // covered by the panel.
  await change()
  await page.locator('#btnSearch').click()
  await expect(page.locator('#btnSearch')).toHaveCount(0)
}

/** What a file of the server is asked for. */
async function exported(page: Page): Promise<Record<string, string>> {
  // The wait begins before the tap, or a quick download would be missed. It is the address of the
  // file that is read, not its content.
  const file = page.waitForEvent('download')
  await page.locator('#btnExport').click()
  return Object.fromEntries(new URL((await file).url()).searchParams)
}

/** Has a look at the first record, and comes back to a page that is loaded again. */
async function lookAndComeBack(page: Page, call: string) {
  await page.locator('.list-item').filter({ visible: true }).first().click()
  await expect(page.locator('.list-asked')).toHaveCount(0)
  // The list has been left by now, so the request that is caught is the one of the page that is
  // loaded again, not a late one of the first visit. The wait has to stand before the tap on the
  // way back.
  const again = sent(page, call)
  await page.locator('.title-back').click()
  return again
}

test('a decision leaves the list of those that are looked through as it is', async ({
  page,
  signInAs,
  open,
}) => {
  const call = 'loadCheckWorkOrderInfoList'
  await signInAs('manager')
  await open('washing/workOrderInfo/listCheckWorkOrderInfo')
  await search(page, () => page.locator('#orderType').selectOption('送货单'))
  // The first one lacks a price, about which it would be asked, too.
  await page.locator('.btn-reject').nth(1).click()
  await answer(page, '', '不同意')
  // The option was chosen by its words, 送货单, and the request carries its value, 1. Both have to
  // survive the decision and the way back.
  expect(await lookAndComeBack(page, call)).toMatchObject({ orderType: '1' })
  await expect(told(page)).toHaveText('送货单')
})

/**
 * `field` serves twice, as the id of the select and as the name of the parameter in the request.
 * `call` needs to be just a part of the address, as ComBookCustomerList shows.
 */
const late = [
  {
    user: 'office',
    screen: 'company/comComplaintInfo/listComComplaintInfo',
    call: 'loadComComplaintInfoList',
    field: 'complaintState',
  },
  {
    user: 'manager',
    screen: 'company/comBookCustomer/listWashingComBookCustomer',
    call: 'ComBookCustomerList',
    field: 'refState',
  },
  {
    user: 'administrator',
    screen: 'pm/pmQuestionInfo/listPmQuestionInfo',
    call: 'loadPmQuestionInfoList',
    field: 'questionState',
  },
] as const
for (const { user, screen, call, field } of late) {
  test(`${field} is still asked for on the way back, though its choices come late`, async ({
    page,
    signInAs,
    open,
    sandbox,
  }) => {
    await signInAs(user)
    await open(screen)
    await page.locator('#btnShowSearch').click()
    const select = page.locator(`#${field}`)
    // One option is there from the start, and the others come from the server. Before they have
    // come there is nothing at index 1 to select.
    await expect(select.locator('option')).not.toHaveCount(1)
    await select.selectOption({ index: 1 })
    const value = await select.inputValue()
    await page.locator('#btnSearch').click()
    await expect(told(page)).not.toBeEmpty()
    const words = await told(page).innerText()
    // The delay begins only after the choice was made. From here on the list sends its request
    // while the select has no option yet for the value, so the value can't be taken from the
    // select alone.
    await sandbox.breakdown({ kind: 'slow', path: 'loadMultiDictItems', delay: 3000 })
    expect(await lookAndComeBack(page, call)).toMatchObject({ [field]: value })

    const again = sent(page, call)
    // Here the change is no change but a condition: the search has to go out while the single
    // first option is still alone. With the choices there, it wouldn't show that a search keeps a
    // value that the select can't display.
    await search(page, () => expect(select.locator('option')).toHaveCount(1))
    expect(await again).toMatchObject({ [field]: value })
    await sandbox.mend()
    // Once the choices come in time again, the kept value has to be selected in the panel, and the
    // line above the list has to read as it did at first.
    await page.locator('#btnShowSearch').click()
    await expect(select).toHaveValue(value)
    await expect(told(page)).toHaveText(words)
  })
}

test('what the address narrows a list to can be lifted, and what was never searched for doesn’t count', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  const call = 'loadWorkOrderInfoList'
  await open('washing/workOrderInfo/listWorkOrderInfo', { cusComId: 110, orderType: 0 })
  // The words are parted by a Chinese comma, and the customer's name comes first. It is what the
  // panel has to show for cusComId 110.
  const name = (await told(page).innerText()).split('，')[0]!
  let next = sent(page, call)
  await search(page, async () => {
    await expect(page.locator('#cusComName')).toHaveValue(name)
    await page.locator('.field-clear').first().click()
    await page.locator('#orderType').selectOption('')
  })
  const asked = await next
  // The customer has to be sent as empty: a missing parameter would fail here. For orderType both
  // are accepted, left out or empty.
  expect(asked.cusComId).toBe('')
  expect(asked.orderType ?? '').toBe('')
  await expect(told(page)).toHaveCount(0)

  await page.locator('#btnShowSearch').click()
  // Resetting brings back the customer from the address, but only into the panel. It is closed
  // without a search, so the list that is loaded again still has to ask with an empty cusComId.
  await page.getByRole('button', { name: '重置' }).click()
  await expect(page.locator('#cusComName')).toHaveValue(name)
  await page.getByRole('button', { name: '关闭' }).click()
  await page.waitForTimeout(400)
  next = lookAndComeBack(page, call)
  expect((await next).cusComId).toBe('')
})

test('sums and counts of one question never stand beside another', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('manager')
  for (const [screen, sum, field, value] of [
    ['fin/finDistributionShareInfo/listSharedInfo', '.figures', 'payBank', 'WEIXIN'],
    ['washing/workOrderInfo/listCheckWorkOrderInfo', '.badge', 'orderType', '1'],
  ] as const) {
    await open(screen)
    const told = page.locator('main').locator(sum).filter({ visible: true })
    // The figures have to be there first. Otherwise their absence at the end would say nothing
    // about whether they were taken away.
    await expect(told).not.toHaveCount(0)
    await sandbox.breakdown({ kind: 'offline', path: 'InfoList' })
    await search(page, () => page.locator(`#${field}`).selectOption(value))
    // The message shows that the new question has failed. Only then does it count that the figures
    // of the old question are gone, since before that they might just be waiting for their turn.
    await expect(page.locator('main')).toContainText('网络错误')
    await expect(told).toHaveCount(0)
    await sandbox.mend()
  }
})

test('a report keeps its place, and its file can be had though the report can’t', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('accountant')
  // The window is low so that the report is higher than its box and can be scrolled by 90 pixels.
  await page.setViewportSize({ width: 390, height: 480 })
  await open('report/fin/showCustomerMonthlyOrder')
  const table = page.locator('.report')
  const place = () => table.evaluate(({ scrollTop }) => scrollTop)
  await table.evaluate((element) => element.scrollTo(0, 90))
  // A real click would first scroll the cell into view and so change the place that is to be kept.
  // The dispatched one leaves the 90 as it is.
  await table.locator('[url]').first().dispatchEvent('click')
  await expect(table).toHaveCount(0)
  await page.locator('.title-back').click()
  await expect.poll(place).toBe(90)

  await sandbox.breakdown({ kind: 'offline', path: 'loadCustomerMonthlyOrder' })
  await search(page, () => page.locator('#payState').selectOption('1'))
  // The report for payState 1 has failed, so nothing on the screen belongs to it. The file still
  // has to be asked for with the new choice and not with the last one that worked.
  await answer(page, '网络错误')
  expect(await exported(page)).toMatchObject({ payState: '1' })
})

test('a file holds what stands in the query panel, which keeps it while it is closed', async ({
  page,
  signInAs,
  open,
}) => {
  // Months count from 0, so 11 is December. In 2030 this gives 2029-12-01 to 2029-12-31, a month
  // that can't be the current one, whenever the test runs.
  const month = new Date(new Date().getFullYear() - 1, 11)
  const december = {
    startDate: `${month.getFullYear()}-12-01`,
    endDate: `${month.getFullYear()}-12-31`,
  }
  const close = () => page.getByRole('button', { name: '关闭' }).click()
  await signInAs('manager')
  // The panel opens by itself, and nothing is shown before a customer is chosen.
  await open('report/report/showInOutRatio')
  await chooseMonth(page, ['#startDate', '#endDate'], month)
  await close()
  // Nothing has been searched for, and the file takes the dates from the closed panel all the
  // same. Without a chosen customer, cusComId is sent as empty.
  expect(await exported(page)).toMatchObject({ ...december, cusComId: '' })
  await page.locator('#btnShowSearch').click()
  await expect(page.locator('#startDate')).toHaveValue(december.startDate)

  await open('fin/transactionLog/listTranactionLog')
  await page.locator('#btnShowSearch').click()
  await page.locator('#payType').selectOption('手工入账')
  await close()
  // Closing the panel is no search, so the list doesn't claim to be narrowed to 手工入账, while the
  // file below is.
  await expect(told(page)).toHaveCount(0)
  expect(await exported(page)).toMatchObject({ payType: 'MANUAL' })

  // The month that an address names comes before the one that is usually asked for.
  await open('report/fin/showCustomerMonthlyOrder', { month: december.startDate.slice(0, 7) })
  expect(await exported(page)).toMatchObject({ month: december.startDate.slice(0, 7) })
})

test('who decides on an order far down a list stays there', async ({ page, signInAs, open }) => {
  await signInAs('manager')
  await open('washing/workOrderInfo/listCheckWorkOrderInfo')
  const rows = page.locator('#ulUnCheckListBox .list-item')
  // More rows come as the end of the list is reached, so scrolling and counting are repeated until
  // there are at least 23.
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded()
    expect(await rows.count()).toBeGreaterThan(22)
  }).toPass()
  // Row 20 is going to be decided on, counted from 0, and row 21 then moves up into its place. Its
  // text is read with innerText, so the comparison below has to use innerText, too.
  const next = await rows.nth(21).innerText()
  await page.locator('.btn-reject').nth(20).click()
  await answer(page, '确定不同意该工单吗？', '不同意')
  await expect(rows.nth(20)).toHaveText(next, { useInnerText: true })
  await expect(rows.nth(20)).toBeInViewport()
})

test('two reports that link to each other are each there as they were left', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  // This page is opened first to give the way back a place to lead to, beyond both reports.
  await open('member/ucenter')
  await open('report/charts/showWashingProductExchangeRate')
  const heading = page.locator('main h2')
  await search(page, async () => {
    await page.locator('#cusComName').click()
    await picker(page).locator('.list-item').first().click()
  })
  // innerText takes what stands there at once. Without this wait the heading could be read before
  // the report of the chosen customer has come.
  await expect(heading).not.toContainText('净澜')
  const asked = await heading.innerText()
  await page.getByRole('button', { name: '按客户查看' }).click()
  await page.getByRole('button', { name: '查看趋势图' }).click()
  await expect(heading).toHaveText(asked)
  // One tap is enough although the two reports have led to each other: going from one to the other
  // and back must not pile up steps.
  await page.locator('.title-back').click()
  await expect(page).toHaveURL(/ucenter/)
})

test('a record that is changed leads back to the list as it was left', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('administrator')
  await open('company/comBookCustomer/listComBookCustomerForSys')
  await search(page, () => page.locator('#tel').fill('1'))
  const words = await told(page).innerText()
  await page.getByRole('button', { name: '修改' }).first().dispatchEvent('click')
  await page.getByLabel('客户地址').fill('凤栖路22号')
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功')
  await page.waitForURL(/listComBookCustomerForSys/)
  // The question is the old one, but the record is not: the new address has to be in the list, so
  // rows that were kept from before the change wouldn't do.
  await expect(told(page)).toHaveText(words)
  await expect(page.locator('main')).toContainText('凤栖路22号')
})

test('the tab that was left comes before the one that the address names', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  await open('company/contractInfo/listContractInfo', { contractState: 1 })
  const current = page.locator('.tab.active')
  await expect(current).toContainText('待签署')
  await page.getByText('已完成', { exact: true }).click()
  // The list was opened with contractState 1, which selects 待签署. The tab that was tapped since has
  // to win over it when the page is loaded again.
  await lookAndComeBack(page, 'loadContractInfoList')
  await expect(current).toContainText('已完成')
})

test('a report keeps its department in sight, and its period', async ({ page, signInAs, open }) => {
  await signInAs('manager')
  const call = 'loadProductWashingCountReport'
  await open('report/report/showProductWashingCountReport')
  await search(page, async () => {
    await page.locator('#cusComName').click()
    await picker(page).getByText('钱江望潮').first().click()
    await page.locator('#cusDeptName').click()
    await page.getByRole('dialog').getByText('客房部').click()
  })
  const words = await told(page).innerText()
  // The wait is set up before the reload, because the report is asked for while the page loads.
  const again = sent(page, call)
  await page.reload()
  expect((await again).cusDeptId).not.toBe('')
  await expect(told(page)).toHaveText(words)
  await page.locator('#btnShowSearch').click()
  await expect(page.locator('#cusDeptName')).toHaveValue(/客房部/)
})

test('the way back leads to the same place among the customers, of the same group and search', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('manager')
  await open('company/companyInfo/listCustomer')
  const rows = page.locator('.list-item')
  // This needs a list with at least one row. The tabs being gone shows that the list was really
  // left before the way back is tapped.
  const lookAtLast = async () => {
    await rows.last().click()
    await expect(page.locator('#tabs')).toHaveCount(0)
    await page.locator('.title-back').click()
  }
  await rows.last().scrollIntoViewIfNeeded()
  const place = await page.evaluate(() => scrollY)
  // A place near the top couldn't be told from a list that simply starts anew, so the scrolled way
  // has to be long enough.
  expect(place).toBeGreaterThan(200)
  await lookAtLast()
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(place)

  const tab = page.locator('#tabs .tab').filter({ hasText: '民宿公寓' })
  await tab.click()
  await expect(tab).toHaveClass(/active/)
  await expect(rows).not.toHaveCount(0)
  await page.getByRole('searchbox').fill('民宿')
  const names = await rows.locator('h2').allInnerTexts()
  // Another group goes meanwhile, and its place with it.
  const call = await sandbox.elsewhere('manager')
  const groups = '/company/comCustomerGroup/ajax/'
  const { entities } = await call(`${groups}loadComCustomerGroupList`)
  // The first group in the server's order is changed, and the chosen one stood second. It moves up
  // by one, so it can be found again by its id but not by its position.
  await call(`${groups}updateState`, { 'id[]': entities[0].id, state: 3 })
  await lookAtLast()
  await expect(tab).toHaveClass(/active/)
  await expect(rows.locator('h2')).toHaveText(names)
  // Whether this one is gone, too, nobody knows.
  await sandbox.breakdown({ kind: 'refuse', path: 'loadComCustomerGroupList' })
  const asked = sent(page, 'ajax/listCustomer')
  await lookAtLast()
  // The groups can't be loaded now, and the customers are still asked for with the remembered
  // group. The id is turned into a string because the query holds nothing else.
  expect((await asked).groupId).toBe(String(entities[1].id))
  await expect(page.locator('.toast')).toBeVisible()
  await expect(rows.locator('h2')).toHaveText(names)
})
