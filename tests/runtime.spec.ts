// What every screen relies on, tried where users first meet it: nothing is stored twice, nothing typed is lost,
// whoever must sign in again gets there, and foreign texts stay texts.
import type { Page } from '@playwright/test'
import { atRest } from './atRest'
import { expect, test } from './fixtures'
import { mobileOf, type Sandbox } from './sandbox'
import { answer, endLogin, picker, signIn, smsCode } from './steps'

/**
 * Put into a page as markup, the image would fail to load and its handler would set the title to
 * `hit`. The tests therefore look for the literal text and also check the title.
 */
const HOSTILE = '<img src=x onerror="document.title=\'hit\'">'

/** A registration that is complete but for the last tap. */
async function fillRegistration(page: Page, sandbox: Sandbox) {
  // The button is returned untapped, so that a test can set up its fault or listener first. The
  // code can be read only after it has been asked for, which fixes the order of the first steps.
  await page.getByLabel('手机号').fill('13912345678')
  await page.getByRole('button', { name: '获取验证码' }).click()
  await page.getByLabel('短信验证码').fill(await smsCode(sandbox))
  await page.getByLabel('登录密码').fill('secret')
  await page.getByLabel('确认密码').fill('secret')
  return page.getByRole('button', { name: '注册' })
}

test('a registration whose answer is lost is one all the same', async ({
  page,
  open,
  sandbox,
  expectError,
}) => {
  expectError('ERR_EMPTY_RESPONSE')
  await open('member/reg')
  const button = await fillRegistration(page, sandbox)
  // `fault` meets one request and no more, so the repeated one reaches the server, which has
  // stored the registration by then.
  await sandbox.fault({ kind: 'lost', path: 'saveRegStaffInfo' })
  const ids: string[] = []
  // The listener must be in place before the tap, or the first id would be missing.
  page.on('request', (request) => {
    if (request.url().includes('saveReg')) ids.push(request.headers().traceid!)
  })
  await button.click()
  // The server has refused the second try, which the browser has sent by itself.
  await answer(page, '此次提交')
  await answer(page, '保存成功')
  await page.waitForURL(/login/)
  // A size of 1 says two things: at least one request was seen, and all that were seen carried the
  // same id. That id is what marks a repeat as the same submission.
  expect(new Set(ids).size).toBe(1)
})

test('a refused save keeps what was typed, and its message is text', async ({
  page,
  open,
  sandbox,
}) => {
  await open('member/reg')
  const button = await fillRegistration(page, sandbox)
  await sandbox.fault({ kind: 'refuse', path: 'saveReg', message: HOSTILE })
  await button.click()
  // Waiting for the message first gives the title check below its meaning: by then the text has
  // been put into the page.
  await expect(page.getByText(HOSTILE)).toBeVisible()
  await answer(page)
  await expect(page.getByLabel('登录密码')).toHaveValue('secret')
  await expect(page).not.toHaveTitle('hit')
  // The fault is used up, so the same tap now succeeds with the fields as they were, without
  // anything typed again.
  await button.click()
  await expect(page.getByText('保存成功')).toBeVisible()
})

test('a server that is away is told, and the button is free again', async ({
  page,
  open,
  sandbox,
  expectError,
}) => {
  expectError('ERR_EMPTY_RESPONSE')
  expectError('502')
  await open('member/login')
  // `mobileOf` joins a fixed prefix and the user's number: 1380000 and 1008 make 13800001008.
  await page.getByPlaceholder('请输入手机号').fill(mobileOf('driver'))
  await page.getByPlaceholder('请输入登录密码').fill('linen2024')
  const button = page.getByRole('button', { name: '登录', exact: true })
  // Each round breaks the login, reads and closes the message, and mends the server before the
  // next. The breakdown has to last because client and browser try again by themselves.
  for (const kind of ['offline', 'status'] as const) {
    await sandbox.breakdown({ path: 'checkLogin', kind })
    await button.click()
    const message = page.getByRole('alertdialog')
    await expect(message).toContainText('网络错误，请稍后重试！')
    // The address holds what signs the user in.
    await expect(message).not.toContainText('checkLogin')
    await message.getByRole('button').click()
    await sandbox.mend()
  }
  // Playwright waits for a button to be enabled before it clicks, so this would time out if a
  // failed try had left it locked. Phone number and password are still those typed at the start.
  await button.click()
  await page.waitForURL(/ucenter/)
})

