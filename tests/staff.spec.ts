// The people of a company and its departments: taken on, changed, stopped, and what each of them then sees.
import type { Page } from '@playwright/test'
import type { StaffInfo } from '#business/staff'
import { expect, test } from './fixtures'
import { answer, ask } from './steps'

/**
 * Matches by part of the text, so a name must not occur in another person's or department's item.
 * Looked up anew at each use, it also serves to show that somebody has gone from a list.
 */
const row = (page: Page, name: string) => page.locator('li', { hasText: name })
const save = (page: Page) => page.getByRole('button', { name: '保存' }).click()

/** Everybody in the company, by name, as the server knows them. */
async function staff(page: Page, query = {}): Promise<Record<string, StaffInfo>> {
  // The reply holds groups of people, which are flattened into one list and keyed by name. Of two
  // people with the same name the later would replace the earlier. Without a query the call names
  // no company; the tests use that to compare the signed-in user's own staff before and after.
  const call = '/company/staffInfo/ajax/loadStaffInfoListForManage'
  const { data } = await ask(page, call, query)
  const all = Object.values(data).flat() as StaffInfo[]
  return Object.fromEntries(all.map((each) => [each.nickname, each]))
}

/**
 * First step of adding somebody. What the second step shows depends on the number: fields for a
 * new account, or the name of whoever has one already.
 */
async function enterNumber(page: Page, mobile: string) {
  await page.getByLabel('手机号').fill(mobile)
  await page.getByRole('button', { name: '下一步' }).click()
}

/**
 * Fills in the login page as it stands. The button's name is matched exactly, so that others which
 * merely contain the word don't count.
 */
async function signIn(page: Page, mobile: string, password: string) {
  await page.getByPlaceholder('请输入手机号').fill(mobile)
  await page.getByPlaceholder('请输入登录密码').fill(password)
  await page.getByRole('button', { name: '登录', exact: true }).click()
}

