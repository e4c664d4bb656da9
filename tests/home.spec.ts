// The home menus: who sees what, and what becomes of them when the server says something unexpected.
import type { Page } from '@playwright/test'
import { atRest } from './atRest'
import { expect, test } from './fixtures'
import type { User } from './sandbox'
import { answer } from './steps'

/**
 * These lists are entry names parted by white space, and bigger ones are built from smaller ones.
 * Their order doesn't matter, as both sides are sorted before they are compared.
 */
const everywhere = '帮助与分享 用户协议与隐私政策 设置 邀请分享'
const washing = `${everywhere} 我的收益 邀请员工 邀请客户 OTA客户登记`
const collecting = '回收洗涤 领单配送 送达确认 我的工单 我的差欠'
const packing = '添加配货单 配货单管理 我的配货单'
const storing = `洗净入库 洗净单管理 查看工单 ${packing} 仓库管理`
/**
 * The line breaks inside the template count as white space when the list is split, so a long list
 * may run on. An entry's name must not contain a space.
 */
const office = `${collecting} ${storing} 审批工单 我的部门
  申请支付 意向客户 客户管理 品类管理 投诉处理 操作日志 采购订单 租洗合同 合同管理
  工单一览 收送比对 洗量统计 生产报表 差欠管理 员工差欠 工量统计 换洗率 投产比`
const finance = `统计报表 工资报表 月对账单 待支付工单 账单订单 交易流水 账单分佣 分佣对账
  发票管理 银行账号 OTA管理`
const managing = `${office} ${finance} 修改资料 部门管理 员工管理 子公司管理 事业部管理`
const customer = `${everywhere} 开通分销员 我的客户 分销收益`
const hotel = `${customer} 服务投诉`
const hotelManaging = `${hotel} 查看工单 月账单 当月统计表 账单报表 部门管理 员工管理 收货管理 仓库管理
  滞留统计 合同管理 余额`

const older =
  '我的工单 我的收益 我的差欠 我的客户 开通分销员 邀请员工 邀请客户 邀请分享 设置 帮助与分享'

/**
 * Without a third element the screen is `ucenter`. An entry named twice in a list would be
 * expected twice on the screen, so shared parts must not overlap.
 */
const menus: [user: User, entries: string, screen?: string][] = [
  ['owner', `${washing} ${managing} 开通分销员`],
  ['manager', `${washing} ${managing} 开通分销员`],
  ['office', `${washing} ${office} 开通分销员`],
  ['accountant', `${washing} ${finance} 开通分销员`],
  ['sales', `${washing} 业务分佣 租洗合同 合同管理`],
  ['storekeeper', `${washing} ${storing} 开通分销员`],
  ['packer', `${washing} ${packing} 开通分销员`],
  ['driver', `${washing} ${collecting} 开通分销员`],
  ['departmentHead', `${washing} ${collecting} 我的部门 开通分销员`],
  ['employee', `${washing} 开通分销员`],
  ['hotelOwner', `${hotelManaging} 售房数据 OTA订单 库存管理`],
  ['hotelEmployee', `${hotel} 查看工单 售房数据 邀请员工`],
  ['hotelManager', hotelManaging],
  ['hotelDepartmentHead', `${hotel} 部门管理`],
  ['hotelStorekeeper', `${hotel} 查看工单 仓库管理`],
  ['hotelReceiver', `${hotel} 收货管理`],
  ['makerOwner', `${hotel} 员工管理 客户管理 品类管理 仓库管理 客户采购单 酒店租洗单 合同管理`],
  ['makerStorekeeper', `${hotel} 仓库管理`],
  ['withoutCompany', `${customer} 绑定微信`],
  ['driver', `${older} 回收洗涤 领单配送 送达确认`, 'ucenter4'],
  ['office', `${older} 绑定微信`, 'ucenter3'],
  [
    'storekeeper',
    `${older} 绑定微信 洗净入库 洗净单管理 添加配货单 配货单管理 出库单 仓库管理 分销收益 我的分销`,
    'ucenter_old',
  ],
]

