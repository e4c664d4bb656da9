// What a list or a report is asked for: it holds until the user asks for something else, and nothing else counts.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, picker } from './steps'

const told = (page: Page) => page.locator('.list-asked').filter({ visible: true })

/** What the next request to a call says. */
async function sent(page: Page, call: string): Promise<Record<string, string>> {
  const request = await page.waitForRequest((each) => each.url().includes(call))
  return Object.fromEntries(new URL(request.url()).searchParams)
}

/** Opens the query panel, changes it, and searches. */
async function search(page: Page, change: () => Promise<unknown>) {
  await page.locator('#btnShowSearch').click()
  await change()
  await page.locator('#btnSearch').click()
  await expect(page.locator('#btnSearch')).toHaveCount(0)
}

/** Has a look at the first record, and comes back to a page that is loaded again. */
async function lookAndComeBack(page: Page, call: string) {
  await page.locator('.list-item').filter({ visible: true }).first().click()
  await expect(page.locator('.list-asked')).toHaveCount(0)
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
  expect(await lookAndComeBack(page, call)).toMatchObject({ orderType: '1' })
  await expect(told(page)).toHaveText('送货单')
})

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
    await expect(select.locator('option')).not.toHaveCount(1)
    await select.selectOption({ index: 1 })
    const value = await select.inputValue()
    await page.locator('#btnSearch').click()
    await expect(told(page)).not.toBeEmpty()
    const words = await told(page).innerText()
    await sandbox.breakdown({ kind: 'slow', path: 'loadMultiDictItems', delay: 3000 })
    expect(await lookAndComeBack(page, call)).toMatchObject({ [field]: value })

    const again = sent(page, call)
    await search(page, () => expect(select.locator('option')).toHaveCount(1))
    expect(await again).toMatchObject({ [field]: value })
    await sandbox.mend()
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
  const name = (await told(page).innerText()).split('，')[0]!
  let next = sent(page, call)
  await search(page, async () => {
    await expect(page.locator('#cusComName')).toHaveValue(name)
    await page.locator('.field-clear').first().click()
    await page.locator('#orderType').selectOption('')
  })
  const asked = await next
  expect(asked.cusComId).toBe('')
  expect(asked.orderType ?? '').toBe('')
  await expect(told(page)).toHaveCount(0)

  await page.locator('#btnShowSearch').click()
  await page.getByRole('button', { name: '重置' }).click()
  await expect(page.locator('#cusComName')).toHaveValue(name)
  await page.getByRole('button', { name: '关闭' }).click()
  await page.waitForTimeout(400)
  next = lookAndComeBack(page, call)
  expect((await next).cusComId).toBe('')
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
  await page.waitForTimeout(400)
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
}) => {
  await signInAs('manager')
  await open('company/companyInfo/listCustomer')
  const rows = page.locator('.list-item')
  const lookAtLast = async () => {
    await rows.last().click()
    await expect(page.locator('#tabs')).toHaveCount(0)
    await page.locator('.title-back').click()
  }
  await rows.last().scrollIntoViewIfNeeded()
  const place = await page.evaluate(() => scrollY)
  expect(place).toBeGreaterThan(200)
  await lookAtLast()
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(place)

  const tab = page.locator('#tabs .tab').nth(1)
  await tab.click()
  await expect(tab).toHaveClass(/active/)
  await expect(rows).not.toHaveCount(0)
  await page.getByRole('searchbox').fill('酒店')
  const names = await rows.locator('h2').allInnerTexts()
  await lookAtLast()
  await expect(tab).toHaveClass(/active/)
  await expect(rows.locator('h2')).toHaveText(names)
})
