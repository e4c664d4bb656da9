// A company's customers: from the invitation to the terms that hold in a work order.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, ask, picker, register, withTray } from './steps'

const screen = 'company/companyInfo/'
/**
 * Rows are found by a part of their text, so this name also finds the corrected one that ends in
 * 酒店. The test with the lost answer relies on it when it counts a single row for both.
 */
const hotel = '莫干山居'
const row = (page: Page, name: string) => page.locator('.list-item', { hasText: name })
const save = (page: Page) => page.getByRole('button', { name: '保存' }).click()

test('a hotel is added and invited, joins, and what was agreed with it holds in the next work order', async ({
  page,
  context,
  signInAs,
  open,
  sandbox,
}) => {
  // The test goes through several sign-ins and a registration, for which Playwright's usual 30
  // seconds may be too short.
  test.setTimeout(60_000)
  await signInAs('manager')
  await open(`${screen}listCustomer`)
  await page.getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '添加新客户' }).click()
  await save(page)
  await answer(page, /所属事业部不能为空.*客户名称不能为空.*配货比例不能为空/s)
  await page.getByLabel('所属事业部').selectOption('湖州事业部')
  await page.getByLabel('客户名称').fill(hotel)
  await page.getByLabel('预充值客户').check()
  await page.getByLabel('配货比例').selectOption('1 : 2.5')
  // The daily amount belongs to the deduction by day and appears when 按天 is ticked.
  await expect(page.getByLabel('每天扣款金额')).toBeHidden()
  await page.getByLabel('按天').check()
  await page.getByLabel('每天扣款金额').fill('80')
  await save(page)
  await expect(row(page, hotel)).toBeVisible()

  await open(`${screen}listCustomerForInvite`)
  await row(page, hotel).click()
  await expect(page.locator('.invitation')).toContainText(`我是 林晓燕，请扫描二维码加入 ${hotel}`)
  const invitation = page.url()
  // The manager's session has to be gone from the cookies and the local storage, so that the
  // invitation is opened as by a stranger.
  await context.clearCookies()
  await page.evaluate(() => localStorage.clear())
  await page.goto(invitation)
  const code = page.getByRole('img', { name: '邀请二维码' })
  // Instead of scanning the code, the test reads what it says: the image's address carries the
  // link in its text parameter, and the parameters of that link open the registration.
  const picture = new URL((await code.getAttribute('src'))!)
  const link = new URL(picture.searchParams.get('text')!)
  await open('member/reg', Object.fromEntries(link.searchParams))
  await register(page, sandbox, '13800009876')
  await answer(page, '保存成功')
  await page.waitForURL(/ucenter_customer/)
  await expect(page.getByText(hotel)).toBeVisible()

  // Run twice with the same hotel: as a prepaying customer without a balance it is refused, as one
  // that pays monthly it is let through. It leaves the driver signed in, so the manager has to
  // sign in again afterwards.
  const deliver = async () => {
    await signInAs('driver')
    await open('washing/workOrderInfo/addWorkOrderInfo')
    await page.locator('.choice', { hasText: '配送部' }).click()
    await picker(page).getByText(hotel, { exact: true }).click()
  }
  await deliver()
  await answer(page, '客户的预存余额不足，不能出库！')

  await signInAs('manager')
  await open(`${screen}listCustomer`)
  await row(page, hotel).click()
  await expect(page.locator('.row', { hasText: '付费类型' })).toContainText('预充值客户')
  await page.getByRole('button', { name: '修改资料' }).click()
  await page.getByLabel('客户分组').selectOption('民宿公寓')
  await page.getByLabel('客户全称').fill('莫干山居酒店管理有限公司')
  await page.getByLabel('月结客户').check()
  await save(page)
  await answer(page, '保存成功')
  await expect(page.locator('.row', { hasText: '付费类型' })).toContainText('月结客户')
  await expect(page.locator('.row', { hasText: '所属分组' })).toContainText('民宿公寓')
  await deliver()
  // Waiting for the name makes sure that the customer was accepted. Only then does the missing
  // warning about the balance mean anything.
  await expect(page.locator('#cusComName')).toHaveValue(hotel)
  await expect(page.locator('#addOrderBox')).not.toContainText('余额不足')
})

