// From a paid bill to its invoice and back, with what the tax platform demands on the way.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import type { Sandbox } from './sandbox'
import { answer } from './steps'

const invoices = 'invoice/fpOrderInfo/listFpOrderInfo'
const hotelBills = 'washing/customerOrderInfo/listCustomerMonthlyBill'

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** The one bill of the hotel that is paid and has no invoice yet, and later its invoice. */
const bill = (page: Page) => page.locator('.list > li').filter({ hasText: '6980.00' })

/** The code is in the text message that the platform has sent. */
async function enterCode(page: Page, sandbox: Sandbox) {
  const dialog = page.getByRole('dialog', { name: '输入税局登录验证码' })
  await expect(dialog).toContainText('验证码已发送至')
  const [message] = await sandbox.messages()
  await dialog.getByLabel('验证码').fill(/\d{6}/.exec(message!.text)![0])
  await dialog.getByRole('button', { name: '确定' }).click()
  await answer(page, '提交验证码成功，请重新执行操作！')
  await expect(dialog).toHaveCount(0)
}

async function apply(page: Page) {
  await bill(page).getByRole('button', { name: '申请开票' }).click()
  await expect(page.getByLabel('购买方税号')).toHaveValue('91330106MA2KXYS40B')
  await page.getByLabel('手机号码').fill('13800002001')
  await button(page, '保存').click()
  await answer(page, '保存成功')
}

async function chooseGoods(page: Page) {
  await page.getByLabel('商品名称').click()
  await page.getByRole('dialog').getByText('布草租赁费').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(page.getByLabel('商品税率')).toHaveValue('0.13')
}

test('a paid bill is invoiced, seen by the hotel, and its invoice taken back', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  await signInAs('hotelOwner')
  await open(hotelBills)
  await apply(page)
  await expect(bill(page)).toBeVisible()

  await signInAs('accountant')
  await open(invoices)
  await bill(page).getByRole('button', { name: '审批' }).click()
  await chooseGoods(page)
  await sandbox.taxDemand({ code: '070003' })
  const issue = button(page, '审核开票')
  await issue.click()
  await answer(page, '确定要开具发票吗？')
  await enterCode(page, sandbox)
  await issue.click()
  await answer(page, '确定要开具发票吗？')
  await answer(page, '开票成功！')
  await page.getByText('已开票', { exact: true }).first().click()
  const issued = page.locator('#ulIssuedListBox > li')
  await expect(issued.first()).toContainText('6980.00')
  await issued.first().getByRole('heading').click()
  await expect(page.getByText('点击下载发票')).toBeVisible()
  await expect(issue).toHaveCount(0)

  await signInAs('hotelOwner')
  await open(hotelBills)
  await bill(page).getByRole('button', { name: '查看发票' }).click()
  await expect(page.locator('main')).toContainText('布草租赁费')
  await expect(page.getByText('点击下载发票')).toBeVisible()

  await signInAs('accountant')
  await open('invoice/fpRedOrderInfo/addFpRedOrderInfo')
  await expect(button(page, '提交申请')).toHaveCount(0)
  await button(page, '请选择要红冲的发票').click()
  await page.getByRole('dialog').getByText('6980.00').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(page.locator('table')).toContainText('布草租赁费')
  await page.getByLabel('红冲原因').selectOption('销货退回')
  // This time the demand comes as a failed request.
  expectError('status of 500')
  await sandbox.taxDemand({ code: '070004', asFailure: true })
  await button(page, '提交申请').click()
  await enterCode(page, sandbox)
  await button(page, '提交申请').click()
  await answer(page, '保存成功')
  await page.getByText('已开票', { exact: true }).click()
  await expect(page.locator('#ulIssuedListBox > li')).toHaveCount(2)

  // What was taken back counts no more, and the bill can have another invoice.
  await open('member/ucenter')
  await button(page, '发票管理').click()
  await expect(page.locator('#hpkjje')).toHaveText('8260.00')
  await open('order/orderInfo/listOrderInfo', { orderType: 4 })
  await expect(bill(page).getByRole('button', { name: '申请开票' })).toBeVisible()
})
