// Accounts: the start, signing in and out, registration, passwords, settings and the app's update.

import { join } from 'node:path'
import type { BrowserContext } from '@playwright/test'
import { md5 } from 'js-md5'
import { expect, test } from './fixtures'
import { mobileOf } from './sandbox'
import { answer, register, smsCode, upload } from './steps'

/**
 * The tests enter this number wherever somebody new registers or adds a mobile number, and look
 * for it afterwards in the message, on the page or in the record.
 */
const NEW_MOBILE = '13912345678'
/**
 * Both hotelOwner and driver begin with this password: the first test signs in with it, and the
 * settings test gives it as the old one.
 */
const PASSWORD = 'linen2024'

/** The login record as the device holds it, while pages come and go. */
async function record(context: BrowserContext) {
  // The storage is read through the context and not with page.evaluate, which would fail if a
  // navigation replaced the document in the middle of the call.
  const { origins } = await context.storageState()
  const items = origins.flatMap(({ localStorage }) => localStorage)
  // Without a loginInfo entry this yields an empty object instead of throwing, so a test can state
  // that nobody is signed in by comparing with {}.
  return JSON.parse(items.find(({ name }) => name === 'loginInfo')?.value ?? '{}')
}

test('signs in with the digest of the password and begins a new record', async ({
  page,
  context,
  open,
  sandbox,
}) => {
  await open('member/login')
  // A record of an earlier login is left on the device. Its printAddr has to be gone at the end,
  // which shows that signing in replaces the record and doesn't merge into it.
  await page.evaluate(() => {
    localStorage.setItem('loginInfo', JSON.stringify({ printAddr: 'old', loginName: 'old' }))
  })
  const mobile = page.getByPlaceholder('请输入手机号')
  const password = page.getByPlaceholder('请输入登录密码')
  // Names match by substring unless exact is set, so a longer one that contains 登录, such as 微信登录,
  // would be found as well.
  const signIn = page.getByRole('button', { name: '登录', exact: true })

  await signIn.click()
  await expect(page.getByRole('alert')).toHaveText('手机号不可为空！')
  await mobile.fill(mobileOf('hotelOwner'))
  await password.fill('wrong')
  // The first attempt goes through the Enter key, the later ones through the button, so both ways
  // of submitting are covered.
  await password.press('Enter')
  await expect(page.locator('.fault')).toHaveText('手机号或密码不正确！')
  // A refused login keeps the mobile number. The attempts below depend on this, since they never
  // fill it in again.
  await expect(mobile).toHaveValue(mobileOf('hotelOwner'))

  // The server names some of its texts by their key.
  await sandbox.fault({ kind: 'refuse', path: 'checkLogin', message: 'login.msgPwdErr' })
  // The refusal carries the key login.msgPwdErr, and the page has to show the text that belongs to
  // it. The fault is spent on this one request: the next login succeeds without any mending.
  await signIn.click()
  await expect(page.locator('.fault')).toHaveText('登录密码不可为空！')

  await password.fill(PASSWORD)
  // The wait starts before the click, because a request that was sent earlier than the listener
  // exists would be missed.
  const request = page.waitForRequest(/checkLogin/)
  await signIn.click()
  // The digest travels in the query of the address, as the md5 of what was typed, and the typed
  // password itself must not stand there.
  expect(new URL((await request).url()).searchParams.get('pwd')).toBe(md5(PASSWORD))
  await page.waitForURL(/ucenter_customer/)
  expect(await record(context)).toMatchObject({ comType: '02', staffId: expect.any(Number) })
  expect(await record(context)).not.toHaveProperty('printAddr')
})

