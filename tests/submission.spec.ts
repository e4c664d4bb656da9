// Answers get lost in a laundry. Whatever is done then, nothing is stored twice, nothing is kept from being stored, and
// the user is told what is known.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { mobileOf } from './sandbox'
import { answer, picker, workOrders } from './steps'

const screen = 'washing/workOrderInfo/'

test.beforeEach(({ expectError }) => expectError(/ERR_/))

test.describe('an order whose answer got lost', () => {
  const customer = '富春桃源度假村'
  const stored = async (page: Page) =>
    (await workOrders(page)).filter((order) => [12, 15].includes(order.totalQty))

  test.beforeEach(async ({ signInAs, open, page }) => {
    await signInAs('driver')
    await open(`${screen}addWorkOrderInfo`)
    await page.locator('.choice', { hasText: '收洗部' }).click()
    await picker(page).getByText(customer, { exact: true }).click()
    await page.locator('[name=getCount]').first().fill('12')
  })

  const save = async (page: Page) => {
    await page.locator('#btnSave').click()
    await answer(page, '还没有上传底单照片')
    await answer(page, '确定要提交该工单吗')
  }

  test('is stored once, and the user is led to it', async ({ page, sandbox }) => {
    await sandbox.fault({ kind: 'lost', path: 'saveWorkOrderInfo' })
    await save(page)
    await answer(page, '请勿重复提交', '留在此页')
    await page.locator('.title-back').click()
    await answer(page, '可能已经保存，也可能没有', '取消')
    // Who has looked and found nothing isn't kept from saving it.
    await save(page)
    await expect(page.getByRole('button', { name: '再存一份' })).toBeVisible()
    await answer(page, '请勿重复提交', '留在此页')
    // Who taps again learns the same, also when the phone has put the page away meanwhile.
    await page.reload()
    await save(page)
    await answer(page, '请勿重复提交', '去查看')
    await expect(page).toHaveURL(/listWorkOrderInfo/)
    await expect(page.locator('.list-item').first()).toContainText(customer)
    expect(await stored(page)).toHaveLength(1)
  })

  test('is not joined by a corrected one unasked', async ({ page, sandbox }) => {
    await sandbox.breakdown({ kind: 'lost', path: 'saveWorkOrderInfo' })
    await save(page)
    await answer(page, '网络错误', '留在此页')
    await sandbox.mend()
    await page.locator('[name=getCount]').first().fill('15')
    await save(page)
    await answer(page, '可能已经保存', '留在此页')
    expect(await stored(page)).toHaveLength(1)
    await save(page)
    await answer(page, '可能已经保存', '再存一份')
    await answer(page, '工单提交成功')
    expect(await stored(page)).toHaveLength(2)
  })
})

test('a changed password is not reported as refused because its first answer got lost', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('driver')
  await open('member/resetPassword')
  await page.getByLabel('请输入原密码').fill('linen2024')
  await page.getByLabel('请输入新密码').fill('fresh')
  await page.getByLabel('请再次输入新密码').fill('fresh')
  await sandbox.fault({ kind: 'lost', path: 'updateStaffPwd' })
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('保存成功')).toBeVisible()
  await page.waitForURL(/ucenter|coming/)
  await open('member/login')
  await page.getByPlaceholder('请输入手机号').fill(mobileOf('driver'))
  await page.getByPlaceholder('请输入登录密码').fill('fresh')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.waitForURL(/ucenter|coming/)
})
