// A day each of the people who work with the client, from the sign-in on and by tapping, with some bad luck.
import { expect, test } from './fixtures'
import { answer, drawOn } from './steps'

test.describe('a hotel, in WeChat', () => {
  test.use({ shell: 'wechat' })

  test('its manager signs and pays a bill, has it invoiced, complains, and lets a colleague lead', async ({
    page,
    open,
    signInAs,
    sandbox,
    expectError,
  }) => {
    expectError(/401|ERR_EMPTY_RESPONSE/)
    const row = (text: string | RegExp) => page.locator('.list-item').filter({ hasText: text })
    const tap = (name: string) => page.getByRole('button', { name, exact: true }).click()
    const entry = (text: string) => page.locator('main').getByText(text, { exact: true })
    const home = () => page.getByRole('navigation').getByText('首页').click()
    const counter = page.getByRole('dialog', { name: '微信支付' })

    // The washing company has sent a link to the bill, and nobody is signed in yet.
    const hotel = await sandbox.elsewhere('hotelManager')
    const bills = await hotel('/order/orderInfo/ajax/loadOrderInfoList', { pageSize: -1 })
    const bill = bills.entities.find(({ payState }: { payState: number }) => payState === 0)
    const amount = bill.orderAmount.toFixed(2)
    await page.goto(
      `/html/report/report/showReportCustomerDetail_customer.html?orderId=${bill.orderId}`,
    )
    await page.getByText('韩雪').click()
    await tap('确认签字')
    await drawOn(page, page.getByRole('dialog').locator('canvas'))
    await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
    await expect(page.getByAltText('韩雪').first()).toBeVisible()

    // The phone is put away before the payment's answer comes.
    await tap('支付账单')
    await expect(counter).toContainText(`¥${amount}`)
    await counter.getByText('付款后断线').click()
    await page.reload()
    await expect(page.locator('#payState')).toContainText('已支付')
    await home()
    await entry('月账单').click()
    await expect(page.getByRole('button', { name: '支付', exact: true })).toHaveCount(0)
    await row(amount).getByText('申请开票').click()
    await page.getByLabel('手机号码').fill('13800002011')
    await tap('保存')
    await answer(page, '保存成功')
    await expect(row(amount)).toContainText('申请中')

    await home()
    await entry('服务投诉').click()
    await tap('添加')
    await page.getByLabel('投诉类型').selectOption('数量差异')
    await page.getByLabel('投诉详情').fill('少了三条浴巾。')
    await sandbox.breakdown({ kind: 'lost', path: 'saveComComplaintInfo' })
    await tap('保存')
    await answer(page, '可能已经保存', '去查看')
    await sandbox.mend()
    await expect(row('数量差异')).toHaveCount(1)
    await page.goBack()
    await answer(page, '去看过了吗', '已经保存')
    await expect(row('数量差异')).toHaveCount(1)
    await page.goBack()

    await entry('员工管理').click()
    await tap('同意加入')

    await signInAs('accountant')
    await open('member/ucenter')
    await entry('账单订单').click()
    await expect(row(amount)).toContainText(`入账金额：${amount}`)
    await expect(row(amount)).toContainText('未付金额 0.00')
  })
})
