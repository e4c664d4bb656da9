// Leaving a screen: whatever lies over it or is under way, and wherever the user is sent, nobody ends on an empty page.
import type { BrowserContext, Page } from '@playwright/test'
import { expect, type Shell, test } from './fixtures'
import {
  answer,
  countDozen,
  drawOn,
  endLogin,
  picker,
  signIn,
  workFor,
  writeBlankOrder,
} from './steps'

/** The browser's back key, or the handheld's. */
const back = (page: Page, shell: Shell) =>
  shell === 'handheld' ? page.locator('.key-back').click() : page.goBack()

// The const assertion keeps the shell names literal instead of widening them to string. The loop
// registers both tests once per shell, so a failure names the shell it happened in.
for (const shell of ['browser', 'wechat'] as const) {
  test.describe(`the home menu in ${shell}`, () => {
    test.use({ shell })

    test('leads on who leaves their only company', async ({ page, open, signInAs }) => {
      await signInAs('employee')
      await open('member/setting')
      await open('member/ucenter')
      await page.locator('.home-company').click()
      await picker(page).getByRole('button', { name: '退出公司' }).click()
      // Leaving takes two questions in a row, and the second appears only after the first is
      // answered, so the order of these two steps matters.
      await answer(picker(page), '确定要退出此公司吗')
      await answer(picker(page), '确定退出吗')
      await expect(page).toHaveURL(/ucenter_share/)
      await expect(page.getByRole('button', { name: '分销收益' })).toBeVisible()
      // The menu that was left has made room for this one.
      await page.goBack()
      // The history held setting and then ucenter. If ucenter_share had been put on top instead of
      // taking ucenter's place, one step back would show the left company's menu here.
      await expect(page).toHaveURL(/setting/)
    })

    test('leads on whoever else has signed in, also with a picker open', async ({
      page,
      open,
      signInAs,
    }) => {
      await signInAs('manager')
      await open('member/ucenter')
      await page.locator('.home-company').click()
      // The radio button shows that the picker has really opened before the user changes
      // underneath it.
      await expect(picker(page).getByRole('radio')).toBeVisible()
      await signInAs('hotelOwner', { onThisPage: true })
      // Reloading from inside the page doesn't wait for the load to end, as page.reload would. The
      // expectation that follows does the waiting.
      await page.evaluate(() => location.reload())
      await expect(page.getByRole('button', { name: '服务投诉' })).toBeVisible()
    })
  })
}

for (const shell of ['browser', 'handheld'] as const) {
  test.describe(`on the ${shell}`, () => {
    test.use({ shell })

    test('nothing leaves while a save is under way', async ({
      page,
      open,
      client,
      signInAs,
      sandbox,
    }) => {
      await signInAs('driver')
      await open('washing/workOrderInfo/addWorkOrderInfoByBle')
      await writeBlankOrder(client)
      // Two seconds of delay leave enough time to press the back key while the order is still
      // being stored.
      await sandbox.fault({ kind: 'slow', path: 'saveChipWorkOrderInfo', delay: 2000 })
      await client.locator('#btnSave').click()
      await answer(client, '确定要提交收货单吗')
      // Without this wait the key could be pressed before the save had begun, and the test would
      // check an ordinary way back.
      await expect(client.locator('#dlgProgress')).toBeVisible()
      await back(page, shell)
      // Nobody asks whether to leave, and the user learns how it went.
      await expect(client.getByRole('alertdialog')).toContainText('保存成功')
    })
  })
}

test('who changes the company from a form is asked about what is typed before anything happens', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('inTwoCompanies')
  await open('washing/workOrderInfo/addWorkOrderInfo')
  await countDozen(page)
  const changes: string[] = []
  // The listener is in place before the first attempt, so a request sent too early, before the
  // question is answered, is recorded as well.
  page.on('request', (request) => {
    if (request.url().includes('chooseCompany')) changes.push(request.url())
  })
  const change = async () => {
    await page.locator('#btnSelectCompany').click()
    await picker(page).getByText('绍兴白鹭').click()
  }
  await change()
  // The third argument picks the button that declines. The dozen counted before must then still be
  // there, and no company may have been asked for.
  await answer(page, '还没有保存', '取消')
  await expect(page.locator('#totalQty')).toHaveText('12')
  expect(changes).toEqual([])
  await change()
  await answer(page, '还没有保存')
  await expect(page.locator('.home-company')).toHaveText(/绍兴白鹭/)
})