test('registers a user whose phone got the code, which costs a wait on every screen', async ({
  page,
  context,
  open,
  sandbox,
}) => {
  // The nickname that comes with the address has to be filled in as the person's name.
  await open('member/reg', { nickname: '李雷', openId: '' })
  const code = page.getByRole('button', { name: '获取验证码' })
  await expect(page.getByLabel('姓名')).toHaveValue('李雷')
  await code.click()
  await expect(page.getByRole('alert')).toHaveText('请输入正确的手机号！')
  await page.getByLabel('手机号').fill(NEW_MOBILE)
  await sandbox.fault({ kind: 'refuse', path: 'getCode', message: '今天的短信已发完' })
  await code.click()
  await answer(page, '今天的短信已发完')
  // On this page a refused request leaves the button usable at once. The page for a forgotten
  // password differs: there the test below expects a refusal to cost the wait.
  await code.click()
  // The pattern takes 100 to 199 seconds, so it holds just after the countdown has begun, whatever
  // second it has reached.
  await expect(page.locator('#btnSms')).toHaveText(/^1\d\d s$/)

  const asked = (secondsAgo: number) =>
    page.evaluate((ago) => {
      // The function runs in the browser and can't see the test's variables, hence the number of
      // seconds is handed over as an argument. Moving the stored time back makes the wait pass
      // without waiting.
      localStorage.setItem('lastGetSmsCodeTime', String(Date.now() - ago * 1000))
    }, secondsAgo)
  // With 50 seconds gone of a wait of about 120, some 70 are left. The pattern below takes 60 to
  // 79, which leaves room for the time that the page needs to load.
  await asked(50)
  await open('member/forgetPassword')
  await expect(page.locator('#btnSmsCode')).toHaveText(/^[67]\d s$/)
  await expect(page.locator('#btnSmsCode')).toBeDisabled()
  await open('member/reg')
  // The time is moved only after the page has been opened, so its countdown has to notice the
  // change while it runs. After 120 seconds the code may be asked for again.
  await asked(120)
  await expect(page.locator('#btnSms')).toHaveText('重新发送')

  await page.getByLabel('手机号').fill(NEW_MOBILE)
  await page.getByLabel('登录密码').fill('secret')
  await page.getByLabel('确认密码').fill('other')
  // Within this test the name hides the imported helper register, as the form is filled in step by
  // step here.
  const register = page.getByRole('button', { name: '注册' })
  await register.click()
  await expect(page.getByRole('alert')).toHaveText('两次输入的密码不一致！')
  await page.getByLabel('确认密码').fill('secret')
  await page.getByLabel('短信验证码').fill(await smsCode(sandbox))
  await page.getByLabel('公司名称').fill('清风洗涤')
  await page.getByLabel('公司类型').selectOption('01')
  // Some servers hand the login's token over beside the answer only.
  await page.route(/saveRegStaffInfo/, async (route) => {
    // The sandbox handles the registration as usual. Only its answer is changed on the way back:
    // the token is taken out of the body and put into a header.
    const response = await route.fetch()
    const { token, ...json } = await response.json()
    await route.fulfill({ json, headers: { token } })
  })
  const request = page.waitForRequest(/saveRegStaffInfo/)
  await register.click()
  // The body is form-encoded, so it is read like a query. The exclamation mark rules out null,
  // which postData gives for a request without a body.
  const sent = new URLSearchParams((await request).postData()!)
  expect(sent.get('pwd')).toBe(md5('secret'))
  // The repeated password serves the comparison on the page only and must not be sent.
  expect(sent.has('confirmPwd')).toBe(false)
  await answer(page)
  await page.waitForURL(/ucenter/)
  // The token can't be known beforehand, so it is split off and merely has to be there. As the
  // body had none, a token in the record proves that the header was read.
  const { token, ...company } = await record(context)
  expect(company).toMatchObject({ comName: '清风洗涤', comType: '01' })
  expect(token).toBeTruthy()
})

test('shows whom WeChat invited the official account and signs nobody in', async ({
  page,
  context,
  open,
  sandbox,
}) => {
  // The login of owner is asked for its comId alone, which then plays the company that sends the
  // invitation.
  const { comId } = JSON.parse(await sandbox.login('owner'))
  await open('member/reg', { inviteComId: comId, openId: 'wx-new' })
  await register(page, sandbox, NEW_MOBILE)
  await expect(page.getByText('关注公众号')).toBeVisible()
  // This is checked after the invitation to follow the account has appeared, thus once
  // registration is through. Earlier the record would be empty in any case.
  expect(await record(context)).toEqual({})
})