test('an ended login leads to the sign-in', async ({ page, open, signInAs, expectError }) => {
  expectError('401')
  await signInAs('manager')
  await open('member/setting')
  await endLogin(page)
  await open('company/companyInfo/listCustomer')
  // Neither the list nor its groups say it, too.
  await expect(page.getByText('登录超时')).toHaveCount(1)
  await answer(page, '登录超时')
  await page.waitForURL(/member\/login/)
  // The stale record must be gone from the device, or the client would go on taking the user for
  // signed in.
  expect(await page.evaluate(() => localStorage.getItem('loginInfo'))).toBeNull()
})

for (const shell of ['browser', 'handheld'] as const) {
  test.describe(`typed text on the ${shell}`, () => {
    // `test.use` holds for the whole group, so each shell needs a `describe` of its own.
    test.use({ shell })

    test('outlasts the back key and an ended login', async ({
      page,
      open,
      client,
      signInAs,
      expectError,
    }) => {
      expectError('401')
      // A browser goes back in its history. The handheld has a key for it, which belongs to the
      // simulated device around the client and is therefore sought in `page`.
      const back = () => (shell === 'browser' ? page.goBack() : page.locator('.key-back').click())
      await signInAs('driver')
      await open('washing/workOrderInfo/addWorkOrderInfoByBle')
      const note = client.locator('#note')
      await note.fill('三楼')
      await client.locator('#staffPicker').click()
      await expect(picker(client).getByText('陈国平')).toBeVisible()
      // The first step back closes just the picker and must not touch the form. The second would
      // leave the form, so it brings the question about unsaved text, which is declined.
      await back()
      await expect(client.locator('iframe')).toHaveCount(0)
      await back()
      await answer(client, '填写的内容还没有保存', '取消')

      await endLogin(page)
      // The picker is the first to notice the ended login, so its message has to be closed inside
      // the picker. The sign-in then takes place in the client, and the note must outlast that.
      await client.locator('#staffPicker').click()
      await answer(picker(client))
      await signIn(client, 'driver')
      await expect(note).toHaveValue('三楼')
      // Only the home menu learns that from the server, and it wasn't passed.
      const printsSlips = () => JSON.parse(localStorage.getItem('loginInfo')!).workOutOrderPrintFlag
      expect(await page.evaluate(printsSlips)).toBe(1)
    })
  })
}

test('a row leads on with the keyboard too', async ({ page, open, signInAs }) => {
  await signInAs('manager')
  await open('washing/workOrderInfo/listWorkOrderInfo')
  // `press` focuses the link and sends the key without any mouse event, so a row that listened for
  // taps alone would fail here.
  await page.getByRole('link', { name: '酒店' }).first().press('Enter')
  await page.waitForURL(/showWorkOrderInfo/)
})

test('whoever fills a long form in by keyboard sees each field, and opens what is chosen', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('owner')
  // The low window makes the form longer than the space between the bars, so that moving the focus
  // has to scroll.
  await page.setViewportSize({ width: 390, height: 480 })
  await open('company/contractInfo/addContractInfo')
  await page.getByLabel('合同名称').focus()
  // Gives the id of a focused field that a bar covers, or an empty text if there is none. A failed
  // comparison thus names the field.
  const hidden = () =>
    page.evaluate(() => {
      const field = document.activeElement!
      const { top, bottom } = field.getBoundingClientRect()
      const [bar, actions] = ['.title-bar', '.actions'].map((each) =>
        document.querySelector(each)!.getBoundingClientRect(),
      )
      // With a title bar ending at 50 and actions starting at 420, a field from 400 to 440 is
      // hidden, since 440 is more than 420. Elements outside `main`, such as the bars' own
      // buttons, don't count.
      const isHidden = top < bar!.bottom || bottom > actions!.top
      return isHidden && field.closest('main') ? field.id : ''
    })
  // Four steps down try the lower edge, four steps back the upper one.
  for (const key of ['Tab', 'Shift+Tab']) {
    for (let step = 0; step < 4; step++) {
      await page.keyboard.press(key)
      expect(await hidden()).toBe('')
    }
  }
  await page.getByLabel('起始日期').press('Enter')
  await expect(page.getByRole('dialog')).toContainText('今天')
})