// Two people are at work at the same time: the manager adds, renames, stops and restores the
// driver, while the driver signs in with a session of their own and meets the effect of each step.
test('a driver with two roles in two departments sees what is theirs, and is refused once stopped', async ({
  page,
  browser,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  await open('company/staffInfo/listStaffInfo')
  // The whole staff before the change. After the renaming it must be the same again, apart from
  // the one who was added.
  const before = await staff(page)
  await page.getByRole('button', { name: '添加' }).click()
  await enterNumber(page, '12900001234')
  await answer(page, '请输入正确的手机号！')
  // The blanks around the number are on purpose. The login name checked further down has none, and
  // the driver signs in without them.
  await enterNumber(page, ' 13900001234 ')
  await page.getByLabel('密码').fill('secret')
  await page.getByLabel('姓名').fill('何师傅')
  await page.getByLabel('部门').click()
  await page.getByRole('dialog').getByText('收洗部').click()
  await page.getByRole('dialog').getByText('配送部').click()
  await page.getByRole('button', { name: /确定/ }).click()
  await page.getByLabel('收货员').check()
  await page.getByLabel('入库员').check()
  await save(page)
  await expect(row(page, '何师傅')).toContainText('收货员')

  // A page made by the browser itself gets its own context with its own cookies, so signing in
  // here doesn't sign the manager out.
  const driver = await browser.newPage()
  await driver.goto('/html/member/login.html')
  await signIn(driver, '13900001234', 'secret')
  // The buttons for the driver's work are awaited first. After them, the missing staff management
  // means that it isn't offered, not that the page is still loading.
  await expect(driver.getByRole('button', { name: '领单配送' })).toBeVisible()
  await expect(driver.getByRole('button', { name: '洗净入库' })).toBeVisible()
  await expect(driver.getByRole('button', { name: '员工管理' })).toHaveCount(0)

  // Only the name changes: departments and roles stay.
  await row(page, '何师傅').locator('.list-item').click()
  await expect(page.getByLabel('部门')).toHaveValue('收洗部,配送部')
  await page.getByLabel('部门').click()
  // Opening the choice and confirming it unchanged must keep both departments, so the dialog has
  // to start with them ticked.
  await expect(page.getByRole('dialog').getByRole('checkbox', { checked: true })).toHaveCount(2)
  await page.getByRole('button', { name: /确定/ }).click()
  await page.getByLabel('姓名').fill('何志刚')
  await save(page)
  await expect(row(page, '何志刚')).toBeVisible()
  // Takes the new one out by name and leaves the others, who must equal the staff of before.
  // Changing one person touches nobody else.
  const { 何志刚: added, ...others } = await staff(page)
  expect(others).toEqual(before)
  expect(added).toMatchObject({ deptName: '收洗部,配送部', loginName: '13900001234' })
  // Sorted, since the order in which roles are listed doesn't matter here.
  expect(added!.roleName.split(',').sort()).toEqual(['ROLE_RECEIVING', 'ROLE_WAREHOUSING'])

  await row(page, '何志刚').getByRole('button', { name: '停用' }).click()
  await answer(page, '确定要停用这个员工吗？')
  await expect(row(page, '何志刚')).toHaveCount(0)
  // The driver was signed in when the stop came. The next page must already be refused, and
  // signing in again with the right password then tells why.
  await driver.goto('/html/member/ucenter.html')
  await answer(driver, '登录超时')
  await signIn(driver, '13900001234', 'secret')
  await expect(driver.getByText('您的账号已停用，请联系公司管理员！')).toBeVisible()

  // Somebody who is stopped still belongs to the company. Adding the number again is refused, and
  // the form stays open with its fields.
  await page.getByRole('button', { name: '添加' }).click()
  await enterNumber(page, '13900001234')
  await save(page)
  await answer(page, '此员工已经在公司里')
  await expect(page.getByLabel('收货员')).toBeVisible()
  await open('company/staffInfo/listDeleteStaff')
  await row(page, '何志刚').getByRole('button', { name: '恢复' }).click()
  await answer(page, '确定要恢复启用这个员工吗？')
  await expect(row(page, '何志刚')).toHaveCount(0)
  // The driver's page is still at the login, where the refusal left it. The same password works
  // again after the restoring.
  await signIn(driver, '13900001234', 'secret')
  await expect(driver.getByRole('button', { name: '领单配送' })).toBeVisible()
})

// Types a known number, then an unknown one, then the known one again. The password and name
// entered for the unknown number must not reach the account of the person who already has one.
test('whoever has an account keeps name and password, also when another number was entered between', async ({
  page,
  sandbox,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  await open('company/staffInfo/addStaffInfo')
  await enterNumber(page, '13800002001')
  // The account's name is shown in place of fields, and no password is asked for.
  await expect(page.getByText('沈佳怡')).toBeVisible()
  await expect(page.getByLabel('密码')).toBeHidden()
  await page.getByRole('button', { name: '上一步' }).click()
  await enterNumber(page, '13900001234')
  await page.getByLabel('密码').fill('secret')
  await page.getByLabel('姓名').fill('新人')
  await page.getByRole('button', { name: '上一步' }).click()
  // The lookup fails for this one try. Until it is known whose number this is, there must be
  // nothing to save, as the fields on hand were those of a different person.
  await sandbox.fault({ kind: 'refuse', path: 'checkLoginName', message: '暂时无法查询' })
  await enterNumber(page, '13800002001')
  await answer(page, '暂时无法查询')
  await expect(page.getByRole('button', { name: '保存' })).toHaveCount(0)
  // The number is still in its field, so going on is enough for a second try.
  await page.getByRole('button', { name: '下一步' }).click()
  await expect(page.getByText('沈佳怡')).toBeVisible()
  // Listening starts before the click, because the request could otherwise be gone before anybody
  // waits for it.
  const request = page.waitForRequest(/saveStaffInfo/)
  await save(page)
  const sent = new URLSearchParams((await request).postData()!)
  // Exactly these four keys may be sent. A password or a name left over from the other number
  // would show up as a fifth.
  expect([...sent.keys()].sort()).toEqual(['checkState', 'deptId', 'loginName', 'staffId'])
  await page.getByPlaceholder('搜索员工').fill('沈佳怡')
  await expect(row(page, '沈佳怡')).toBeVisible()
  // With the password that she had.
  await sandbox.login('hotelOwner')
})

// Checks two things that the form could spoil: the founder can be neither stopped nor deleted, and
// a head who swaps one role for another remains head.
test('the founder stays what they are, and a department head heads on after a change of other roles', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  await open('company/staffInfo/listStaffInfo')
  await expect(row(page, '陈国平').getByRole('button', { name: '停用' })).toHaveCount(0)
  await row(page, '陈国平').locator('.list-item').click()
  // This mark of the founder is awaited first, so that the missing delete button is judged on a
  // loaded page.
  await expect(page.getByText('公司创建人')).toBeVisible()
  await expect(page.getByRole('button', { name: '删除' })).toHaveCount(0)
  await page.goBack()
  await row(page, '黄建军').locator('.list-item').click()
  await page.getByLabel('收货员').uncheck()
  await page.getByLabel('配货员').check()
  await save(page)
  await expect(row(page, '黄建军')).toContainText('配货员')
  await row(page, '许文').locator('.list-item').click()
  await page.getByLabel('配货员').check()
  await save(page)
  // The brackets are part of the text looked for: the role stands alone between them.
  await expect(row(page, '许文')).toContainText('（配货员）')
  const { 黄建军: head } = await staff(page)
  // The form swapped receiving for order picking. The role of department head was not touched
  // there and must come through the saving beside the new one.
  expect(head!.roleName.split(',').sort()).toEqual(['ROLE_DEPT_MANAGER', 'ROLE_ORDERPICKER'])
})

// The manager works on a customer's staff from the laundry's own account. Whatever is done there,
// the laundry's list must be the same at the end, even for a driver who was added to and removed
// from both views by one number.
test("a washing company lets somebody in at its customer, and touches none of its own people's places", async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  await open('company/companyInfo/showCustomer', { comId: 109 })
  // The laundry's own people, although the page shows a customer: the call names no company.
  const before = await staff(page)
  await page.getByRole('button', { name: '员工管理' }).click()
  await row(page, '阮清').getByRole('button', { name: '同意加入' }).click()
  await expect(row(page, '阮清').getByRole('button', { name: '同意加入' })).toHaveCount(0)
  await row(page, '阮清').locator('.list-item').click()
  // Once let in, the person can be deleted like others on the staff, which shows that the approval
  // has reached the form as well.
  await expect(page.getByRole('button', { name: '删除' })).toBeVisible()
  await page.goBack()

  // The driver works there, too, from now on, and then no more.
  await page.getByRole('button', { name: '添加' }).click()
  await page.getByRole('button', { name: '添加员工' }).click()
  await enterNumber(page, '13800001008')
  await page.getByLabel('部门').click()
  await page.getByRole('dialog').getByText('客房部').click()
  await page.getByRole('button', { name: /确定/ }).click()
  await page.getByLabel('入库员').check()
  await save(page)
  await row(page, '赵强').locator('.list-item').click()
  // The form shows the place at the customer, not the department that the driver has in the
  // laundry.
  await expect(page.getByLabel('部门')).toHaveValue('客房部')
  await page.getByRole('button', { name: '删除' }).click()
  await answer(page, '确定要删除吗？')
  // Awaiting somebody who stays makes sure that the list is there before the driver is missed in
  // it.
  await expect(row(page, '曹明')).toBeVisible()
  await expect(row(page, '赵强')).toHaveCount(0)
  expect(await staff(page)).toEqual(before)
})

