// A company's own record: founding it, its profile, who belongs to it, and inviting others.
import type { Page } from '@playwright/test'
import type { CompanyInfo, SubCompany } from '#business/companies'
import { expect, test } from './fixtures'
import { answer, ask, endLogin, picker, register } from './steps'

const company = async (page: Page): Promise<CompanyInfo> =>
  (await ask(page, '/company/companyInfo/ajax/loadCompanyInfo')).data

/**
 * The login record as the browser keeps it. A missing one becomes an empty object, so a comparison
 * fails with a readable difference instead of an exception.
 */
const record = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('loginInfo') ?? '{}'))

test('a company is founded once, though the answer is lost, and its founder works for it', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  await signInAs('withoutCompany')
  await open('company/companyInfo/addCompanyInfo')
  // A choice left over from another company. Founding one has to clear it, which is checked near
  // the end.
  await page.evaluate(() => localStorage.setItem('latestSelectComId', '108'))
  const name = page.getByLabel('公司名称')
  await name.fill('杭州净澜洗涤')
  // Leaving the field starts the search for namesakes. The short name finds a longer one that
  // exists already, and declining it empties the field.
  await name.blur()
  await answer(page, '杭州净澜布草洗涤有限公司', '取消')
  await expect(name).toHaveValue('')

  const save = page.getByRole('button', { name: '保存' })
  // The tap that saves is the one that leaves the field.
  await name.fill('杭州净澜洗涤')
  await save.click()
  await answer(page, '杭州净澜布草洗涤有限公司', '取消')
  // Declining emptied the name, and the save that waited for the search then goes on with the
  // empty field, so a second message follows the first.
  await answer(page, '公司名称不能为空')
  await name.fill('清溪（杭州）布草设备')
  await save.click()
  await answer(page, '公司名称')
  // The trailing space makes this text differ from the one filled in later, so that leaving the
  // field then has a change to react to.
  await name.fill('清溪布草设备 ')
  await page.getByLabel('布草设备厂商').check()
  await page.getByLabel('联系电话').fill('0571-88889999')
  await page.getByLabel('选择地区').click()
  // Each level appears after the one above it is chosen. The exact match keeps a button with a
  // longer name from being taken; the three choices are stored as 330000, 330100 and 330110.
  for (const region of ['浙江省', '杭州市', '余杭区']) {
    await page.getByRole('button', { name: region, exact: true }).click()
  }
  await expect(page.getByLabel('选择地区')).toHaveValue('浙江省杭州市余杭区')
  expectError(/ERR_/)
  // The search for namesakes adds no message of its own.
  await sandbox.breakdown({ kind: 'offline' })
  await name.fill('清溪布草设备')
  await save.click()
  await answer(page, /网络错误.*请再试一次/s)
  await sandbox.mend()
  // Unlike the failure before, this request reaches the server and only its answer is missing. The
  // company is therefore stored although the page reports an error, and the next save must be
  // recognised as a repetition.
  await sandbox.breakdown({ kind: 'lost', path: 'saveCompanyInfo' })
  await save.click()
  await answer(page, /网络错误.*请再试一次/s)
  await sandbox.mend()
  await save.click()
  await answer(page, '此次提交已经保存成功')
  await sandbox.fault({ kind: 'refuse', path: 'Info/ajax/updateState', message: '还有未付账单' })
  // Starts listening before the button is pressed and is awaited after the confirmation, so the
  // request can't slip by in between.
  const stopped = page.waitForRequest(/companyInfo\/ajax\/updateState/)
  await page.getByRole('button', { name: '禁用' }).click()
  await answer(page, /确定要禁用这家公司吗？.*清溪布草设备/s)
  expect(new URL((await stopped).url()).searchParams.get('state')).toBe('3')
  // The refusal leaves the company as it was, so the test can go on to manage it.
  await answer(page, '还有未付账单')
  await page.getByRole('button', { name: '管理' }).click()
  await page.waitForURL(/ucenter_customer/)

  expect(await record(page)).toMatchObject({ comName: '清溪布草设备', comType: '03' })
  // Were the old choice kept, it would still point to company 108 and not to the new one.
  expect(await page.evaluate(() => localStorage.getItem('latestSelectComId'))).toBeNull()
  expect(await company(page)).toMatchObject({
    tel: '0571-88889999',
    provinceId: '330000',
    cityId: '330100',
    areaId: '330110',
  })
  // Three attempts to save, one cut off, one with its answer lost and one repeated, have left a
  // single company.
  const mine = await ask(page, '/company/companyInfo/ajax/loadMyCompanyInfoList')
  expect(mine.data).toHaveLength(1)
})