test('sets a new password with a code; a refused code request costs the wait, a lost one doesn’t', async ({
  page,
  open,
  sandbox,
  expectError,
}) => {
  await open('member/forgetPassword')
  await page.getByPlaceholder('请输入手机号').fill(mobileOf('driver'))
  await sandbox.fault({ kind: 'refuse', path: 'getCode', message: '请稍后再试' })
  await page.locator('#btnSmsCode').click()
  await answer(page)
  // The refusal has already used up a request, so the button stays locked although no code has
  // come.
  await expect(page.locator('#btnSmsCode')).toBeDisabled()

  // Without the stored time the countdown ends, and the button can be clicked for the next case.
  await page.evaluate(() => localStorage.removeItem('lastGetSmsCodeTime'))
  // The broken connection makes the browser report an error, which is announced before it happens.
  expectError(/ERR_(EMPTY_RESPONSE|CONNECTION_RESET)/)
  await sandbox.breakdown({ kind: 'offline', path: 'getCode' })
  await page.locator('#btnSmsCode').click()
  await answer(page)
  await sandbox.mend()
  // This time nothing is removed from the storage. The click goes through only because a request
  // that never reached the server doesn't start the wait.
  await page.locator('#btnSmsCode').click()
  await page.getByPlaceholder('请输入验证码').fill(await smsCode(sandbox))
  await page.getByPlaceholder('请输入新密码').fill('fresh')
  await page.getByPlaceholder('请再次输入新密码').fill('fresh')
  await page.getByRole('button', { name: '重置密码' }).click()
  await answer(page)
  await page.waitForURL(/login/)
  // Signing in with the new password shows that it has been stored, which the message of success
  // alone wouldn't.
  await page.getByPlaceholder('请输入手机号').fill(mobileOf('driver'))
  await page.getByPlaceholder('请输入登录密码').fill('fresh')
  await page.getByPlaceholder('请输入登录密码').press('Enter')
  await page.waitForURL(/ucenter/)
})

test('settings change the password and the language, and sign out whatever the login’s state', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('driver')
  await open('member/setting')
  await page.getByRole('button', { name: '修改密码' }).click()
  await page.getByLabel('原密码').fill(PASSWORD)
  // The label 再次输入新密码 contains this one, so without exact two fields would match and the call
  // would fail.
  await page.getByLabel('新密码', { exact: true }).fill('fresh')
  await page.getByLabel('再次输入新密码').fill('fresh')
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('密码修改成功！')).toBeVisible()
  await page.waitForURL(/ucenter/)

  await open('member/setting')
  await page.getByRole('button', { name: '切换语言' }).click()
  await page.getByRole('button', { name: 'English' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('heading', { name: 'Settings' })).toBeVisible()

  // The record is replaced by one with a token that the server hasn't issued. Signing out must
  // lead to the login page even then.
  await page.evaluate(() => localStorage.setItem('loginInfo', '{"token":"ended","staffId":1}'))
  await page.getByRole('button', { name: 'Sign out' }).click()
  await page.waitForURL(/login/)
  // The keys of the storage and the whole cookie text go into one list, so a single comparison
  // covers both places where a login is kept.
  const left = await page.evaluate(() => [...Object.keys(localStorage), document.cookie])
  // Settings of the device, under keys that begin with device., may outlast the login; nothing
  // else may. The cookie text is empty when no cookie is left, and such an entry is passed over.
  expect(left.filter((each) => each && !each.startsWith('device.'))).toEqual([])
})

test('the older profile form changes name and picture', async ({ page, open, signInAs }) => {
  await signInAs('driver')
  await open('member/memberInfo')
  // The path is built from the folder of this file, so it holds whatever directory the tests are
  // started from.
  await upload(page, '更换头像', join(import.meta.dirname, 'files/code.png'))
  // The picture is on the server before the form is saved: its address changes right after the
  // upload.
  await expect(page.locator('.portrait img')).toHaveAttribute('src', /upload\/picture/)
  await page.getByLabel('姓名').fill('赵大强')
  const sent = page.waitForRequest(/updateMemberInfo/)
  await page.getByRole('button', { name: '更新信息' }).click()
  await expect(page.getByText('更新成功！')).toBeVisible()
  // The form doesn't show what the server has of these.
  expect((await sent).postData()).not.toMatch(/birthday|career|email/)
  await page.waitForURL(/ucenter/)
  await expect(page.getByText('赵大强')).toBeVisible()
})

test('deletes an account once the user is sure', async ({ page, open, signInAs, sandbox }) => {
  await signInAs('employee')
  await open('member/setting')
  await page.getByRole('button', { name: '注销账号' }).click()
  const sheet = page.getByRole('dialog')
  // Buttons are looked up inside the dialog, because 注销账号 is also the name of the button on the
  // page that opened it.
  await sheet.getByRole('button', { name: '获取验证码' }).click()
  // The message arrives some time after the click, so its count is polled. Reading it at once
  // could find an empty list and leave nothing to check below.
  await expect.poll(async () => (await sandbox.messages()).length).toBe(1)
  const [message] = await sandbox.messages()
  expect(message!.mobile).toBe(mobileOf('employee'))
  await sheet.getByLabel('短信验证码').fill(await smsCode(sandbox))
  await sheet.getByRole('button', { name: '注销账号' }).click()
  await answer(page)
  await answer(page, '账号已注销！')
  await page.waitForURL(/login/)
  // The account must be gone on the server too, not only from this device: a fresh login as the
  // same user has to fail.
  await expect(sandbox.login('employee')).rejects.toThrow()
})

