// Answers get lost in a laundry. Whatever is done then, nothing is stored twice, nothing is kept from being stored, and
// the user is told what is known.
import type { Page } from '@playwright/test'
import { atRest } from './atRest'
import { expect, test } from './fixtures'
import { mobileOf } from './sandbox'
import {
  answer,
  countDozen,
  endLogin,
  picker,
  signIn,
  unitNames,
  workFor,
  workOrders,
} from './steps'

const screen = 'washing/workOrderInfo/'

// Runs before the hooks and bodies of all tests here, as lost answers show up in the browser as
// ERR_ failures. A test that provokes something else announces that in addition, like the 401
// further down.
test.beforeEach(({ expectError }) => expectError(/ERR_/))

test.describe('an order whose answer got lost', () => {
  const customer = '富春桃源度假村'
  // 12 and 15 are the two quantities typed in these tests, so this picks their orders out of
  // whatever else is listed. A test that types another quantity has to add it here, or its order
  // isn't counted.
  const stored = async (page: Page) =>
    (await workOrders(page)).filter((order) => [12, 15].includes(order.totalQty))

  const write = async (page: Page) => {
    await page.locator('.choice', { hasText: '配送部' }).click()
    await picker(page).getByText(customer, { exact: true }).click()
    await page.locator('[name=getCount]').first().fill('12')
  }

  test.beforeEach(async ({ signInAs, open, page }) => {
    await signInAs('driver')
    await open(`${screen}addWorkOrderInfo`)
    await write(page)
  })

  // Ends with the second question confirmed, which sends the order. What comes up after that
  // differs from test to test and is left for the caller to answer.
  const save = async (page: Page) => {
    await page.locator('#btnSave').click()
    await answer(page, '还没有上传底单照片')
    await answer(page, '确定要提交该工单吗')
  }

  test('is stored once, and whoever taps again learns that it is', async ({ page, sandbox }) => {
    await sandbox.breakdown({ kind: 'lost', path: 'saveWorkOrderInfo' })
    await save(page)
    // The s flag lets the dot match line breaks too, so the two parts of the message may stand on
    // different lines.
    await answer(page, /网络错误.*请再试一次，不会重复执行/s)
    await page.locator('.title-back').click()
    // 取消 stays on the page. Leaving would be allowed, but the user is warned first that nobody
    // knows whether the order was stored.
    await answer(page, '可能已经保存，也可能没有', '取消')
    await sandbox.mend()
    // The phone has put the page away meanwhile.
    await page.reload()
    await save(page)
    await answer(page, '此次提交已经保存成功')
    await answer(page, '工单提交成功')
    await expect(page).toHaveURL(/listWorkOrderInfo/)
    await expect(page.locator('.list-item').first()).toContainText(customer)
    expect(await stored(page)).toHaveLength(1)
  })

  test('is stored once, also when the browser repeats it by itself', async ({ page }) => {
    // The request goes to the server twice, and the page gets to see the second answer alone. The
    // first one has stored the order, so the second has to say that it is there already.
    await page.route(/saveWorkOrderInfo/, async (route) => {
      await route.fetch()
      await route.fulfill({ response: await route.fetch() })
    })
    await save(page)
    await answer(page, '此次提交已经保存成功')
    await answer(page, '工单提交成功')
    await expect(page).toHaveURL(/listWorkOrderInfo/)
    expect(await stored(page)).toHaveLength(1)
  })

  test('is not joined by a corrected one unasked', async ({ page, sandbox }) => {
    await sandbox.breakdown({ kind: 'lost', path: 'saveWorkOrderInfo' })
    await save(page)
    await answer(page, '请再试一次')
    await sandbox.mend()
    // The order with 12 was stored although its answer got lost. With 15 this is a different
    // order, and saving it is no mere repetition, so the page has to ask.
    await page.locator('[name=getCount]').first().fill('15')
    await save(page)
    await answer(page, '继续保存会再存一份', '取消')
    // Still the one with 12: cancelling has sent nothing that was stored. After 再存一份 there are
    // two, 12 and 15.
    expect(await stored(page)).toHaveLength(1)
    await save(page)
    await answer(page, '继续保存会再存一份', '再存一份')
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
  // The first request does change the password, so linen2024 is wrong from then on. A plain
  // repetition would be refused for that, and the user would believe that the old password still
  // holds.
  await sandbox.fault({ kind: 'lost', path: 'updateStaffPwd' })
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '此次提交')
  await page.waitForURL(/ucenter/)
  // Signing in with the new password proves that the change was really made, not just reported.
  await open('member/login')
  await page.getByPlaceholder('请输入手机号').fill(mobileOf('driver'))
  await page.getByPlaceholder('请输入登录密码').fill('fresh')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.waitForURL(/ucenter/)
})

test('after a lost answer and another password, the user learns that the first one may hold', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  expectError('ERR_EMPTY_RESPONSE')
  await signInAs('driver')
  await open('member/resetPassword')
  // Leaves the original password alone, since the test has to fill that in separately: linen2024
  // at first, later the one that the lost request has set.
  const change = async (password: string) => {
    await page.getByLabel('请输入新密码').fill(password)
    await page.getByLabel('请再次输入新密码').fill(password)
    await page.getByRole('button', { name: '保存' }).click()
  }
  await page.getByLabel('请输入原密码').fill('linen2024')
  await sandbox.breakdown({ kind: 'lost', path: 'updateStaffPwd' })
  await change('first')
  await answer(page, '请再试一次')
  await sandbox.mend()
  await change('second')
  // The lost request has set first as the password, so linen2024 no longer fits. The bare refusal
  // would puzzle the user; the hint explains it, and with first as the original the change goes
  // through.
  await answer(page, /原密码不正确.*先前提交的内容可能已经保存/s)
  await page.getByLabel('请输入原密码').fill('first')
  await change('second')
  await expect(page.getByText('密码修改成功')).toBeVisible()
})