test('a profile that was loaded is changed, and this device prints by it at once', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  // Values this test doesn't touch on the form. They must come through the save unchanged, as a
  // form that sent only its visible fields could lose them.
  const before = { businessLicensePic: /营业执照/, deviceNames: 'A100,UHF' }
  await open('company/companyInfo/editCompanyInfo')
  await expect(page.getByRole('button', { name: '申请布草样品' })).toBeVisible()
  await page.getByLabel('联系电话').fill('0571-88889999')
  await page.getByLabel('收货打印小票').uncheck()
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '修改成功！')
  // The form's text; soon after it, on the page that follows, the server's number.
  await expect(async () => expect(Number((await record(page)).workOrderPrintFlag)).toBe(0)).toPass()
  // The picture is split off because it is matched by a pattern, while the rest is compared by
  // value.
  const { businessLicensePic, ...saved } = await company(page)
  expect(businessLicensePic).toMatch(before.businessLicensePic)
  // Just the one flag that was unchecked goes to 0; its neighbour stays 1.
  expect(saved).toMatchObject({
    tel: '0571-88889999',
    workOrderPrintFlag: 0,
    workOutOrderPrintFlag: 1,
    deviceNames: before.deviceNames,
    areaId: '330110',
  })
})

test('the founder hands the company over', async ({ signInAs, open, page }) => {
  await signInAs('owner')
  await open('company/companyInfo/changeCreater')
  await page.getByLabel('新创建人').click()
  // The present founder isn't offered as a successor. The picker has to hold the other name for
  // the next step to succeed.
  await expect(picker(page).getByText('陈国平')).toHaveCount(0)
  await picker(page).getByText('林晓燕').click()
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '确定要把公司转移', '取消')
  await page.getByRole('button', { name: '保存' }).click()
  // Set up after the cancelled attempt and before the confirmation, so it catches the request that
  // the confirmation sends.
  const request = page.waitForRequest(/saveChangeCreater/)
  await answer(page, '确定要把公司转移')
  // The anchors allow the new founder's id and at most parameters from one beginning with an
  // underscore onward; another field in front would fail.
  expect((await request).postData()).toMatch(/^newCreaterStaffId=\d+(&_.*)?$/)
  await page.waitForURL(/ucenter/)
  const { data } = await ask(page, '/company/staffInfo/ajax/listStaffInfo')
  // The answer is an object whose values are lists of people; they are joined into one list so
  // that a person is found whichever group holds them.
  const people: { nickname: string; roleName: string }[] = Object.values<never[]>(data).flat()
  expect(people.find(({ nickname }) => nickname === '林晓燕')?.roleName).toContain('ROLE_CREATER')
})

test('a subsidiary is known by its code', async ({ signInAs, open, page }) => {
  await signInAs('owner')
  await open('company/subcompany/listSubcompanyInfo')
  const companies = await ask(page, '/company/companyInfo/ajax/loadCompanyInfoList')
  // The code is taken from the server's own record of the other company, so the test doesn't
  // depend on a fixed value.
  const other: CompanyInfo = companies.data.entities.find(
    ({ comName }: CompanyInfo) => comName === '宁波海晏洗涤有限公司',
  )
  const rows = page.locator('.list > li h2')
  await expect(rows).toHaveCount(1)
  await page.getByRole('button', { name: '添加' }).click()
  await page.getByLabel('子公司名称').fill(other.comName)
  await page.getByLabel('认证码').fill('WRONG')
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '认证码不正确')
  // After the refusal the form is still open with the name in it, so only the code is filled in
  // again.
  await page.getByLabel('认证码').fill(other.validateCode)
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '保存成功')
  await expect(rows).toHaveCount(2)
  // The subsidiary just added is the last in the list; the check of the remaining name proves that
  // the right one went.
  await page.getByRole('button', { name: '删除' }).last().click()
  await answer(page, '确定要删除吗')
  await expect(rows).toHaveCount(1)
  const left: SubCompany[] = (await ask(page, '/company/companyInfo/loadSubCompanyList')).data
  expect(left.map(({ subComName }) => subComName)).toEqual(['湖州净澜布草洗涤有限公司'])
})