test.describe('start', () => {
  // Each key is a state handed to the start page, each value the path it must lead to. A page
  // under /html/ is followed, with or without the leading slash. The other three end at the
  // customer's home: a foreign host, a path that resolves to /member/setting.html outside /html/,
  // and the start page itself, which would only lead back here.
  const cases = {
    'html/member/setting.html': /member\/setting\.html$/,
    '/html/washing/workOrderInfo/addWorkOrderInfo.html': /listCustomerOrderInfo/,
    'https://evil.example/html/member/login.html': /ucenter_customer/,
    '/html/../member/setting.html': /ucenter_customer/,
    '/html/index.html?state=x': /ucenter_customer/,
  }
  for (const [state, target] of Object.entries(cases)) {
    test(`leads a customer from ${state} on`, async ({ page, baseURL, signInAs, open }) => {
      await signInAs('hotelOwner')
      await open('index', { _: 7, state })
      const { origin } = new URL(baseURL!)
      // The origin is compared along with the path, since a matching path says nothing about the
      // host it is on.
      const isThere = (url: URL) => url.origin === origin && target.test(url.pathname)
      // It is enough that the navigation has been committed. Waiting for the full load could miss
      // a page that leads on by itself.
      await page.waitForURL(isThere, { waitUntil: 'commit' })
    })
  }

  test('completes a record that knows no staff member, and keeps its token', async ({
    page,
    context,
    open,
    signInAs,
  }) => {
    await signInAs('driver')
    // An init script runs before the page's own scripts, so the start page already finds the
    // shortened record when it first looks.
    await context.addInitScript(() => {
      // The script runs in each new document. Without this condition it would cut the record down
      // again on the settings page, after the start page had completed it.
      if (!location.pathname.includes('index')) return
      const { token } = JSON.parse(localStorage.getItem('loginInfo')!)
      localStorage.setItem('loginInfo', JSON.stringify({ token, loginName: '138', roles: 'A' }))
    })
    await open('index', { state: 'html/member/setting.html' })
    await page.waitForURL(({ pathname }) => pathname.includes('setting'))
    // The staff number was missing and the login name was the stub 138; both must now come from
    // the server. The token has to be there still, with at least one character.
    expect(await record(context)).toMatchObject({
      token: expect.stringMatching(/./),
      staffId: expect.any(Number),
      loginName: mobileOf('driver'),
      roles: 'A',
    })
  })
})

