// What administrators do for all companies: their work orders and stock checks, and the tools of the server.
import { expect, test } from './fixtures'
import { answer, numberOn, smsCode } from './steps'

test('work orders of all companies are asked for, and any can be cancelled', async ({
  sandbox,
  signInAs,
  open,
  page,
}) => {
  await signInAs('administrator')
  const asked: URLSearchParams[] = []
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    if (pathname.endsWith('loadWorkOrderInfoList')) asked.push(searchParams)
  })
  await open('sys/workOrder/listWorkOrderInfo', { startDate: '2020-01-01', endDate: '2020-01-31' })
  const waits = page.getByText('设置条件后查询').filter({ visible: true })
  await expect(waits).toBeVisible()
  await page.getByRole('button', { name: '已审批工单' }).click()
  await expect(waits).toBeVisible()
  expect(asked).toEqual([])

  // The dates of the address are where the user begins.
  const query = async (date?: string) => {
    await page.getByRole('button', { name: '查询' }).first().click()
    if (date) {
      for (const [id, day] of [
        ['startDate', date],
        ['endDate', '2099-12-31'],
      ]) {
        await page.locator(`#${id}`).evaluate((field: HTMLInputElement, value) => {
          field.value = value!
          field.dispatchEvent(new Event('change', { bubbles: true }))
        }, day)
      }
    }
    await page.locator('#btnSearch').click()
  }
  await page.getByRole('button', { name: '待审批工单' }).click()
  await query()
  await expect(page.getByText('没有工单')).toBeVisible()
  await expect(page.locator('#uncheckWorkOrderCount')).toBeHidden()
  await query('2024-01-01')
  const count = await numberOn(page.locator('#uncheckWorkOrderCount'))
  const [first, second] = asked.map((fields) => Object.fromEntries(fields))
  expect(first).toMatchObject({
    startDate: '2020-01-01',
    checkState: '0',
    comId: '-1',
    showAll: '1',
  })
  expect(second).toMatchObject({ startDate: '2024-01-01', endDate: '2099-12-31' })

  // Whoever looks through the orders doesn't ask for them again after each, and stays in their tab.
  await page.getByRole('button', { name: '已审批工单' }).click()
  await page.locator('#btnShowSearch').click()
  await page.locator('#btnSearch').click()
  const approved = page.locator('.list-item').filter({ visible: true, hasText: '审批人员' })
  await approved.first().click()
  await page.waitForURL('**/showWorkOrderInfo.html*')
  await page.goBack()
  await expect(approved.first()).toBeVisible()
  await page.getByRole('button', { name: '待审批工单' }).click()
  expect(await numberOn(page.locator('#uncheckWorkOrderCount'))).toBe(count)

  const row = page.locator('.swipe-row').first()
  const cancel = async () => {
    await row.getByRole('button', { name: '取消工单' }).click()
    await answer(page, '确定取消该工单吗', '取消工单')
  }
  const text = await row.locator('.list-item').innerText()
  await sandbox.fault({ kind: 'refuse', path: 'workOrderInfo/ajax/updateState', message: '稍后' })
  await cancel()
  await answer(page, '稍后')
  await expect(row.locator('.list-item')).toHaveText(text, { useInnerText: true })
  await cancel()
  await answer(page, '删除成功！')
  await expect(page.locator('#uncheckWorkOrderCount')).toHaveText(String(count - 1))
})

test('the approval of a stock check can be taken back, and given again', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('administrator')
  await open('sys/stgCheckOrderInfo/listStgCheckOrderInfo')
  const approved = page.locator('li', { hasText: '已审批' })
  await expect(approved).toHaveCount(1)
  await approved.getByRole('button', { name: '撤销审批' }).click()
  await answer(page, '确定要撤销这张盘点表的审批吗？')
  await answer(page, '已撤销审批！')
  await expect(approved).toHaveCount(0)
  await page.getByText('杭州西溪云舍酒店').click()
  await page.getByRole('button', { name: '审核' }).click()
  await answer(page, '确定要审核')
  await answer(page, '审批成功')
})

