// Coming back to a screen: it shows what holds by then, to whoever works there now, in their language.
import type { Page } from '@playwright/test'
import { atRest } from './atRest'
import { expect, test } from './fixtures'
import { mobileOf } from './sandbox'
import {
  answer,
  approve,
  ask,
  countDozen,
  endLogin,
  picker,
  signIn,
  smsCode,
  workFor,
  writeBlankOrder,
} from './steps'

/**
 * An edit form with few fields, shared by the tests about typed text and about a record that is
 * gone.
 */
const form = 'company/comBusinessUnit/editComBusinessUnit'

/**
 * A flag that is left out means false, because the test lays these over three values that are
 * false. A moment therefore names just what must happen, and the rest is checked not to happen.
 */
interface Meanwhile {
  /** In another tab, which shows the same record. */
  act: (tab: Page) => Promise<unknown>
  /** The page is loaded anew, its record is, and what was typed still stands there. */
  page?: boolean
  record?: boolean
  typed?: boolean
}

/**
 * The keys become part of the test titles. One of them is also looked up by name further down, so
 * renaming it means changing it there too.
 */
const moments: Record<string, Meanwhile> = {
  'nothing has happened': { act: async () => {}, typed: true },
  'something was stored': {
    // Changes another field than the one typed in the first tab. The record must be fetched again,
    // and the typed name has to survive that.
    act: async (tab) => {
      await tab.locator('#description').fill('东边的')
      await tab.locator('#btnSave').click()
      await answer(tab, '保存成功')
    },
    record: true,
    typed: true,
  },
  'another language was chosen': {
    // Tabs of one context share localStorage, so the first tab finds the new language there when
    // it comes back.
    act: (tab) => tab.evaluate(() => localStorage.setItem('lng', 'en')),
    page: true,
    record: true,
    typed: true,
  },
  'the user works for another company': {
    // Neither a reload nor a request for the record is expected here: the form stays as it was
    // left.
    act: async (tab) => {
      await tab.goto('/html/member/ucenter.html')
      await workFor(tab, '绍兴白鹭')
    },
    typed: true,
  },
  'somebody else has signed in': {
    // The home screen is awaited so that the new login is complete before the first tab comes
    // back. `typed` is missing on purpose: the manager must not see what the other user wrote.
    act: async (tab) => {
      await tab.evaluate(() => localStorage.clear())
      await tab.goto('/html/member/login.html')
      await signIn(tab, 'manager')
      await expect(tab.locator('.home-company')).toBeVisible()
    },
    page: true,
    record: true,
  },
}

/** No headless browser keeps pages. This one stays in its tab instead, and hears what a kept one hears. */
async function comeBack(page: Page) {
  // `persisted` is how a browser tells a page that it was kept and not loaded again. The event
  // goes to the window, where the listeners for it are.
  await page.evaluate(() => {
    dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }))
  })
  // What the page does in response has to be finished before a test looks at it, or a reload still
  // under way would be missed.
  await atRest(page)
}

for (const [what, { act, ...expected }] of Object.entries(moments)) {
  test(`a page that the browser shows as it was left, once ${what}`, async ({
    page,
    context,
    signInAs,
    open,
  }) => {
    await signInAs('inTwoCompanies')
    await open('member/setting')
    const units = await ask(page, '/company/comBusinessUnit/ajax/loadComBusinessUnitList')
    // The form needs a unit of the company that the user works for, so its id is taken from the
    // list and not written down here.
    await open(form, { id: units.data.entities[0].id })
    await page.locator('#unitName').fill('西区')
    // What is typed is kept in the history entry, from which a reloaded page can fill the form
    // again. The test may go on only once it has arrived there.
    await page.waitForFunction(() => JSON.stringify(history.state).includes('西区'))
    // The class exists just in this document. If it is missing later, the page was loaded anew.
    await page.evaluate(() => document.body.classList.add('as-left'))
    const tab = await context.newPage()
    await tab.goto(page.url())
    await act(tab)

    // Listening starts after the other tab has acted and covers this page alone, so the flag shows
    // what coming back has caused.
    let isRecordAsked = false
    page.on('request', (request) => {
      isRecordAsked ||= request.url().includes('loadComBusinessUnit')
    })
    await comeBack(page)
    const name = page.locator('#unitName')
    // The three results are compared as one object, so a failure shows all of them together.
    expect({
      page: !(await page.locator('.as-left').count()),
      record: isRecordAsked,
      typed: (await name.inputValue()) === '西区',
    }).toEqual({ page: false, record: false, typed: false, ...expected })
    // What follows concerns the one moment in which the typed text had to vanish: it was held back
    // from the other user, not thrown away, and returns with its owner.
    if (expected.typed) return

    await signInAs('inTwoCompanies', { onThisPage: true })
    await comeBack(page)
    await expect(name).toHaveValue('西区')
  })
}