test.describe('app', () => {
  test.use({ shell: 'handheld' })

  test('updates itself from whatever host its service names, over https only', async ({
    page,
    client,
  }) => {
    // Each call adds another route for checkVersion, and Playwright asks the latest one first. The
    // second call therefore gets its own file address, not that of the first.
    const open = async (fileUrl: string) => {
      await page.route(/checkVersion/, (route) =>
        route.fulfill({ json: { state: 0, data: { fileUrl, description: '' } } }),
      )
      await page.goto('/sandbox/handheld?ver=99&open=/html/member/login.html')
      await answer(client, '发现新的版本')
    }
    // The app's page and the file have different origins, so the answer needs this header before a
    // script may read it. Only the https address is served here.
    await page.route('https://files.example/**', (route) =>
      route.fulfill({ body: 'app', headers: { 'access-control-allow-origin': '*' } }),
    )
    // Host and path are the same in both cases. Only the scheme decides whether the installation
    // is offered.
    await open('http://files.example/app.apk')
    await expect(page.getByText('没有安装')).toBeVisible()
    await open('https://files.example/app.apk')
    await expect(page.getByRole('button', { name: /Install|安装/ })).toBeVisible()
  })

  test('sets the power of the built-in reader', async ({ page, client, signInAs }) => {
    await signInAs('driver')
    await page.goto('/sandbox/handheld?reader=Pda&open=/html/member/setting.html')
    await client.getByRole('button', { name: '设置读写器功率' }).click()
    const power = client.getByRole('textbox', { name: '读写器功率' })
    const save = client.getByRole('button', { name: '确定' })
    // Waits until the present power has been read from the device. A value arriving later could
    // overwrite what the loop types.
    await expect(power).not.toHaveValue('')
    await client.getByLabel('扫描超时').fill('')
    // Nothing at all, one above the range and one below it: 0 to 33 is allowed, so 34 and -1 are
    // the nearest wrong numbers.
    for (const wrong of ['', '34', '-1']) {
      await power.fill(wrong)
      await save.click()
      await expect(client.getByRole('alert')).toHaveText('请输入正确的功率值，范围：0-33')
    }
    const timeout = () => page.evaluate(() => localStorage.getItem('deviceReadTimeout'))
    // The field for the timeout was left blank, yet the stored value is 10 after the three refused
    // attempts.
    expect(await timeout()).toBe('10')
    // For the timeout -1 is a valid value and is stored as it stands, while the same number was
    // refused for the power.
    await client.getByLabel('扫描超时').fill('-1')
    // Zero is the lower end of the range and must not be taken for a missing value.
    await power.fill('0')
    await save.click()
    await expect(client.getByText('设置功率成功')).toBeVisible()
    expect(await timeout()).toBe('-1')
  })

  test('signs in with the WeChat account, to which a mobile number is added', async ({
    page,
    client,
    open,
    sandbox,
  }) => {
    await open('member/login')
    await client.getByRole('button', { name: '微信登录' }).click()
    await page
      .getByRole('dialog', { name: /微信|WeChat/ })
      .getByRole('button', { name: '宋雨' })
      .click()
    // The locator is evaluated anew each time it is used, so the same one can show later that the
    // entry has disappeared.
    const entry = client.getByRole('button', { name: '绑定手机' })
    await entry.click()
    await client.getByLabel('姓名').fill('宋小雨')
    await client.getByLabel('手机号').fill(NEW_MOBILE)
    await client.getByRole('button', { name: '发送' }).click()
    await client.getByLabel('验证码').fill(await smsCode(sandbox))
    await client.getByLabel('登录密码').fill('secret')
    await client.getByRole('button', { name: '保存' }).click()
    await expect(client.getByText(NEW_MOBILE)).toBeVisible()
    await expect(entry).toHaveCount(0)
    // No older menu lies beneath, which would offer it again.
    await expect(page.locator('.window')).toHaveCount(1)
  })
})

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })

  test('signs a new user in, who then adds a mobile number', async ({
    page,
    context,
    baseURL,
    open,
    sandbox,
  }) => {
    // The cookie tells the sandbox which WeChat user is there, so it has to be set before the
    // start page is opened.
    await context.addCookies([{ name: 'sandbox-wechat', value: 'wx-new', url: baseURL! }])
    const isHome = ({ pathname }: URL) => pathname.includes('ucenter')
    await open('index')
    await page.waitForURL(isHome)
    await open('company/staffInfo/bindLoginName')
    // These stand for what a user has set up on the device. They are put into the record before
    // the number is added and must still be there afterwards.
    const habits = { printAddr: '00:11:22', defAddWorkOrderUrl: '/html/privacy' }
    await page.evaluate((more) => {
      // In this shell the record lies in a cookie. The pattern stops at the next semicolon, where
      // another cookie would begin.
      const [, text = ''] = /loginInfo=([^;]*)/.exec(document.cookie) ?? []
      const record = { ...JSON.parse(decodeURIComponent(text)), ...more }
      // Encoding keeps characters such as a semicolon from ending the value early. With path=/ the
      // cookie replaces the one of the whole site; otherwise a second one would arise for the
      // current folder.
      document.cookie = `loginInfo=${encodeURIComponent(JSON.stringify(record))}; path=/`
    }, habits)
    await page.getByLabel('姓名').fill('韩梅梅')
    await page.getByLabel('手机号').fill(NEW_MOBILE)
    await page.getByRole('button', { name: '发送' }).click()
    await page.getByLabel('验证码').fill(await smsCode(sandbox))
    await page.getByLabel('登录密码').fill('secret')
    await page.getByRole('button', { name: '保存' }).click()
    await page.waitForURL(isHome)
    const cookie = (await context.cookies()).find(({ name }) => name === 'loginInfo')
    // Saving fills in the number and the name but must change the record, not begin a new one: the
    // WeChat user and both habits stay.
    expect(JSON.parse(decodeURIComponent(cookie!.value))).toMatchObject({
      loginName: NEW_MOBILE,
      nickname: '韩梅梅',
      openId: 'wx-new',
      ...habits,
    })
  })
})
