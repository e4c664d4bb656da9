// A month's washing is billed: what the laundry makes, corrects and sends is what the hotel reads, signs and pays.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, ask, drawOn } from './steps'

const today = new Date()
const lastMonth = new Date(today.getFullYear(), today.getMonth() - 1)
const month = `${lastMonth.getFullYear()}-${String(lastMonth.getMonth() + 1).padStart(2, '0')}`
const lastDay = new Date(today.getFullYear(), today.getMonth(), 0).getDate()

async function chooseDay(page: Page, field: string, day: number) {
  await page.locator(field).click()
  const calendar = page.getByRole('dialog')
  await calendar.locator('select').selectOption(String(lastMonth.getFullYear()))
  await calendar.locator('.months button').nth(lastMonth.getMonth()).click()
  await calendar
    .locator('.days button')
    .nth(day - 1)
    .click()
}

const making = 'report/report/showMakeAllCustomerReport'

/** Makes all statements, and opens their list. */
async function makeLastMonth(page: Page) {
  await chooseDay(page, '#makeStart', 1)
  await chooseDay(page, '#makeEnd', lastDay)
  await page.locator('#btnExportReport').dblclick()
  // Some customers have got theirs already.
  await answer(page, '已有账单')
  await answer(page, '账单已生成')
  await page.locator('#historyBox .list-item').first().click()
}

/** Of the large hotel, whose two departments are billed together. */
const hotel = (page: Page) => page.locator('.list-item').filter({ hasText: '钱江望潮' })

const figure = async (page: Page, id: string) => {
  await expect(page.locator(`#${id}`)).toBeVisible()
  return Number(await page.locator(`#${id} output`).innerText())
}

/** What a table closes with. */
const closings = (page: Page) => page.locator('.closing').allInnerTexts()

test.use({ shell: 'wechat' })

test('last month is made, corrected, sent, signed and paid, and both sides read the same', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('accountant')
  await open(making)
  await makeLastMonth(page)

  const fees = await ask(page, 'workOrderInfo/ajax/loadWorkOrderInfoList', {
    ...{ startDate: `${month}-01`, endDate: `${month}-${lastDay}`, cusComId: 109, orderType: 0 },
    ...{ showAll: 1, pageSize: -1 },
  })
  const worth = fees.data.entities.reduce(
    (sum: number, order: { washingAmount: number }) => sum + Math.round(order.washingAmount * 100),
    0,
  )
  await expect(hotel(page)).toHaveCount(3)
  await expect(hotel(page).first().locator('.amount')).toHaveText((worth / 100).toFixed(2))

  // A refused correction keeps what was typed.
  await hotel(page).first().getByRole('button', { name: '修改金额' }).click()
  const form = page.getByRole('dialog')
  await form.getByLabel('应付金额').fill('')
  await form.getByRole('button', { name: '保存' }).click()
  await answer(page, '请输入正确的应付金额')
  await form.getByLabel('应付金额').fill('5000')
  await form.getByLabel('账单备注').fill('床单破损，已协商')
  await sandbox.fault({ kind: 'refuse', path: 'updateRealAmount', message: '请稍后' })
  await form.getByRole('button', { name: '保存' }).click()
  await answer(page, '请稍后')
  await form.getByRole('button', { name: '保存' }).click()
  await answer(page, '修改成功')
  await expect(hotel(page).first().locator('.amount')).toHaveText('5000.00')

  await hotel(page).first().getByRole('button', { name: '发送' }).click()
  await answer(page, '发送给客户')
  await answer(page, '2张部门账单', '发送全部')
  for (const row of [0, 1, 2]) {
    await expect(hotel(page).nth(row)).toContainText('已发送')
    await expect(hotel(page).nth(row).getByRole('button', { name: '修改金额' })).toHaveCount(0)
  }
  await hotel(page).first().locator('h3').click()
  expect(await figure(page, 'totalAmount')).toBe(worth / 100)
  expect(await figure(page, 'realAmount')).toBe(5000)
  const made = await closings(page)
  expect(made).toHaveLength(2)

  await signInAs('hotelManager')
  await open('washing/customerOrderInfo/listCustomerMonthlyBill')
  await page.locator('.list-item').filter({ hasText: '账单金额：5000.00' }).locator('h3').click()
  await expect(page.locator('main')).toContainText('床单破损，已协商')
  expect(await closings(page)).toEqual(made)
  expect(await figure(page, 'realAmount')).toBe(5000)
  await expect(page.getByRole('button', { name: '取消账单' })).toHaveCount(0)

  await page.getByRole('button', { name: '确认签字' }).click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('button', { name: '确定' }).click()
  await answer(page, '请先签名')
  await drawOn(page, sheet.locator('canvas'))
  await sandbox.fault({ kind: 'refuse', path: 'saveSign', message: '签名服务繁忙' })
  await sheet.getByRole('button', { name: '确定' }).click()
  await answer(page, '签名服务繁忙')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(page.getByAltText('韩雪')).toHaveCount(2)
  await expect(page.getByRole('button', { name: '确认签字' })).toHaveCount(0)

  await page.getByRole('button', { name: '支付账单' }).click()
  await page.getByRole('dialog', { name: '微信支付' }).getByText('支付 ¥5000.00').click()
  await expect(page.locator('#payState')).toContainText('已支付')

  await signInAs('accountant')
  await open('report/fin/showCustomerMonthlyOrder')
  await expect(page.getByRole('row').filter({ hasText: '钱江望潮' })).toContainText(
    /5000.00.*已支付/s,
  )
})

test('one department is billed by itself, and taken back until it is paid', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('accountant')
  await open(making)
  await makeLastMonth(page)

  // The service's own server asks in two ways; the sandbox knows one of them.
  const rooms = hotel(page).filter({ hasText: '客房部' })
  await sandbox.fault({ kind: 'refuse', path: 'updateSendState', message: '还有其他部门的账单' })
  await rooms.getByRole('button', { name: '发送' }).click()
  await answer(page, '发送给客户')
  await answer(page, '还有其他部门的账单', '发送本单')
  await expect(rooms).toContainText('已发送')
  await expect(hotel(page).filter({ hasText: '餐饮部' })).toContainText('未发送')

  await rooms.locator('h3').click()
  await page.getByRole('button', { name: '取消账单' }).click()
  await answer(page, '取消已发送')
  await expect(page.getByRole('button', { name: '发送给客户' })).toBeVisible()
  await expect(page.getByRole('button', { name: '取消账单' })).toHaveCount(0)
})

test('a washing company signs for the bills of a month', async ({ page, open, signInAs }) => {
  await signInAs('accountant')
  await open('fin/finBillCheckInfo/listFinBillCheckInfo')
  await page.locator('.list-item').first().click()
  await page.getByRole('button', { name: '签收确认' }).click()
  const sheet = page.getByRole('dialog')
  await drawOn(page, sheet.locator('canvas'))
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(page.locator('#billState')).toContainText('已签收')
  await expect(page.getByAltText('何静')).toBeVisible()
  await expect(page.getByRole('button', { name: '签收确认' })).toBeHidden()
})