test('nothing that one person typed stands in the form of the next', async ({
  page,
  signInAs,
  open,
}) => {
  // Leaving an edited form can raise the browser's own question. A page with such a listener stays
  // blocked until the dialog is answered.
  page.on('dialog', (dialog) => dialog.accept())
  await signInAs('driver')
  await open('company/staffInfo/editSelfInfo')
  const name = page.locator('#nickname')
  // Read before it is overwritten, so that the end can rule out both the first user's stored name
  // and the typed one.
  const own = await name.inputValue()
  await name.fill('西区')
  await page.waitForFunction(() => JSON.stringify(history.state).includes('西区'))
  await page.goto('/html/member/setting.html')
  await page.getByRole('button', { name: '退出登录' }).click()
  await signIn(page, 'packer')
  await expect(page.locator('.home-user')).toBeVisible()
  // How many steps lie between the home screen and the form is left open: each round goes one step
  // further back and looks for the field for a second.
  await expect(async () => {
    await page.goBack({ waitUntil: 'commit' })
    await expect(name).toBeVisible({ timeout: 1000 })
  }).toPass()
  await atRest(page)
  await expect(name).not.toHaveValue(own)
  await expect(name).not.toHaveValue('西区')
})

test('the way back from a saved order leads past its form', async ({ page, signInAs, open }) => {
  await signInAs('driver')
  await open('member/ucenter')
  await open('washing/workOrderInfo/addWorkOrderInfoByBle')
  await writeBlankOrder(page)
  await page.locator('#btnSave').click()
  await answer(page, '确定要提交收货单吗')
  await page.getByRole('alertdialog').getByRole('button').first().click()
  await page.waitForURL(/listWorkOrderInfo/)
  await atRest(page)
  // A single step back from the list has to reach the menu. If the form were still in the history,
  // it would come first and the wait for the menu would run out.
  await page.goBack({ waitUntil: 'commit' })
  await page.waitForURL(/ucenter/)
})

test("one's team and one's customers lead to each other and back, also from a colleague's", async ({
  page,
  sandbox,
  signInAs,
  open,
}) => {
  // The login is asked for its answer just to learn the colleague's id; the screens are opened by
  // the manager.
  const { staffId } = JSON.parse(await sandbox.login('sales'))
  // Returns the expectation without awaiting it, so the caller chooses the check and has to await
  // that.
  const title = (name: string) => expect(page.getByRole('heading', { name, exact: true }))
  const toTeam = async () => {
    await page.getByRole('button', { name: '更多' }).click()
    await page.getByRole('button', { name: '团队列表' }).click()
    await title('我的团队').toBeVisible()
    await atRest(page)
  }
  await signInAs('manager')
  await open('company/companyInfo/listStaffCustomer', { staffId })
  await toTeam()
  // The position in the tab's history. If both links added an entry, it would grow by two with
  // each round; here each screen takes the place of the other.
  const place = await page.evaluate(() => navigation.currentEntry!.index)
  for (let times = 0; times < 2; times++) {
    await page.getByRole('button', { name: '我的客户' }).click()
    // This button leads to the customers of whoever is signed in, not back to those of the
    // colleague with whom the test began.
    await title('林晓燕的客户').toBeVisible()
    await atRest(page)
    await toTeam()
    expect(await page.evaluate(() => navigation.currentEntry!.index)).toBe(place)
  }
  // After two rounds one step back is still enough to reach the colleague's customers.
  await page.goBack()
  await title('郑凯的客户').toBeVisible()
})

test('a screen that has found its record gone says so once', async ({
  page,
  context,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  await open(form, { id: 41 })
  const tab = await context.newPage()
  await tab.goto('/html/company/comBusinessUnit/listComBusinessUnit.html')
  // `dispatchEvent` sends the click without checking that the button can be seen. The first row
  // has to be unit 41, the one open in the other tab, or that form would still find its record.
  await tab.getByRole('button', { name: '删除' }).first().dispatchEvent('click')
  await answer(tab, '删除')
  await atRest(tab)
  await comeBack(page)
  await answer(page, '不存在')
  // Coming back a second time must stay silent, as the user has already been told.
  await comeBack(page)
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
})

test('a list that waits for a question still waits once there was news', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('administrator')
  for (const screen of ['workOrder/listWorkOrderInfo', 'report/showMonthCompanyOrderAmount']) {
    await open(`sys/${screen}`)
    // A new array for each screen. The listener of the first round keeps running, but it writes
    // into its own array, which has been checked by then.
    const asked: string[] = []
    page.on('request', (request) => asked.push(request.url()))
    // A fresh time under this key stands for news that came while the user was away. Even so,
    // neither screen may send a request before the user has asked for something.
    await page.evaluate(() => localStorage.setItem('latestNews', String(Date.now())))
    await comeBack(page)
    expect(asked).toEqual([])
  }
})