test('a change and a deletion are known as done although their answers got lost', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('manager')
  await open('company/comBusinessUnit/listComBusinessUnit')
  await open('company/comBusinessUnit/editComBusinessUnit', { id: 41 })
  await page.locator('#unitName').fill('萧山事业部')
  await sandbox.fault({ kind: 'lost', path: 'updateComBusinessUnit' })
  await page.locator('#btnSave').click()
  await answer(page, '此次提交')
  await answer(page, '保存成功')
  const row = page.locator('.list > li', { hasText: '萧山事业部' })
  await sandbox.fault({ kind: 'lost', path: 'updateState' })
  // dispatchEvent hands the click straight to the button, without the checks of a real click that
  // it is visible and not covered.
  await row.getByRole('button', { name: '删除' }).dispatchEvent('click')
  await answer(page, '删除')
  await answer(page, '此次提交')
  await expect(row).toHaveCount(0)
  // After the notice nothing more may be open: neither a second question nor an error from
  // repeating a deletion that was already done.
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
})

test('whoever is registered already learns that nothing new was made', async ({ page, open }) => {
  await open('member/reg')
  const fields = { loginName: mobileOf('manager'), smsCode: '123456', comName: '新开洗涤公司' }
  const passwords = { pwd: 'linen2024', confirmPwd: 'linen2024' }
  for (const [name, value] of Object.entries({ ...fields, ...passwords })) {
    await page.locator(`[name=${name}]`).fill(value)
  }
  await page.locator('#btnReg').click()
  await answer(page, '已经注册')
  // The refusal must not cost the user what was typed, so the form still has the company's name.
  await expect(page.locator('[name=comName]')).toHaveValue('新开洗涤公司')
})