test('a company is cleared by its id, its name and a code', async ({
  sandbox,
  signInAs,
  open,
  page,
}) => {
  await signInAs('support')
  await open('sys/clearWashingData')
  await page.waitForURL('**/member/ucenter.html*')

  await signInAs('administrator')
  await open('sys/clearWashingData')
  const clear = page.getByRole('button', { name: '清除数据' })
  await page.getByLabel('公司ID').fill('9999')
  await clear.click()
  await expect(page.getByText('请输入短信验证码！')).toBeVisible()
  await page.getByRole('button', { name: '发送' }).click()
  await expect(page.getByRole('button', { name: /^\d+ s$/ })).toBeDisabled()
  await page.getByLabel('验证码').fill(await smsCode(sandbox))
  await clear.click()
  await answer(page, '公司不存在！')
  await page.getByLabel('公司ID').fill('101')
  await page.getByLabel('是否清除仓库').check()
  await clear.click()
  await answer(page, '确定要清除 杭州净澜布草洗涤有限公司 的数据吗？', '取消')
  const left = async () => {
    const load = await sandbox.elsewhere('manager')
    return (await load('/washing/workOrderInfo/ajax/loadWorkOrderInfoList')).entityCount
  }
  expect(await left()).toBeGreaterThan(0)
  const request = page.waitForRequest(/sysAdminExecute/)
  await clear.click()
  await answer(page, '确定要清除')
  expect((await request).url()).toContain('onlyBusData=1')
  await answer(page, '清除成功！')
  expect(await left()).toBe(0)
})

test('the server’s cache and the repair of collections take what they need', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('administrator')
  await open('sys/cache/cache')
  const [set, remove] = ['设置值', '删除值'].map((name) => page.getByRole('button', { name }))
  await set!.click()
  await answer(page, 'key不能为空')
  await page.getByLabel('key').fill('menu&7')
  await remove!.click()
  await answer(page, '键不存在！')
  await page.getByLabel('value').fill('{}')
  await set!.click()
  await expect(page.getByText('设置成功！')).toBeVisible()
  await remove!.click()
  await expect(page.getByText('删除成功！')).toBeVisible()

  await open('sys/workOrder/repaireGetWorkOrder')
  for (const day of ['起始日期', '结束日期']) {
    await page.getByLabel(day).click()
    await page.getByRole('button', { name: '今天' }).click()
  }
  await page.getByLabel('洗涤公司').fill('101')
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '操作成功！')
  await expect(page.getByLabel('洗涤公司')).toHaveValue('')
})

test('managers look up in the log who has done what', async ({ signInAs, open, page }) => {
  await signInAs('manager')
  await open('sys/sysLogInfo/listSysLogInfo')
  await expect(page.locator('.list-item').first()).toContainText('林晓燕')
  await page.getByRole('button', { name: '查询' }).click()
  await page.getByLabel('模块').selectOption('标签管理')
  await page.locator('#btnSearch').click()
  await expect(page.locator('.list-item')).toHaveCount(4)
  await expect(page.locator('.list-item', { hasText: '停用损坏的标签' })).toHaveCount(4)
})

test('the app is downloaded at once, without a login', async ({ open, page }) => {
  const download = page.waitForEvent('download')
  await open('sys/appVer/downloadApp')
  await download
  const again = page.waitForEvent('download')
  await page.getByRole('button', { name: '下载android版APP' }).click()
  await again
})

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })
  test('the app is to be fetched in another browser', async ({ open, page }) => {
    const asked: string[] = []
    page.on('request', (request) => asked.push(request.url()))
    await open('sys/appVer/downloadApp')
    await expect(page.getByText('在手机浏览器打开')).toBeVisible()
    expect(asked.filter((url) => url.includes('checkVersion'))).toEqual([])
  })
})