test('a form that stays open for another company offers nothing of the new one', async ({
  page,
  context,
  signInAs,
  open,
}) => {
  await signInAs('inTwoCompanies')
  await open('washing/workOrderInfo/addWorkOrderInfo')
  await countDozen(page)
  const tab = await context.newPage()
  // Reuses the step from the table above, so both tests change the company in the same way.
  await moments['the user works for another company']!.act(tab)
  await comeBack(page)
  await page.getByRole('button', { name: '添加品类' }).click()
  // The user stays on the form and keeps what was counted, but the picker does not open, since its
  // products would be those of the other company.
  await answer(page, '换了公司', '留在此页')
  await expect(page.locator('.picker-dialog')).toHaveCount(0)
})

test('a password that was typed before the page was loaded again is typed again, not forgotten', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('owner')
  await open('invoice/fpIssueStaff/editFpIssueStaff', { id: 795002 })
  const password = page.getByLabel('登录密码')
  // The asterisks stand for the stored password. They show that the form is filled before
  // something is typed over them.
  await expect(password).toHaveValue('********')
  await password.fill('new')
  await page.reload()
  // The field must come back empty. Asterisks would look as if the old password were kept,
  // although the user had already begun to change it.
  await expect(password).toHaveValue('')
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '登录密码不能为空')
  await password.fill('newer')
  // The listener is set up before the tap, since the request could otherwise be over before it is
  // looked for.
  const request = page.waitForRequest('**/updateFpIssueStaff')
  await page.getByRole('button', { name: '保存' }).click()
  expect((await request).postDataJSON().userPwd).toBe('newer')
})