test.describe('in the app', () => {
  test.use({ shell: 'handheld' })

  test('the list behind has what was stored without an answer', async ({
    client,
    page,
    signInAs,
    open,
    sandbox,
  }) => {
    await signInAs('manager')
    await open('company/deptInfo/listDeptInfo')
    await client.getByRole('button', { name: '添加' }).click()
    await client.locator('[name=deptName]').fill('夜班组')
    await sandbox.breakdown({ kind: 'lost', path: 'saveDeptInfo' })
    await client.locator('#btnSave').click()
    await answer(client, '请再试一次')
    await sandbox.mend()
    // The back button belongs to page, not to client: it is the shell's own, and the page inside
    // still gets to warn before it is left.
    await page.getByRole('button', { name: '返回' }).click()
    await answer(client, '可能已经保存')
    // The list was opened before the department existed. It has to be loaded again on the way
    // back, though the form never learned that its save succeeded.
    await expect(client.getByText('夜班组')).toBeVisible()
  })

  test('behind the menu of the next company nothing stays open but what is typed for the last one', async ({
    client,
    page,
    signInAs,
    open,
  }) => {
    const back = page.locator('.key-back')
    // Works from an open order form: the first back closes the question for the department, which
    // would cover the company button. It ends on the home menu, once that names the new company.
    const changeFromForm = async (company: string) => {
      await client.getByRole('dialog').filter({ hasText: '选择部门' }).waitFor()
      await back.click()
      await client.locator('#btnSelectCompany').click()
      await picker(client).getByText(company).click()
      await expect(client.locator('.home-company')).toContainText(company)
    }
    await signInAs('inTwoCompanies')
    await open('member/ucenter')
    await client.getByRole('button', { name: '回收洗涤' }).click()
    await client.getByText('手工填写').click()
    await client.getByRole('dialog').filter({ hasText: '打印机' }).waitFor()
    await back.click()
    await changeFromForm('绍兴白鹭')
    // Just the home menu is left. The form of the former company held nothing typed, so it was
    // closed with the change.
    await expect(page.locator('.window')).toHaveCount(1)
    await client.getByRole('button', { name: '回收洗涤' }).click()
    await client.locator('#note').fill('两袋抹布')
    await client.locator('#btnSave').click()
    await answer(client, '请至少选择一个客户')
    await expect(picker(client).getByText('杭州西溪云舍酒店')).toBeVisible()
    // Closes the customer picker that the refused save has opened. The form with the note stays
    // open beneath, which the rest of the test relies on.
    await back.click()

    // What is typed for the one company waits until its user has changed back.
    await client.getByText('手工填写').click()
    await changeFromForm('杭州净澜')
    // Leads from the home menu to the form with the note. Unlike the empty form before, it was
    // kept through the change of company.
    await back.click()
    await client.locator('#btnSave').click()
    await answer(client, '换了公司', '去首页换回')
    await workFor(client, '绍兴白鹭')
    await back.click()
    await expect(client.locator('#note')).toHaveValue('两袋抹布')
    await client.locator('#btnSave').click()
    // The question for a customer is back in place of the one about the company, so the form may
    // save again.
    await answer(client, '请至少选择一个客户')
  })
})

test('what was entered for one company is not saved for another', async ({
  page,
  context,
  signInAs,
  open,
}) => {
  await signInAs('inTwoCompanies')
  await open('company/comBusinessUnit/addComBusinessUnit')
  await page.locator('#unitName').fill('西区')
  // A second page of the same context shares the login. It can change the company without the
  // first page taking part, which goes on showing the old one.
  const other = await context.newPage()
  const goOverTo = async (company: string) => {
    await other.goto('/html/member/ucenter.html')
    await workFor(other, company)
  }
  await goOverTo('绍兴白鹭')
  await page.locator('#btnSave').click()
  await answer(page, '换了公司', '留在此页')
  expect(await unitNames(page)).not.toContain('西区')
  await goOverTo('杭州净澜')
  // The same page, neither reloaded nor filled in again, may save as soon as the login is back at
  // the company for which the entry was made.
  await page.locator('#btnSave').click()
  await answer(page, '保存成功')
  expect(await unitNames(page)).toContain('西区')
})

test('who comes back to the company of a half-written order, on its own page, goes on with it', async ({
  page,
  context,
  signInAs,
  open,
}) => {
  await signInAs('inTwoCompanies')
  await open('washing/workOrderInfo/addWorkOrderInfo')
  await countDozen(page)
  const other = await context.newPage()
  await other.goto('/html/member/ucenter.html')
  await workFor(other, '绍兴白鹭')

  await page.getByRole('button', { name: '提交工单' }).click()
  await answer(page, '换了公司', '留在此页')
  // The page keeps the company for which it was opened, although the login now works for 绍兴白鹭. The
  // user therefore picks the name that the page already shows, and this must still count as a
  // change.
  await expect(page.locator('#btnSelectCompany')).toContainText('杭州净澜')
  await page.locator('#btnSelectCompany').click()
  await picker(page).getByText('杭州净澜').click()
  // The page is loaded anew.
  await atRest(page)
  // The dozen counted before has come through the reload, so the order can be finished without
  // counting again.
  await expect(page.locator('#totalQty')).toHaveText('12')
  await page.getByRole('button', { name: '提交工单' }).click()
  await answer(page, '还没有上传底单照片')
  await answer(page, '确定要提交')
  await answer(page, '工单提交成功')
})

