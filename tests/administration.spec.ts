// What administrators of the platform find in their menu, decide on companies, and read about them.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, ask, picker } from './steps'

// In a computer's browser the menu shows its tools on Windows only.
test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 12) Chrome/120 Mobile Safari/537.36' })

test('the menu has its tools for administrators, and those that clear data for the highest', async ({
  page,
  open,
  signInAs,
}) => {
  // `exact` is needed because a name would otherwise also match any button whose label merely
  // contains it.
  const tool = (name: string) => page.getByRole('button', { name, exact: true })
  await signInAs('owner')
  await open('sys/sysManage')
  await answer(page, '没有权限')
  // Someone without the right still sees the six headings, so the missing buttons aren't just a
  // page that failed to draw.
  await expect(page.locator('.menu-group h2')).toHaveCount(6)
  await expect(page.locator('.menu-group button')).toHaveCount(0)

  await signInAs('administrator')
  await open('member/ucenter')
  await tool('系统管理').click()
  await expect(tool('清除客户数据')).toBeVisible()
  // The real answer is fetched and passed on with a single flag changed. Whatever differs after
  // the reload is therefore due to `superStaffMax` and not to another account.
  await page.route('**/loadCompanyInfo*', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ json: { ...(await response.json()), superStaffMax: false } })
  })
  await page.reload()
  // Waiting for a tool that stays makes the next check meaningful: a count of 0 would also hold on
  // a menu that isn't drawn yet.
  await tool('洗涤公司').waitFor()
  await expect(tool('清除客户数据')).toHaveCount(0)
  await tool('洗涤公司').click()
  await page.waitForURL(/companyInfo\/listCompanyInfo/)
})

test('a company gets credit, what nobody has touched stays unsaid, and its contract account loses nothing typed', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('administrator')
  await open('sys/companyInfo/listCompanyInfo')
  await page.getByRole('heading', { name: '湖州净澜布草洗涤有限公司（102）' }).click()
  await page.waitForURL(/updateCredit.*comId=102/)
  await page.getByLabel('授信总额').fill('30000')
  await page.getByLabel('下采购单').check()
  // Ticked and unticked again, this box ends as it began but has been touched. It must be sent as
  // 0, while `allowPayShare`, which nobody touches, goes out empty.
  await page.getByLabel('是否上架OTA').check()
  await page.getByLabel('是否上架OTA').uncheck()

  await page.getByRole('button', { name: '创建合同平台账号' }).click()
  await page.getByRole('button', { name: '创建合同账号' }).click()
  // The dialog refuses to go on without the full name, and closes nothing that has been typed.
  await answer(page, '企业全称不能为空！')
  await page.getByLabel('企业全称').fill('湖州净澜布草洗涤有限公司')
  await page.getByLabel('认证手机号').fill('13800001001')
  await page.getByRole('button', { name: '创建合同账号' }).click()
  await answer(page, '确认要创建该企业的合同账号吗？', '确认')
  await answer(page, '创建成功！')
  // Opening the dialog a second time shows that the account is known by now, without the page
  // having been reloaded. The credit typed before must outlive all of this, as the 30000 in the
  // request proves.
  await page.getByRole('button', { name: '创建合同平台账号' }).click()
  await expect(page.getByText('该企业已在合同平台注册和认证！')).toBeVisible()
  await page.keyboard.press('Escape')

  // Listening starts before the click, or the request could be over before anyone waits for it.
  // The pattern ends with the path because the values travel in the body.
  const request = page.waitForRequest(/updateCredit$/)
  await page.getByRole('button', { name: '保存' }).click()
  const sent = Object.fromEntries(new URLSearchParams((await request).postData()!))
  expect(sent).toMatchObject({ comId: '102', creditAmount: '30000', allowFacOrder: '1' })
  expect(sent).toMatchObject({ otaFlag: '0', allowPayShare: '' })
  // `toMatchObject` passes over surplus keys, so what must not be sent needs checks of its own.
  expect(sent).not.toHaveProperty('contractPartyCId')
  expect(sent).not.toHaveProperty('comName')
  await answer(page, '修改成功！')
  await expect(page.getByText('授信金额：30000')).toBeVisible()
})