test('who signs in again goes on for the company that the screen was for', async ({
  page,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  expectError('401')
  await signInAs('inTwoCompanies')
  await open('member/ucenter')
  // The id of the company signed in to at first is read before workFor changes to the other one.
  // The second device needs it to go back there.
  const first = await page.evaluate(() => JSON.parse(localStorage.getItem('loginInfo')!).comId)
  await workFor(page, '绍兴白鹭')
  await open('company/deptInfo/addDeptInfo')
  const name = page.getByLabel('部门名称')
  await name.fill('夜班')
  // On another device the same person has gone over to the other one.
  const elsewhere = await sandbox.elsewhere('inTwoCompanies')
  // From here on the same person stands in two companies: the first one on the other device, the
  // second one on this page. Signing in again has to settle on the page's company.
  await elsewhere('/ajax/chooseCompany', { comId: first })
  await endLogin(page)
  await page.locator('#btnSave').click()
  await answer(page, '登录超时')
  await signIn(page, 'inTwoCompanies')
  await expect(name).toHaveValue('夜班')
  // The record is read afresh after the sign-in, because the one from the beginning names the
  // first company.
  const record = await page.evaluate(() => JSON.parse(localStorage.getItem('loginInfo')!))
  expect(record.comName).toContain('绍兴白鹭')
})

test('a link leads guests to its order once they have signed in', async ({ page, expectError }) => {
  // Nobody has signed in when the address is opened, so a 401 belongs to the normal course of this
  // test.
  expectError('401')
  await page.goto('/html/fac/order/showOrderInfo.html?id=2906')
  await signIn(page, 'hotelOwner')
  await expect(page.getByRole('button', { name: '去付款' })).toBeVisible()
})

test('the ticks and the note of a batch outlast an ended login, for the same person', async ({
  page,
  open,
  signInAs,
  expectError,
}) => {
  expectError('401')
  await signInAs('manager')
  await open('washing/workOrderInfo/listCheckWorkOrderInfo')
  const ticks = page.getByRole('checkbox')
  // The first row is left unticked on purpose. With rows 1 and 2 ticked, a restored selection that
  // slipped by one row or covered everything would show.
  await ticks.nth(1).check()
  await ticks.nth(2).check()
  const decide = page.getByRole('button', { name: '批量审批' })
  await decide.click()
  const note = page.getByLabel('审批意见')
  await note.fill('数量不对')
  await endLogin(page)
  await page.locator('.btn-check').last().click()
  await page.getByRole('alertdialog').getByRole('button').last().click()
  await answer(page, '登录超时')
  await signIn(page, 'manager')
  // The index comes from the position in the array, so row 0 must be free and rows 1 and 2 ticked.
  for (const [index, checked] of [false, true, true].entries()) {
    await expect(ticks.nth(index)).toBeChecked({ checked })
  }
  await decide.click()
  await expect(note).toHaveValue('数量不对')

  // Another user takes over in the same tab, where whatever was kept for the manager would still
  // be at hand. Neither ticks nor note may reach this user.
  await signInAs('office', { onThisPage: true })
  await page.reload()
  await expect(ticks.nth(1)).toBeChecked({ checked: false })
  // A batch needs ticked rows, and none are left over, so all are ticked before the note is looked
  // at.
  await page.getByRole('button', { name: '全选' }).click()
  await decide.click()
  await expect(note).toHaveValue('')
})

test('the way back leads to the row that was looked at, far down a list', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('hotelOwner')
  await open('washing/customerOrderInfo/listCustomerOrderInfo')
  // Counting starts at 0, so this is the 26th row. The locator is looked up anew on each use and
  // therefore also finds the row after the way back.
  const row = page.locator('.list-item').nth(25)
  // The list grows as its end comes into view. Each try scrolls to the last row there is and gives
  // row 25 half a second, and both steps repeat until it exists.
  await expect(async () => {
    await page.locator('.list-item').last().scrollIntoViewIfNeeded()
    await row.scrollIntoViewIfNeeded({ timeout: 500 })
  }).toPass()
  await row.click()
  await expect(page.locator('#divConfirmBox')).toBeVisible()
  await page.goBack()
  // A row far below the visible part would still count as visible, so the test asks for the
  // viewport.
  await expect(row).toBeInViewport()
})