for (const [user, expected, screen = 'ucenter'] of menus) {
  test(`on ${screen} the ${user} sees the entries for their company and roles, and no others`, async ({
    page,
    open,
    signInAs,
  }) => {
    await signInAs(user)
    // Set up before the screen is opened, or a quick answer would be missed.
    const answered = page.waitForResponse(/loadSelfStaffInfo/)
    await open(`member/${screen}`)
    await answered
    const texts = async () =>
      (await page.locator('.menu-group button span').allTextContents()).sort()
    // Polled, because allTextContents doesn't wait and the menu may still be redrawn after the
    // answer. Comparing whole lists catches entries too many as well as missing ones.
    await expect.poll(texts).toEqual(expected.split(/\s+/).sort())
  })
}

for (const user of ['owner', 'hotelOwner', 'makerOwner', 'withoutCompany'] satisfies User[]) {
  test(`every entry of the ${user}'s menu opens a screen`, async ({ page, open, signInAs }) => {
    // Opens one screen after another, which takes longer than the usual time limit; slow() triples
    // it.
    test.slow()
    await signInAs(user)
    await open('member/ucenter')
    // The addresses are copied as plain strings first, as the elements are gone once the loop
    // leaves the menu.
    const addresses = await page
      .locator('main [url], header [url]')
      .evaluateAll((elements) => elements.map((element) => element.getAttribute('url')!))
    // With an empty list the loop would check nothing and the test would pass.
    expect(addresses.length).toBeGreaterThan(5)
    for (const address of addresses) {
      const answer = await page.request.get(address)
      expect(answer.ok(), address).toBe(true)
      const { pathname, searchParams } = new URL(address, page.url())
      // Cuts the address down to what `open` takes: /html/member/ucenter.html becomes
      // member/ucenter, and the query goes along as an object.
      await open(pathname.replace(/^\/html\/|\.html$/g, ''), Object.fromEntries(searchParams))
    }
  })
}

/**
 * Answers in place of the sandbox for as long as the test runs, later reloads included. It has to
 * be set before the screen is opened.
 */
const answerWith = (page: Page, answer: object) =>
  page.route(/loadSelfStaffInfo/, (route) => route.fulfill({ json: answer }))

test('sections stand in their order below the figures, which are shown as the server tells them', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('owner')
  await answerWith(page, {
    state: 0,
    roles: 'ROLE_CREATER',
    statistics: { todayIncome: '1,234.5', monthIncome: -12.5, avgPrice: 2.125 },
    data: { staffId: 1, statistics: { todayIncome: 12.5, monthIncome: '1,020.00' } },
  })
  await open('member/ucenter')
  // The first two figures come from `data.statistics`, the other three from the outer one. The
  // number 12.5 becomes 12.50, texts stay as they are, −12.5 is shown as 0, and 2.125 keeps its
  // three decimals.
  await expect(page.locator('.home-figures .amount')).toHaveText([
    ...['12.50', '1,020.00'],
    ...['1,234.5', '0', '2.125'],
  ])
  await expect(page.locator('.menu-group h2')).toHaveText([
    ...['业务管理', '我的信息', '公司信息管理', '业务统计', '财务管理', '订单与合同'],
    '邀请与设置',
  ])
})

test('the menu stands while the server refuses or is out of reach, and says what is wrong', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('driver')
  await sandbox.fault({ kind: 'refuse', path: 'loadSelfStaffInfo', message: '系统维护中' })
  await open('member/ucenter')
  await answer(page, '系统维护中')
  await expect(page.getByRole('button', { name: '回收洗涤' })).toBeVisible()
  // An income that nobody has told isn't 0.
  const income = page.locator('.home-figures .amount')
  await expect(income).toHaveText(['–', '–'])
  // The refusal was for one request, so this event, which makes the screen load its figures again,
  // gets a real answer.
  await page.evaluate(() => dispatchEvent(new Event('reloadList')))
  await expect(income).toHaveText([/^\d/, /^\d/])
  await expect(page.getByRole('button', { name: /我的工单/ }).locator('.badge')).toHaveText(/\d/)

  // The menus are kept from the first visit. Without removing them the screen could do without the
  // request that is to be refused.
  await page.evaluate(() => localStorage.removeItem('menus'))
  await sandbox.fault({ kind: 'refuse', path: 'loadWapMenus', message: '菜单未设置' })
  await open('member/ucenter')
  await answer(page, '菜单未设置')
})

