// What reports say is what the work orders say.
import type { Page } from '@playwright/test'
import type { WorkOrderInfo } from '#business/workOrders'
import { expect, test } from './fixtures'
import { workOrders } from './steps'

const pad = (value: number) => String(value).padStart(2, '0')
const today = new Date()
const month = `${today.getFullYear()}-${pad(today.getMonth() + 1)}`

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
  await sandbox.fault({ kind: 'refuse', path: 'loadCustomerReport', message: '报表正在生成' })
  await open('report/report/customerReport', { cusComId: 109 })
  await page.locator('main').getByText('报表正在生成').waitFor()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByRole('heading', { name: '客房部' })).toBeVisible()
  const asked = { startDate: `${month}-01`, endDate: `${month}-31`, cusComId: 109, orderType: 0 }
  const collected = await workOrders(page, { ...asked, showAll: 1 })
  expect(await closed(page)).toBe(cents(collected))
})