test('the centre is for those who manage the company', async ({ signInAs, open, page }) => {
  await signInAs('manager')
  await open('company/companyCenter')
  // Waiting for a button that must be there shows that the page is ready; only then does the
  // absence of the other one mean anything.
  await expect(page.getByRole('button', { name: '采购订单' })).toBeVisible()
  await expect(page.getByRole('button', { name: '系统管理' })).toHaveCount(0)
  await signInAs('accountant')
  await open('company/companyCenter')
  await page.waitForURL(/member\/ucenter/)
})

test('a guest opens an invitation, isn’t sent away to sign in, and joins', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  await signInAs('hotelOwner')
  await open('company/companyInfo/inviteCompany')
  // Read while the login still exists, since the guest's link has to name the inviter and the
  // company by these ids.
  const { staffId, comId } = await record(page)
  await endLogin(page)
  // The first request for the code is refused with 401. The page must offer another try in place
  // of the sign-in form, and the retry then succeeds because the fault holds for one request.
  await sandbox.fault({ kind: 'status', status: 401, path: 'getInviteQrCode' })
  expectError(/401/)
  await open('company/companyInfo/inviteCompany', { stfid: staffId, comid: comId })
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByText('我是 沈佳怡')).toBeVisible()
  // The picture's address carries the invitation link in its text parameter. Opening that link
  // does what scanning the code would do.
  const code = await page.getByRole('img', { name: '邀请二维码' }).getAttribute('src')

  await page.goto(new URL(code!).searchParams.get('text')!)
  const request = page.waitForRequest(/saveRegStaffInfo/)
  await register(page, sandbox, '13912345678')
  // The body is form-encoded, so its values are strings and the ids are converted before they are
  // compared.
  const sent = new URLSearchParams((await request).postData()!)
  expect(Object.fromEntries(sent)).toMatchObject({
    inviteComId: String(comId),
    inviteStaffId: String(staffId),
  })
  await answer(page, /保存成功.*管理员同意您加入后/s)
})

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })

  test('whoever shares an invitation is the one who invites', async ({
    signInAs,
    open,
    page,
    sandbox,
  }) => {
    const [own, other] = ['manager', 'owner'] as const
    const { staffId: first } = JSON.parse(await sandbox.login(other))
    const { staffId } = JSON.parse(await sandbox.login(own))
    await signInAs(own)
    // The link names somebody else as the inviter, and the page shows that person. The shared card
    // must nevertheless carry the id of the one signed in.
    await open('company/companyInfo/inviteCompany', { stfid: first })
    await expect(page.getByText('我是 陈国平')).toBeVisible()
    const card = page.getByText('使用本平台')
    // Shares again until a card shows. The short timeout lets each attempt give up quickly instead
    // of using up the usual waiting time.
    await expect(async () => {
      await page.evaluate(() => (window.WeixinJSBridge as unknown as { share(): void }).share())
      await expect(card).toBeVisible({ timeout: 200 })
    }).toPass()
    await expect(card).toContainText('邀请加入本平台 - 布草洗涤管理系统')
    await expect(card).toContainText(`inviteCompany.html?stfid=${staffId}&comid=`)
  })
})

test.describe('in the app', () => {
  test.use({ shell: 'handheld' })

  test('a card that is shared leads to the invitation that it was shared from', async ({
    signInAs,
    open,
    page,
    client,
    sandbox,
  }) => {
    const { staffId, comId } = JSON.parse(await sandbox.login('manager'))
    await signInAs('manager')
    // Both invitation pages are shared in the same way but lead to different addresses, so a card
    // that kept the first page's link would fail in the second round.
    for (const [screen, link] of [
      ['companyInfo/inviteCompany', `inviteCompany.html?stfid=${staffId}`],
      ['staffInfo/invite', `invite.html?stfid=${staffId}&comid=${comId}`],
    ] as const) {
      await open(`company/${screen}`)
      // The share buttons belong to the shell around the page and are looked up in client, whereas
      // the finished card appears in page.
      await client.getByRole('button', { name: '分享给朋友' }).click()
      await client.getByRole('button', { name: '我的好友' }).click()
      await expect(page.getByRole('dialog')).toContainText(link)
    }
  })
})
