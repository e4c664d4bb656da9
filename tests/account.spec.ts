// One's own profile, colleagues who are invited, and who looks after which customer.
import { join } from 'node:path'
import { expect, test } from './fixtures'
import { answer, ask, picker, pickerOk, register, upload } from './steps'

test('who changes name and picture finds them on the screen behind', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('driver')
  await open('member/setting')
  // Servers leave out what is 0.
  await page.evaluate(() => {
    // Taking `sex` out of the stored record makes it look like such an answer. The screen must
    // read the absent value as 0, which is why 男 is expected to be checked below.
    const { sex, ...record } = JSON.parse(localStorage.getItem('loginInfo')!)
    localStorage.setItem('loginInfo', JSON.stringify(record))
  })
  await page.getByText('赵强').click()
  await expect(page.getByLabel('男')).toBeChecked()
  const name = page.getByLabel('姓名')
  await expect(name).toHaveValue('赵强')
  await expect(page.getByLabel('手机号')).not.toBeEditable()
  await upload(page, '修改', join(import.meta.dirname, 'files/code.png'))
  await expect(page.locator('.portrait img')).toHaveAttribute('src', /upload\/picture/)
  await name.fill('赵大强')
  // The phone was locked meanwhile.
  await page.evaluate(() => {
    // The event tells the page that it is out of sight, and the reload then empties its memory.
    // Nothing has been saved yet, so the new name can come back only if the page kept what was
    // typed.
    document.dispatchEvent(new Event('visibilitychange'))
    location.reload()
  })
  await expect(name).toHaveValue('赵大强')
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('用户：赵大强')).toBeVisible()
  await expect(page.locator('.portrait img')).toHaveAttribute('src', /upload\/picture/)
})

test('a colleague is invited, sees as a guest which company it is, and waits to be let in', async ({
  signInAs,
  open,
  page,
  context,
  sandbox,
  expectError,
}) => {
  // The ids of the inviting manager and company are read up front, because the link is opened
  // later by somebody else and then by nobody signed in.
  const { staffId: stfid, comId: comid } = JSON.parse(await sandbox.login('manager'))
  const invitation = page.getByText('我是 林晓燕，请扫描二维码加入 杭州净澜布草洗涤有限公司')
  await signInAs('manager')
  await open('member/ucenter')
  await page.getByRole('button', { name: '邀请员工' }).click()
  await expect(invitation).toBeVisible()

  // The link leads to the company that invites, whoever opens it.
  await signInAs('hotelOwner')
  await open('company/staffInfo/invite', { stfid, comid })
  await expect(invitation).toBeVisible()
  // Without cookies and local storage the next visit is a guest's.
  await context.setStorageState({ cookies: [], origins: [] })
  // The request for the code fails once with 401. A guest must then get a button to try again, and
  // the second attempt shows the invitation without anything having been mended in between.
  await sandbox.fault({ kind: 'status', status: 401, path: 'getInviteQrCode' })
  expectError(/401/)
  await open('company/staffInfo/invite', { stfid, comid })
  await page.getByRole('button', { name: '重试' }).click()
  await expect(invitation).toBeVisible()

  const code = await page.getByRole('img', { name: '邀请二维码' }).getAttribute('src')
  // The picture's own address carries the text of the code in its `text` parameter. Opening that
  // is what scanning the code would do.
  await page.goto(new URL(code!).searchParams.get('text')!)
  await page.getByLabel('姓名').fill('韩梅梅')
  await register(page, sandbox, '13912345678')
  await answer(page, '保存成功')

  await signInAs('manager')
  await open('member/setting')
  const { data } = await ask(page, '/company/staffInfo/ajax/loadStaffInfoListForManage')
  // The list is grouped by initial, so 韩梅梅 is found under H. A `checkState` of 0 means that she
  // has registered but hasn't been let in yet.
  expect(data.H).toContainEqual(expect.objectContaining({ nickname: '韩梅梅', checkState: 0 }))
})

test('customers are given to a salesperson, who sees them, and one is taken away', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  // The lost answer further down shows up in the browser as this error, so it is announced before
  // anything can cause it.
  expectError('ERR_EMPTY_RESPONSE')
  const rows = page.locator('.letter-list li')
  const names = ['安吉云溪民宿', '东篱公寓']
  await signInAs('manager')
  await open('company/staffInfo/listStaffInfo_dept', { deptId: 604 })
  await page.locator('.list-item', { hasText: '郑凯' }).getByText('设置客户').click()
  await expect(page.getByRole('heading', { name: '郑凯的客户' })).toBeVisible()
  await expect(rows).toHaveCount(1)

  await page.getByRole('button', { name: '添加' }).click()
  // Confirming with nothing chosen must ask for a customer and leave the picker open for the next
  // step.
  await pickerOk(page).click()
  await answer(page, '请选择客户')
  await picker(page).getByText(names[0]!).click()
  await expect(picker(page).getByText('杭州西溪云舍酒店')).toHaveCount(0)
  await sandbox.fault({ kind: 'refuse', path: 'saveStaffCustomer', message: '请稍后再试' })
  await pickerOk(page).click()
  await answer(page, '请稍后再试')
  // Unlike the refusal before, a lost answer leaves the work done: the server stores the customer,
  // and the screen can't know it. It lasts until `mend()`.
  await sandbox.breakdown({ kind: 'lost', path: 'saveStaffCustomer' })
  await pickerOk(page).click()
  await answer(page, '请再试一次')
  await sandbox.mend()
  // The first one is theirs by now.
  await picker(page).getByText(names[1]!).click()
  // Both names are chosen now, and the server refuses because the first is bound already. The
  // picker must drop that one and keep the other: two chosen less one bound gives the 1 on the
  // button, and confirming again stores the rest.
  await pickerOk(page).click()
  await answer(page, '已经绑定')
  await expect(picker(page).getByText(names[0]!)).toHaveCount(0)
  await expect(pickerOk(page)).toHaveText('确定（1）')
  await pickerOk(page).click()
  await expect(rows).toHaveCount(4)
  await expect(rows.first()).toContainText('销售业务客户')

  await rows.filter({ hasText: names[0]! }).getByRole('button', { name: '删除' }).click()
  await answer(page, '删除成功')
  await expect(rows).toHaveCount(3)

  await signInAs('sales')
  await open('company/companyInfo/listStaffCustomer')
  await page.getByRole('button', { name: '销售业务客户' }).click()
  await expect(rows).toHaveCount(3)
  // The salesperson sees the same three rows as the manager, but may neither add nor remove.
  await expect(page.getByRole('button', { name: /添加|删除/ })).toHaveCount(0)
  await rows.filter({ hasText: names[1]! }).click()
  await expect(page.getByRole('heading', { name: '客户信息' })).toBeVisible()
})

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })

  test('a tap on the picture takes over name and picture from there', async ({
    signInAs,
    open,
    page,
    context,
    baseURL,
  }) => {
    await signInAs('driver')
    // The cookie tells the sandbox which WeChat user is holding the phone. Playwright needs an
    // address for it, since a cookie belongs to a site.
    await context.addCookies([{ name: 'sandbox-wechat', value: 'wx-zhaoqiang', url: baseURL! }])
    await open('company/staffInfo/editSelfInfo')
    await page.locator('.portrait').click()
    await expect(page.getByLabel('姓名')).toHaveValue('微信用户')
  })
})