test('what nobody touched is saved as it was agreed, whatever the company says of its own, and as others agree meanwhile', async ({
  page,
  signInAs,
  open,
}) => {
  // The route reads this object at each loading, so changing it later is like a colleague changing
  // the terms while the form is open. The form opens with 1, and 2 has to be saved.
  const agreed = { customerType: 1 }
  await signInAs('manager')
  await page.route(/loadCompanyInfo\?/, async (route) => {
    const json = await (await route.fetch()).json()
    const { data } = json
    Object.assign(data, { credentialName: '云舍', allowAutoDeduct: 1, contractAmount: 999 })
    // The company and the agreement with it have fields of the same names but different values:
    // 999 against 500, and 1 against 0. Those of the agreement have to be saved.
    Object.assign(data.cusRef, { sendProductRatio: '', contractAmount: 500, allowAutoDeduct: 0 })
    // The unit no longer exists among those on offer. The form must still show it and send its id,
    // or saving another field would quietly take the customer out of it.
    Object.assign(data.cusRef, { businessUnitId: 4711, businessUnitName: '已撤销的事业部' })
    Object.assign(data.cusRef, { rebateFlag: null, ...agreed })
    await route.fulfill({ json })
  })
  await open(`${screen}editCustomer`, { comId: 108 })
  await expect(page.getByLabel('所属事业部')).toContainText('已撤销的事业部')
  await page.getByLabel('客户简称').fill('云舍酒店')
  agreed.customerType = 2
  const request = page.waitForRequest(/updateCustomer/)
  await save(page)
  const saved = Object.fromEntries(new URLSearchParams((await request).postData()!))
  // An empty ratio stays empty instead of becoming the first choice of the list, and a flag that
  // came as null is sent as 0.
  expect(saved).toMatchObject({
    comName: '云舍酒店',
    customerType: '2',
    'cusRef.sendProductRatio': '',
    'cusRef.businessUnitId': '4711',
    'cusRef.rebateFlag': '0',
    contractAmount: '500',
    allowAutoDeduct: '0',
    msgState: '1',
  })
  await answer(page, '保存成功')
})

test('what the server has refused is taken back, and doesn’t undo what a colleague decides', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('manager')
  const stored = { corpState: 3, deductionDayAmount: 0 }
  await page.route(/loadCompanyInfo\?/, async (route) => {
    const json = await (await route.fetch()).json()
    json.data.credentialName = '云舍'
    Object.assign(json.data.cusRef, stored)
    await route.fulfill({ json })
  })
  await open(`${screen}editCustomer`, { comId: 108 })
  const state = page.getByLabel('合作状态')
  await state.selectOption('终止合作')
  await sandbox.fault({ kind: 'refuse', path: 'updateCustomer', message: '还有未结清的账单' })
  await save(page)
  await answer(page, '还有未结清的账单')
  // Choosing the earlier state again makes the field count as untouched. So the 6 that a colleague
  // sets meanwhile is sent, and neither the refused choice nor the 3 with which the form was
  // opened.
  await state.selectOption('已签约')
  stored.corpState = 6
  await page.getByLabel('联系人').fill('沈佳佳')
  // A slip that is out of sight: nobody could put it right there.
  await page.getByLabel('预充值客户').check()
  await page.getByLabel('按天').check()
  await page.getByLabel('每天扣款金额').fill('12元')
  // Hides the daily amount with the slip in it. The form must neither stop at it nor send it: the
  // stored 0 goes out.
  await page.getByLabel('月结').check()
  const request = page.waitForRequest(/updateCustomer/)
  await save(page)
  const saved = Object.fromEntries(new URLSearchParams((await request).postData()!))
  expect(saved).toMatchObject({
    linkName: '沈佳佳',
    'cusRef.corpState': '6',
    'cusRef.deductionDayAmount': '0',
  })
  await answer(page, '保存成功')
})

test('a customer whose answer got lost isn’t added again under its corrected name', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  await signInAs('makerOwner')
  await open(`${screen}addCustomer`)
  await page.getByLabel('客户名称').fill(hotel)
  // The server has stored the customer, but the form doesn't learn of it. With a corrected name
  // the second attempt is no longer the same entry, so the form has to ask before it sends; here
  // the question is declined.
  await sandbox.breakdown({ kind: 'lost', path: 'saveCustomer' })
  expectError(/ERR_/)
  await save(page)
  await answer(page, '请再试一次')
  await sandbox.mend()
  await page.getByLabel('客户名称').fill(`${hotel}酒店`)
  await save(page)
  await answer(page, '继续保存会再存一份', '取消')
  await open(`${screen}listCustomer`)
  await expect(row(page, hotel)).toHaveCount(1)
})

test('a customer without terms is changed while its groups are refused: of the terms only what is entered is sent', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('manager')
  await open(`${screen}listCustomer`)
  await row(page, '太湖渔隐').click()
  // Set before the form is opened, since the groups are loaded with it. Their refusal must be told
  // without keeping the rest from being changed.
  await sandbox.breakdown({
    kind: 'refuse',
    path: 'loadComCustomerGroupList',
    message: '没有分组权限',
  })
  await page.getByRole('button', { name: '修改资料' }).click()
  await answer(page, '没有分组权限')
  await page.getByLabel('客户全称').fill('太湖渔隐客栈')
  await page.getByLabel('所属事业部').selectOption('湖州事业部')
  const request = page.waitForRequest(/updateCustomer/)
  await save(page)
  const saved = Object.fromEntries(new URLSearchParams((await request).postData()!))
  expect(saved).toMatchObject({ credentialName: '太湖渔隐客栈' })
  // Picks out the names that belong to the terms. The ^ holds for cusRef alone; the other two are
  // found anywhere in a name. Just the unit that was chosen may be left.
  const terms = Object.keys(saved).filter((name) => /^cusRef|customerType|msgState/.test(name))
  expect(terms).toEqual(['cusRef.businessUnitId'])
  // The server turns the change down, which doesn't matter here: the test is about what was sent.
  await answer(page, '此公司不是您的客户')
})