test('nothing is saved while nobody knows for which company, since a change of it got no answer', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('inTwoCompanies')
  await open('member/ucenter')
  const company = page.locator('.home-company')
  await company.click()
  const wanted = picker(page).getByText('绍兴白鹭')
  await wanted.waitFor()
  // Both have to fail: the change itself, and the question afterwards which company holds now. If
  // the second were answered, the doubt would be over. Each failure brings a message of its own,
  // hence two answers below.
  for (const path of ['chooseCompany', 'loadSelfStaffInfo']) {
    await sandbox.breakdown({ kind: 'lost', path })
  }
  await wanted.click()
  await answer(page, '网络错误')
  await answer(page, '网络错误')
  await sandbox.mend()
  await open('company/comBusinessUnit/addComBusinessUnit')
  await page.locator('#unitName').fill('西区')
  await page.locator('#btnSave').click()
  await answer(page, '可能已经换了公司', '去首页换回')
  // The change did reach the server, so the doubt was justified: 西区 would have been stored for the
  // wrong company.
  await expect(company).toContainText('绍兴白鹭')
  await workFor(page, '杭州净澜')
  await page.goBack()
  await page.locator('#btnSave').click()
  await answer(page, '保存成功')
  expect(await unitNames(page)).toContain('西区')
})

test('a home menu that has loaded ends that, also when it names no company', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('inTwoCompanies')
  await open('member/ucenter')
  await page.locator('.home-company').click()
  await sandbox.breakdown({ kind: 'lost', path: 'chooseCompany' })
  // Here the second question does get an answer, merely one that names no company. That is enough
  // to end the doubt, so the save below goes through without a word about the company.
  await sandbox.fault({ kind: 'absent', times: 0, path: 'loadSelfStaffInfo' })
  const loaded = page.waitForResponse(/loadSelfStaffInfo/)
  await picker(page).getByText('绍兴白鹭').click()
  await answer(page, '网络错误')
  await loaded
  await open('company/comBusinessUnit/addComBusinessUnit')
  await page.locator('#unitName').fill('西区')
  await page.locator('#btnSave').click()
  await answer(page, '保存成功')
})

test('a late answer doesn’t name the company that was left when the change of it got none', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('inTwoCompanies')
  await sandbox.fault({ kind: 'slow', delay: 4000, path: 'loadSelfStaffInfo' })
  const late = page.waitForResponse(/loadSelfStaffInfo/)
  // The page must be used before its first answer is in, so open may not wait for that. The
  // listener above is set up earlier still, to be sure of catching the response.
  await open('member/ucenter', {}, { beforeAnswers: true })
  const company = page.locator('.home-company')
  await company.click()
  await sandbox.breakdown({ kind: 'lost', path: 'chooseCompany' })
  await picker(page).getByText('绍兴白鹭').click()
  // This answer was asked for before the change and knows the former company. Checking after its
  // arrival shows that it doesn't overwrite what is displayed.
  await late
  await answer(page, '网络错误')
  await expect(company).toContainText('绍兴白鹭')
})

test('a product from the picker is stored once, also when its user has to sign in again', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  expectError(/401/)
  await signInAs('manager')
  await open('plug-in/testPlugin')
  const products = picker(page)
  const enter = async () => {
    await page.getByRole('button', { name: '选择商品' }).click()
    await products.getByRole('button', { name: '添加品类' }).click()
    await products.getByLabel('品类名称').fill('蚕丝被')
    await products.getByLabel('传统手工单').check()
  }
  const save = () => products.getByRole('button', { name: '确定' }).click()
  await enter()
  await sandbox.breakdown({ kind: 'lost', path: 'saveProductInfo' })
  await save()
  await answer(products, '请再试一次')
  await sandbox.mend()
  // The other name makes this a different product from the one already stored, so the page asks,
  // and cancelling stores nothing. Back at the old name, it is the first submission again.
  await products.getByLabel('品类名称').fill('真丝被')
  await save()
  await answer(products, '继续保存会再存一份', '取消')
  await endLogin(page)
  await products.getByLabel('品类名称').fill('蚕丝被')
  await save()
  await answer(products, '登录超时')
  await signIn(page, 'manager')
  // After signing in, everything is entered from the start. The values must equal those of the
  // lost request, because that is how the page can tell that the product is stored already.
  await enter()
  await save()
  await answer(products, '此次提交已经保存成功')
  await expect(products.locator('.list-item', { hasText: '蚕丝被' })).toHaveCount(1)
})