test('credit that a company has spent meanwhile is named before another sum is stored', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  const call = '/company/companyInfo/ajax/'
  const comId = 101
  const elsewhere = await sandbox.elsewhere('administrator')
  // A second session sets the balance to a known 50000 before the screen loads it, whatever the
  // sandbox began with.
  await elsewhere(`${call}updateCredit`, { comId, creditBalance: 50000 })
  await signInAs('administrator')
  await open('sys/companyInfo/updateCredit', { comId })
  await page.getByLabel('可用余额').fill('60000')
  // The screen still believes in 50000 when the balance drops to 0. Changing it before the screen
  // has loaded would leave nothing to notice.
  await elsewhere(`${call}updateCredit`, { comId, creditBalance: 0 })
  const save = page.getByRole('button', { name: '保存' })
  await save.click()
  await answer(page, '可用余额 50000.00 → 0.00')
  const { data } = await ask(page, `${call}loadCompanyInfoForSys`, { comId })
  // The first save has only named the change and stored nothing: the balance is 0, not 60000. Once
  // the user has seen it, the second save goes through.
  expect(data.creditBalance).toBe(0)
  await save.click()
  await answer(page, '修改成功！')
})

/** Chooses a record in the picker that a field opens. */
async function choose(page: Page, field: string, name: string) {
  await page.locator(field).click()
  await picker(page).getByText(name).click()
  // A pattern is used because the name may be only part of the value: 杭州净澜布草 is the beginning of
  // the company's full name.
  await expect(page.locator(field)).toHaveValue(new RegExp(name))
}

test("a hotel's rent-wash documents go over to its new record", async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('administrator')
  await open('sys/contract/transferContract')
  // Customers are looked up within a washing company, so this picker must not open before one is
  // chosen.
  await page.locator('#cusComName').click()
  await answer(page, '请先选择洗涤公司')
  await choose(page, '#comName', '杭州净澜布草')
  await choose(page, '#cusComName', '杭州西溪云舍酒店')
  // The same customer as old and new passes the picker, and is refused when saving.
  await choose(page, '#newCusComName', '杭州西溪云舍酒店')
  await page.locator('#btnSave').click()
  await answer(page, '请选择此洗涤公司的两个客户！')
  await choose(page, '#newCusComName', '东篱公寓')
  await page.locator('#btnSave').click()
  await answer(page, '操作成功！')
  await expect(page.locator('#comName')).toHaveValue('')
  // The contract is read back from the server, since the emptied form alone wouldn't prove that it
  // changed hands.
  const { data } = await ask(page, '/company/contractInfo/ajax/loadContractInfo', { id: 2607 })
  expect(data.cusComName).toBe('东篱公寓')
})

test("the platform's reports add up, and go on below their tenth row", async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  // Three more companies bring the report to eleven rows, one more than its first page holds.
  // Their common beginning 新洁 serves the search further down, which must find exactly these three.
  const founder = await sandbox.elsewhere('withoutCompany')
  for (const name of ['甲', '乙', '丙']) {
    await founder('/company/companyInfo/ajax/saveCompanyInfo', { comName: `新洁${name}厂` })
  }
  await signInAs('administrator')
  await open('sys/report/showMonthCompanyOrderAmount')
  const rows = page.locator('.report tbody tr')
  await page.locator('#btnShowSearch').click()
  await page.locator('#btnSearch').click()
  await rows.first().waitFor()
  // Scrolling to the end makes the report fetch its next page. The first rows must be there
  // before, or there would be no height to scroll.
  await page.locator('.report').evaluate((table) => table.scrollTo(0, table.scrollHeight))
  await expect(page.getByRole('row', { name: '新洁丙厂' })).toBeVisible()
  await expect(rows).toHaveCount(11)
  // What was asked for last counts, and it begins with its own first page.
  await page.locator('#btnShowSearch').click()
  await page.getByLabel('客户名称').fill('新洁')
  await page.locator('#btnSearch').click()
  await expect(rows).toHaveCount(3)

  await page.route('**/queryMonthWashingOrderAmount*', (route) => {
    const { searchParams } = new URL(route.request().url())
    // With nothing chosen in the search, the company is sent as -1 and the start date as an empty
    // value.
    expect(Object.fromEntries(searchParams)).toMatchObject({ comId: '-1', startDate: '' })
    // Made-up rows give sums that can be checked by hand: 3 + 2 = 5 orders, and 12.5 + 7.25 =
    // 19.75.
    const data = [
      { order_date: '2024-05', order_type: 0, cnt: 3, amount: 12.5 },
      { order_date: '2024-05', order_type: 1, cnt: 2, amount: 7.25 },
    ]
    return route.fulfill({ json: { state: 0, data } })
  })
  await open('sys/report/showMonthWashingOrderAmount')
  await page.locator('#btnShowSearch').click()
  await page.locator('#btnSearch').click()
  await expect(page.getByText('工单总数：5，洗涤费总金额：19.75')).toBeVisible()
})