test('a second tap on the back button leads no further than the first', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('manager')
  // The history is now setting, ucenter, memberInfo. One step back gives ucenter, two give
  // setting.
  for (const screen of ['member/setting', 'member/ucenter', 'member/memberInfo']) await open(screen)
  // The answer for ucenter is held back for half a second, so the second tap falls into the first
  // step. The route is set after the screens were opened and doesn't slow them down.
  await page.route(/ucenter/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 500))
    return route.continue()
  })
  const button = page.locator('.title-back')
  await button.dblclick()
  // Either address ends the wait, so a step too far is reported as the wrong screen and not as a
  // timeout.
  await page.waitForURL(/ucenter|setting/)
  await expect(page).toHaveURL(/ucenter/)
})

test('the first page of a tab leads home where browsers only count what lies ahead', async ({
  page,
  context,
  open,
  signInAs,
}) => {
  // An init script runs in every page of the context before the page's own scripts, so the tab
  // opened later lacks the Navigation API too.
  await context.addInitScript(() => {
    Object.defineProperty(window, 'navigation', { value: undefined })
  })
  await signInAs('hotelOwner')
  await open('member/setting')
  // The wait starts before the tab is opened, since an event that has already passed isn't
  // delivered again.
  const opened = context.waitForEvent('page')
  await page.evaluate(() => {
    window.open('/html/washing/customerOrderInfo/listCustomerOrderInfo.html', '', 'noopener')
  })
  const tab = await opened
  await tab.locator('.list-item h2').first().click()
  await expect(tab).toHaveURL(/showCustomerOrderInfo/)
  await tab.locator('.title-back').click()
  await expect(tab).toHaveURL(/listCustomerOrderInfo/)
  // Going back doesn't shorten history.length. The list and the order still count as 2 although
  // nothing lies behind the list, so the length alone can't tell that this step has to go to the
  // menu.
  await tab.locator('.title-back').click()
  await expect(tab).toHaveURL(/ucenter_customer/)
})

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })

  /** WeChat knows the user, and signs in without a word. */
  const knowUser = async (context: BrowserContext, url: string) => {
    // The user has to be signed in already, because openId is taken from the loginInfo cookie,
    // which holds URL-encoded JSON. Without that cookie the next line throws.
    const cookie = (await context.cookies()).find(({ name }) => name === 'loginInfo')!
    const { openId } = JSON.parse(decodeURIComponent(cookie.value))
    await context.addCookies([{ name: 'sandbox-wechat', value: openId, url }])
  }

  test('the silent sign-in leads back to the order that was not stored', async ({
    page,
    context,
    baseURL,
    signInAs,
    open,
    sandbox,
    expectError,
  }) => {
    expectError('401')
    await signInAs('driver')
    await knowUser(context, baseURL!)
    await open('washing/workOrderInfo/addWorkOrderInfo')
    await page.locator('.choice', { hasText: '收洗部' }).click()
    await picker(page).getByText('富春桃源度假村', { exact: true }).click()
    await page.locator('[name=getCount]').first().fill('12')
    // The fault is set once the form is filled in, and it names the saving call, so everything
    // before the save runs normally.
    await sandbox.fault({ kind: 'status', status: 401, path: 'saveWorkOrderInfo' })
    // The form's address is the same before and after the sign-in. Only this wait, begun before
    // the click, proves that the page was left in between.
    const signedIn = page.waitForURL(/index\.html/)
    await page.locator('#btnSave').click()
    await answer(page, '还没有上传底单照片')
    await answer(page, '确定要提交该工单吗')
    await signedIn
    await expect(page).toHaveURL(/addWorkOrderInfo/)
    await answer(page, '刚才的操作没有完成')
    await expect(page.locator('[name=getCount]').first()).toHaveValue('12')
  })

  test('it says so as well when the login ended before the signature was sent', async ({
    page,
    context,
    baseURL,
    signInAs,
    open,
    sandbox,
    expectError,
  }) => {
    expectError('401')
    await signInAs('hotelOwner')
    await knowUser(context, baseURL!)
    await open('sys/messageInfo/listMessageInfo')
    await page.getByText('等待您签字').click()
    await page.getByRole('button', { name: '确认签字' }).click()
    await drawOn(page, page.getByRole('dialog').locator('canvas'))
    // The login ends after the signature has been drawn, at the moment it is sent.
    await sandbox.fault({ kind: 'status', status: 401, path: 'saveSign' })
    await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
    await answer(page, '刚才的操作没有完成')
  })
})