// Follows a department from its making to its end: people join it, one becomes head, and on
// deletion they move to an heir. The same is then done for a department of a customer.
test('a department gets people and a head, and passes on what it had when it goes', async ({
  page,
  sandbox,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  await open('company/deptInfo/listDeptInfo')
  // Leaves the form after saving without waiting for an outcome, because the second call with the
  // same name is meant to be held up by a question.
  const add = async (name: string) => {
    await page.getByRole('button', { name: '添加' }).click()
    await page.getByLabel('部门名称').fill(name)
    await page.getByLabel('出库配送').check()
    await save(page)
  }
  await add('夜班')
  await answer(page, '保存成功')
  await add('夜班')
  // Cancelling leaves the form open with what was entered, so changing the name is enough to save
  // it as another department.
  await answer(page, '已经有名称为“夜班”的部门', '取消')
  await page.getByLabel('部门名称').fill('早班')
  await save(page)
  await answer(page, '保存成功')

  await row(page, '夜班').getByRole('button', { name: '员工管理' }).click()
  await expect(page.getByRole('heading', { name: '夜班员工管理' })).toBeVisible()
  await page.getByRole('button', { name: '添加' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '请选择要添加的员工！')
  await page.getByRole('dialog').getByText('孙丽').click()
  // Refuses the first try. The second confirms without choosing again, so the dialog must have
  // kept the person who was picked.
  await sandbox.fault({ kind: 'refuse', path: 'saveStaffToDept', message: '人数已满' })
  await page.getByRole('button', { name: /确定/ }).click()
  await answer(page, '人数已满')
  await page.getByRole('button', { name: /确定/ }).click()
  await answer(page, '添加成功！')
  // Remembered before she becomes head, to be compared once the department is gone.
  const { roleName } = (await staff(page)).孙丽!
  await row(page, '孙丽').getByRole('button', { name: '设为负责人' }).click()
  await answer(page, '确认要设置为部门负责人吗？')
  await expect(row(page, '孙丽').getByRole('button', { name: '取消负责人' })).toBeVisible()
  // The new department is added behind the old one and doesn't replace it.
  expect((await staff(page)).孙丽).toMatchObject({ deptName: '水洗车间,夜班' })

  await page.goBack()
  // Deleting takes three steps: a first question, the choice of the department that inherits, and
  // a warning to confirm. The heir must exist and be a different department.
  const remove = async (name: string, heir: string) => {
    await row(page, name).getByRole('button', { name: '删除' }).click()
    await answer(page, '确定要删除吗？')
    await page.getByRole('dialog').getByText(heir).click()
    await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
    await answer(page, /警告.*请再次确认是否删除该部门？/s)
    await expect(row(page, name)).toHaveCount(0)
  }
  await remove('夜班', '早班')
  // She heads nothing any more.
  expect((await staff(page)).孙丽).toMatchObject({ deptName: '水洗车间,早班', roleName })
  await row(page, '水洗车间').getByRole('button', { name: '删除' }).click()
  await answer(page, '确定要删除吗？')
  // Four other departments are offered as heirs. The dialog is left without an answer, so this
  // department stays.
  await expect(page.getByRole('dialog').getByRole('radio')).toHaveCount(4)

  // Those of a customer are in the laundry's hands, too.
  await open('company/deptInfo/listDeptInfo', { comId: 109 })
  await remove('康体中心', '客房部')
})

// Two windows hold the same person's form, each with its own idea of what was ticked. A saving may
// carry over what was changed in that window, but must not bring back or drop what the other one
// has saved.
test('a right that was taken away meanwhile stays away, and what was ticked before somebody was let in is still to be saved', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('owner')
  await open('company/staffInfo/listStaffInfo')
  await row(page, '林晓燕').locator('.list-item').click()
  await expect(page.getByLabel('管理员')).toBeChecked()
  // Opened in the same context, so both windows share one sign-in. The first form was loaded
  // before and still shows the administrator's box ticked after the other has cleared it.
  const other = await page.context().newPage()
  await other.goto(page.url())
  await other.getByLabel('管理员').uncheck()
  await save(other)
  // Asked repeatedly until the other window's saving has arrived. If this one saved earlier, the
  // test would no longer be about an outdated form.
  await expect.poll(async () => (await staff(page)).林晓燕!.roleName).toBe('ROLE_USER')
  // Changes the name alone. Were all ticks sent as they stand on the screen, the right taken away
  // in the other window would return.
  await page.getByLabel('姓名').fill('林小燕')
  await save(page)
  await expect(row(page, '林小燕')).toBeVisible()
  expect((await staff(page)).林小燕).toMatchObject({ roleName: 'ROLE_USER' })

  // What both have added holds.
  const join = async (client: Page, dept: string) => {
    // Adds one department to those already ticked and closes the choice; saving is left to the
    // caller, so that both forms can be filled in before either is saved.
    await client.getByLabel('部门').click()
    await client.getByRole('dialog').getByText(dept).click()
    await client.getByRole('button', { name: /确定/ }).click()
  }
  await row(page, '林小燕').locator('.list-item').click()
  await page.getByLabel('收货员').check()
  await join(page, '收洗部')
  // Loaded while the first window's additions are still unsaved, so neither form knows of the
  // other's.
  await other.goto(page.url())
  await other.getByLabel('入库员').check()
  await join(other, '配送部')
  await save(other)
  // Fixes the order: the other window's role has to be on the server before this window saves over
  // it.
  await expect.poll(async () => (await staff(page)).林小燕!.roleName).toMatch('WAREHOUSING')
  await save(page)
  await expect(row(page, '林小燕')).toContainText('入库员')
  await expect(row(page, '林小燕')).toContainText('收货员')
  // Both departments are there, with the one saved first in front.
  expect((await staff(page)).林小燕!.deptName).toMatch(/配送部.*收洗部/)

  await page.getByPlaceholder('搜索员工').fill('邹平')
  await row(page, '邹平').locator('.list-item').click()
  // Ticked before the person is let in. Approval changes the form to that of somebody on the
  // staff, and the tick must survive this, ready to be saved.
  await page.getByLabel('收货员').check()
  await page.getByRole('button', { name: '同意加入' }).click()
  await expect(page.getByRole('button', { name: '删除' })).toBeVisible()
  await expect(page.getByLabel('收货员')).toBeChecked()
})