test('a maker without units and groups changes a customer, and sees no terms of washing', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('makerOwner')
  await open(`${screen}listCustomer`)
  await row(page, '绍兴白鹭').click()
  await page.getByLabel('客户全称').fill('绍兴白鹭洗涤服务有限公司')
  await expect(page.getByLabel('配货比例')).toBeHidden()
  await page.getByLabel('返还利息').check()
  await save(page)
  await answer(page, '保存成功')
  // The row is opened a second time, so the tick is what the server has stored and not what was
  // left in the form.
  await row(page, '绍兴白鹭').click()
  await expect(page.getByLabel('返还利息')).toBeChecked()
})

test('customers are found by unit and group, also while no group is known, pinned, stopped and restored', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('manager')
  await open('company/comBusinessUnit/listComBusinessUnit')
  await row(page, '湖州事业部').click()
  await expect(page.getByRole('button', { name: '湖州事业部' })).toBeVisible()
  await expect(row(page, '安吉云溪民宿')).toBeVisible()
  // The visible customer is awaited before the absent one is checked, as a list that is still
  // loading has no rows either.
  await expect(row(page, '北高峰')).toHaveCount(0)
  await page.getByRole('button', { name: '星级酒店' }).click()
  await expect(row(page, '安吉云溪民宿')).toHaveCount(0)

  await open(`${screen}listCustomer`)
  const swiped = (name: string) => page.locator('.swipe-row', { hasText: name })
  // A subsidiary's customers are its own to stop.
  await expect(swiped('太湖渔隐').getByRole('button', { name: '停用' })).toHaveCount(0)

  // The refusal stays in force for the rest of the test, so pinning, stopping and restoring all
  // have to work without the groups.
  await sandbox.breakdown({ kind: 'refuse', path: 'loadComCustomerGroupList' })
  await open(`${screen}listCustomer`)
  await swiped('北高峰').getByRole('button', { name: '置顶' }).click()
  await expect(swiped('北高峰').getByRole('button', { name: '取消置顶' })).toBeVisible()
  await swiped('北高峰').getByRole('button', { name: '停用' }).click()
  await answer(page, '确定要停用这个客户吗？')
  await expect(row(page, '北高峰')).toHaveCount(0)

  await page.getByRole('button', { name: '查看已删除客户' }).click()
  await swiped('北高峰').getByRole('button', { name: '恢复' }).click()
  await answer(page, '确定要恢复启用这个客户吗？')
  await expect(row(page, '北高峰')).toHaveCount(0)
  // Asked of the server itself: under B, the first letter of the name in pinyin, stands exactly
  // one customer, so it came back and wasn't doubled.
  const { data } = await ask(page, '/company/companyInfo/ajax/listCustomer')
  expect(data.B).toHaveLength(1)
})

test.describe('in the app', () => {
  test.use(withTray)

  test('detail and list show what was changed in the windows above them', async ({
    client,
    signInAs,
    open,
  }) => {
    await signInAs('manager')
    await open(`${screen}listCustomer`)
    await client.locator('.list-item', { hasText: '99号公馆' }).click()
    await client.getByRole('button', { name: '修改资料' }).click()
    // Both names get the same value, so the check holds whichever of them the detail and the list
    // show.
    await client.getByLabel('客户全称').fill('清波公馆')
    await client.getByLabel('客户简称').fill('清波公馆')
    await client.getByRole('button', { name: '保存' }).click()
    await answer(client, '保存成功')
    await expect(client.locator('.row', { hasText: '公司名称' })).toContainText('清波公馆')
    // Back closes the window above the list. The list isn't opened again by the test, so it has to
    // take in the new name by itself, as the tabs do with the new group below.
    await client.locator('.title-back').click()
    await expect(client.locator('.list-item', { hasText: '清波公馆' })).toBeVisible()

    await client.getByRole('button', { name: '更多' }).click()
    await client.getByRole('button', { name: '客户分组管理' }).click()
    await client.getByRole('button', { name: '添加' }).click()
    await client.getByLabel('分组名称').fill('医院')
    await client.getByRole('button', { name: '保存' }).click()
    await answer(client, '保存成功')
    await expect(client.getByText('医院')).toBeVisible()
    await client.locator('.title-back').click()
    await expect(client.locator('#tabs').getByText('医院')).toBeVisible()
  })
})