test.describe('in the app', () => {
  test.use({ shell: 'handheld' })
  // Waits for the screen to settle first, so that the key meets the window that the test has just
  // seen.
  const back = async (page: Page) => {
    await atRest(page)
    await page.locator('.key-back').click()
  }
  const windows = (page: Page) => page.locator('.window')

  test('two screens that link to each other lead back to the one that both are opened from', async ({
    page,
    client,
    signInAs,
    open,
  }) => {
    await signInAs('manager')
    await open('company/companyInfo/showCustomer', { comId: 110 })
    const recharges = client.getByRole('heading', { name: '充值记录' })
    const uses = client.getByRole('heading', { name: '消费记录' })
    await client.getByRole('button', { name: '手工充值' }).click()
    await expect(recharges).toBeVisible()
    await client.getByRole('button', { name: '消费记录' }).click()
    await expect(uses).toBeVisible()
    await client.getByRole('button', { name: '充值记录' }).click()
    await expect(recharges).toBeVisible()
    // The two lists replaced each other instead of piling up, so one press is enough, although
    // three screens were opened after the customer's.
    await back(page)
    await expect(client.getByRole('button', { name: '手工充值' })).toBeVisible()
  })

  test('a list that has taken the place of a saved form is there again after the next form', async ({
    page,
    client,
    signInAs,
    open,
  }) => {
    await signInAs('hotelOwner')
    await open('member/ucenter_customer')
    await client.getByRole('button', { name: '售房数据' }).click()
    await client.locator('.entry-lines input').first().fill('3')
    await client.getByRole('button', { name: '保存' }).click()
    await answer(client, '保存成功')
    const add = client.getByRole('button', { name: '添加' })
    await add.click()
    // Without this wait the key could be pressed before the form has opened, and would then close
    // the list itself.
    await expect(client.locator('.entry-lines input').first()).toBeVisible()
    await back(page)
    // The first press closes the second form and shows the list, the next one leads to the menu.
    // The saved form must not turn up between them.
    await expect(add).toBeVisible()
    await back(page)
    await expect(client.getByRole('button', { name: '售房数据' })).toBeVisible()
  })

  test('an order that was found cancelled is gone from the list behind', async ({
    page,
    client,
    signInAs,
    open,
    sandbox,
  }) => {
    await signInAs('manager')
    await open('washing/workOrderInfo/listCheckWorkOrderInfo')
    const rows = client.locator('.list-item')
    const first = await rows.first().innerText()
    const waiting = await ask(page, 'workOrderInfo/ajax/loadCheckWorkOrderInfoList', {
      checkState: 0,
    })
    // Relies on the server's list and the screen having the same order: the first entry has to be
    // the order in the first row, which is opened below.
    const { submitId } = waiting.data.entities[0]
    // Cancels in a session of its own, so the open list knows nothing of it until the row is
    // tapped.
    const cancel = await sandbox.elsewhere('owner')
    await cancel('/washing/workOrderInfo/ajax/updateSubmitState', { submitId, state: 3 })
    await rows.first().click()
    await answer(client, '工单不存在或已取消')
    await expect(rows.first()).toBeVisible()
    // The text was taken with `innerText`, so it has to be compared in the same way; by default
    // the check uses the text content, where spacing and hidden parts can differ.
    await expect(rows.first()).not.toHaveText(first, { useInnerText: true })
  })

  test('whoever signs in next finds nothing of the one before', async ({
    page,
    client,
    signInAs,
    open,
    expectError,
  }) => {
    expectError('401')
    await signInAs('driver')
    await open('member/ucenter')
    const loginName = client.getByPlaceholder('请输入手机号')

    // The login ends on a window over the menu.
    await client.getByRole('button', { name: '我的工单' }).click()
    await expect(client.locator('.list-item').first()).toBeVisible()
    await endLogin(page)
    await client.locator('.list-item').first().click()
    await answer(client, '登录超时')
    await expect(loginName).toBeVisible()
    // The number of windows is taken once, and all but one are closed. After each press the login
    // must still be what is seen, so that no older screen comes to light.
    for (let left = await windows(page).count(); left > 1; left--) {
      await back(page)
      await expect(loginName).toBeVisible()
    }
    await signIn(client, 'packer')
    await expect(client.getByText('13800001007')).toBeVisible()
    await expect(windows(page)).toHaveCount(1)

    await client.getByRole('button', { name: '设置' }).click()
    await client.getByRole('button', { name: '退出登录' }).click()
    await expect(loginName).toBeVisible()
    await back(page)
    // After signing out there is nothing behind the login: one press closes the last window.
    await expect(windows(page)).toHaveCount(0)
  })

  test('rows stay where they are once one of them is approved', async ({
    page,
    client,
    signInAs,
    open,
  }) => {
    await signInAs('manager')
    await open('member/ucenter')
    await client.getByRole('button', { name: '审批工单' }).first().click()
    const rows = client.locator('.list-item')
    // More rows load while scrolling, so this repeats until there are at least 23. The test opens
    // the 21st and needs the 22nd to compare with.
    await expect(async () => {
      await rows.last().scrollIntoViewIfNeeded()
      expect(await rows.count()).toBeGreaterThan(22)
    }).toPass()
    const next = await rows.nth(21).innerText()
    await rows.nth(20).click()
    await approve(client)
    await expect(client.getByText('审批成功')).toBeVisible()
    const asked: string[] = []
    // Counts from the approval on, so the requests made while scrolling are left out.
    page.on('request', (request) => {
      if (request.url().includes('loadCheckWorkOrderInfoList')) asked.push(request.url())
    })
    await back(page)
    // The approved row is gone and the next one has moved up, from index 21 to 20. It must also be
    // in view, so the list has kept its place.
    await expect(rows.nth(20)).toHaveText(next, { useInnerText: true })
    await expect(rows.nth(20)).toBeInViewport()
    // One request has to be enough to bring the list up to date, however many parts were loaded
    // while scrolling.
    expect(asked).toHaveLength(1)
  })

  test('the sign-in keeps the form behind it, also for who lacks a right and has forgotten the password', async ({
    page,
    client,
    signInAs,
    open,
    sandbox,
    expectError,
  }) => {
    expectError('403')
    await signInAs('manager')
    await open('company/comBusinessUnit/listComBusinessUnit')
    await client.locator('[url*=addComBusinessUnit]').first().click()
    const name = client.locator('#unitName')
    await name.fill('西区')
    // Saving is refused for lack of a right. The app then opens the sign-in over the form, whose
    // text must last through everything that follows.
    await sandbox.fault({ kind: 'status', status: 403, path: 'saveComBusinessUnit' })
    await client.locator('#btnSave').click()
    await answer(client, '没有操作权限')
    await expect(client.getByPlaceholder('请输入手机号')).toBeVisible()
    await back(page)
    // Going back from the sign-in would give up the unsaved form, hence the question. Cancelling
    // stays, and the password is reset from there.
    await answer(client, '还没有保存', '取消')
    await client.getByText('忘记密码').click()
    await client.getByPlaceholder('请输入验证码').waitFor()
    await client.getByPlaceholder('请输入手机号').fill(mobileOf('manager'))
    await client.locator('#btnSmsCode').click()
    await client.getByPlaceholder('请输入验证码').fill(await smsCode(sandbox))
    // Fills the new password and its repetition alike. `all` doesn't wait for fields to appear,
    // which works because the form was awaited above.
    for (const field of await client.getByPlaceholder('新密码').all()) await field.fill('linen2024')
    await client.locator('#btnResetPwd').click()
    await answer(client, '密码重置成功')
    await signIn(client, 'manager')
    await expect(name).toHaveValue('西区')
  })

  test('a correction leads back to the list that it was opened from, and a second tap no further', async ({
    page,
    client,
    signInAs,
    open,
  }) => {
    await signInAs('driver')
    await open('member/ucenter')
    await client.getByRole('button', { name: '我的工单' }).click()
    const edit = client.locator('.btn-edit').first()
    const save = client.locator('#btnSave')
    // Sent straight to the button, which therefore needn't be visible. The checks on it below ask
    // for no more than its presence either.
    await edit.dispatchEvent('click')
    await expect(save).toBeVisible()
    await client.locator('.title-back').click()
    await expect(edit).toBeAttached()
    // The second tap comes when the correction is already closed. It must not close the list too:
    // the menu and the list are the two windows that remain.
    await client.locator('.title-back').click()
    await expect(windows(page)).toHaveCount(2)

    await edit.dispatchEvent('click')
    await save.click()
    await answer(client, '')
    await answer(client, '成功')
    await expect(edit).toBeAttached()
    // Saving must close the correction and return to the list that was there, without opening
    // another on top of it.
    await expect(windows(page)).toHaveCount(2)
  })

  test('one home menu is enough, and speaks the language that was chosen', async ({
    page,
    client,
    signInAs,
    open,
  }) => {
    await signInAs('driver')
    await open('member/ucenter')
    const settings = () => client.getByRole('button', { name: '设置' }).click()
    await settings()
    await client.getByRole('button', { name: '修改密码' }).click()
    await client.getByLabel('原密码').fill('linen2024')
    for (const label of ['新密码', '再次输入新密码']) {
      // The label of the second field contains that of the first, so without `exact` 新密码 would
      // match both.
      await client.getByLabel(label, { exact: true }).fill('fresh')
    }
    await client.getByRole('button', { name: '保存' }).click()
    await expect(client.locator('.home-user')).toBeVisible()
    // The change of password ends on the home menu, which must not be a second one lying over the
    // first.
    await expect(windows(page)).toHaveCount(1)

    await settings()
    await client.getByRole('button', { name: '切换语言' }).click()
    await client.getByRole('button', { name: 'English' }).click()
    await client.getByRole('button', { name: '确定' }).click()
    await expect(client.getByRole('heading', { name: 'Settings' })).toBeVisible()
    await back(page)
    // The menu was opened before the language was changed, and still has to show the new one when
    // it comes to light again.
    await expect(client.getByRole('button', { name: 'Settings' })).toBeVisible()
  })
})

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })

  test('the way back from a top-up passes the balance once', async ({ page, signInAs, open }) => {
    await signInAs('hotelOwner')
    await open('member/ucenter_customer')
    await open('pay/cusBalance')
    const balance = page.locator('#balanceAmount')
    // There is no balance to show before a laundry is chosen, and a top-up is refused for the same
    // reason.
    await expect(balance).toHaveText('–')
    await page.locator('#btnBalance').click()
    await answer(page, '请选择洗涤公司')
    const choose = async () => {
      await page.locator('#btnChoose').click()
      await picker(page).getByRole('radio').first().click()
    }
    await choose()
    const before = Number(await balance.innerText())
    await page.getByLabel('充值金额').fill('12')
    await page.locator('#btnBalance').click()
    await page.getByText('支付 ¥12.00').click()
    await page.getByRole('button', { name: '查看余额' }).click()
    // The amount is shown with two decimals: a balance of 100 before would have to read 112.00
    // now.
    await expect(balance).toHaveText((before + 12).toFixed(2))
    // The balance was seen before and after paying, but it may lie in the history once: a single
    // step leads back to the menu.
    await page.goBack()
    await expect(page).toHaveURL(/ucenter_customer/)
    await open('pay/cusBalance')
    // A newly opened screen has no laundry chosen, so the choice is made again before the balance
    // can be compared.
    await choose()
    await expect(balance).toHaveText((before + 12).toFixed(2))
  })
})