for (const [user, state] of [
  ['driver', 101],
  ['driver', 103],
  ['hotelEmployee', 103],
  ['withoutCompany', 103],
] satisfies [User, number][]) {
  test(`state ${state} ends the login of the ${user}`, async ({ page, open, signInAs }) => {
    await signInAs(user)
    await answerWith(page, { state, message: '账号已停用' })
    await open('member/ucenter')
    await answer(page, '账号已停用')
    await page.waitForURL(/login/)
    // Looks through cookies and local storage together, after the login page has come up.
    expect(JSON.stringify(await page.context().storageState())).not.toContain('loginInfo')
  })
}

test('who has lost their company is asked once to choose another one', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('manager')
  await answerWith(page, { state: 102, message: '您还没有加入任何公司' })
  await open('member/ucenter')
  // Screens that are still open have changed something.
  const reload = async () => {
    // Listens before the event is sent, so the answer to this very reload is awaited.
    const loaded = page.waitForResponse(/loadSelfStaffInfo/)
    await page.evaluate(() => dispatchEvent(new Event('reloadList')))
    await loaded
  }
  const choice = page.getByRole('heading', { name: '选择公司' })
  // Comes while the first message is still unanswered, and another reload follows with the choice
  // already open. Neither may add a second dialog.
  await reload()
  await answer(page)
  await expect(choice).toBeVisible()
  await reload()
  await page.getByRole('button', { name: '关闭' }).click()
  // One press on close must be enough. Had the reloads stacked dialogs, a heading would be left.
  await expect(choice).toHaveCount(0)
  await expect(page.getByRole('button', { name: '创建公司' })).toBeVisible()
  await expect(page.getByRole('button', { name: '客户管理' })).toBeHidden()
})

test('who works in a company of another kind now is led to its menu', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('manager')
  // The answer names a hotel, though the user signed in as a washing company's manager and opened
  // that menu.
  const companyInfo = { comId: 120, comName: '云舍酒店', comType: '02' }
  await answerWith(page, { state: 0, roles: 'ROLE_USER', data: { companyInfo } })
  await open('member/ucenter')
  await page.waitForURL(/ucenter_customer/)
  await expect(page.getByRole('button', { name: '云舍酒店' })).toBeVisible()
})

for (const [told, comType] of [
  ['says it is of another kind', '01'],
  ['leaves its kind out', undefined],
] as const) {
  test(`the menus don’t lead to each other without end when one answer ${told}`, async ({
    page,
    open,
    signInAs,
  }) => {
    const asked: string[] = []
    await page.route(/loadSelfStaffInfo/, (route) => {
      // The two menus ask at different addresses, which tells which of them sent the request.
      const isCustomers = route.request().url().includes('ForCustomer')
      asked.push(isCustomers ? 'customer' : 'washing')
      const company = { comId: 120, comName: '云舍酒店' }
      const companyInfo = { ...company, comType: '02' }
      // `companyInfo` says 02 in both cases, while this one says 01 or nothing: a key that is
      // undefined is dropped from the JSON. A menu that trusted one and a menu that trusted the
      // other would send the user to and fro.
      const comInfo = { ...company, comType }
      return route.fulfill({
        json: { state: 0, roles: 'ROLE_MANAGER', data: { companyInfo }, comInfo },
      })
    })
    await signInAs('manager')
    await open('member/ucenter')
    await page.waitForURL(/ucenter_customer/)
    await expect.poll(() => asked).toContain('customer')
    await atRest(page)
    // Checked once the page is at rest, so a further round would be in the list. One request from
    // each menu means a single change of screen.
    expect(asked).toEqual(['washing', 'customer'])
    await expect(page.getByRole('button', { name: '月账单' })).toBeVisible()
  })
}