test('a text loses the blanks around it when its user is done with it, one of several lines keeps them', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('accountant')
  await open('invoice/fpOrderInfo/addFpOrderInfo')
  const address = page.getByLabel('购方地址')
  await address.pressSequentially(' No. 5 ')
  // The window is left in the middle of it.
  await page.evaluate(() => Object.assign(document, { hasFocus: () => false }))
  // Enter reports a change although the user isn't done. The blank in front is gone by now, but
  // the one behind must stay, as more words may follow.
  await address.press('Enter')
  await expect(address).toHaveValue('No. 5 ')
  // The replacement was set on the document itself and hid the inherited method. Deleting it
  // brings that method back, so that leaving the field by Tab counts as being done.
  await page.evaluate(() => Reflect.deleteProperty(document, 'hasFocus'))
  await address.press('Tab')
  await expect(address).toHaveValue('No. 5')

  await open('company/comComplaintInfo/addComComplaintInfo')
  const note = page.locator('#content')
  // The wide blanks indent the paragraph and the line break ends it, so in a field of several
  // lines both are content.
  await note.fill('　　1. first\n')
  await note.press('Tab')
  await expect(note).toHaveValue('　　1. first\n')

  // There is room for eleven characters.
  await open('member/reg')
  const mobile = page.getByPlaceholder('手机号', { exact: true })
  // Blanks must go before the text is cut to length. Cut first, ` 13900001111` would lose its last
  // digit, and `139 0000 1111` would lose two.
  for (const pasted of [' 13900001111', '139 0000 1111']) {
    await mobile.fill('')
    // `insertText` puts the text in at one go, as pasting does, into the field that `fill` has
    // just focused.
    await page.keyboard.insertText(pasted)
    await expect(mobile).toHaveValue('13900001111')
  }
})

test('names of the login record are text', async ({ page, open, signInAs }) => {
  await signInAs('driver')
  await open('member/setting')
  // The function runs in the browser and can't see the constants of the test, so the text is
  // handed over as an argument.
  await page.evaluate((nickname) => {
    const record = JSON.parse(localStorage.getItem('loginInfo')!)
    const headimgurl = 'javascript:document.title="hit"'
    localStorage.setItem('loginInfo', JSON.stringify({ ...record, nickname, headimgurl }))
  }, HOSTILE)
  // Opened again, the page draws its names from the altered record. Its own title at the end shows
  // that neither the name nor the picture's address was run.
  await open('member/setting')
  await expect(page.getByText(HOSTILE)).toBeVisible()
  await expect(page).toHaveTitle('设置')
})

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })

  test('whoever is known comes in as often as they like', async ({ page, context, signInAs }) => {
    await signInAs('hotelOwner')
    // The server's sign-in needn't say which person this is, and a hotel's menu doesn't tell, either.
    const [cookie] = await context.cookies()
    // The cookie holds encoded JSON, so it is decoded, stripped of `staffId` and encoded again.
    // Having the same name, domain and path, the new cookie replaces the old one.
    const { staffId: _, ...record } = JSON.parse(decodeURIComponent(cookie!.value))
    const value = encodeURIComponent(JSON.stringify(record))
    await context.addCookies([{ ...cookie!, value }])
    // Five visits are as many rounds as the next test allows a failing sign-in. If successful
    // visits added up, the last ones would end in an error.
    for (let visit = 1; visit <= 5; visit++) {
      // The start page may lead on at once, so just the beginning of the navigation is awaited.
      // The text below proves the arrival.
      await page.goto('/html/index.html?code=1', { waitUntil: 'commit' })
      await expect(page.getByText('查看工单')).toBeVisible()
      await atRest(page)
    }
  })

  test('a sign-in that never succeeds ends after five rounds', async ({ page }) => {
    let rounds = 0
    // WeChat sends its user back, but the server never learns who it is.
    await page.route(/oauth2\/authorize/, (route) => {
      rounds++
      // The state goes back as it came, as OAuth demands. `get` has decoded it, so it is encoded
      // again for the new address.
      const state = new URL(route.request().url()).searchParams.get('state')!
      const location = `/html/index.html?state=${encodeURIComponent(state)}`
      return route.fulfill({ status: 302, headers: { location } })
    })
    // The user's page sends everyone back to the start, as if nobody were signed in, which closes
    // the circle.
    await page.route(/html\/member\/ucenter/, (route) =>
      route.fulfill({ status: 302, headers: { location: '/html/index.html' } }),
    )
    await page.goto('/html/index.html', { waitUntil: 'commit' })
    await page.getByText('微信登录失败，请重新登录！5').waitFor()
    // Not every round passes through WeChat: its address was called twice before the client gave
    // up.
    expect(rounds).toBe(2)
    await answer(page)
    await page.waitForURL(/member\/login/)
  })
})
