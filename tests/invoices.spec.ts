// From a paid bill to its invoice and back, with what the tax platform demands on the way.
import type { Page } from '@playwright/test'
import type { OrderInfo } from '#business/payments'
import { expect, test } from './fixtures'
import type { Sandbox } from './sandbox'
import { answer, ask, post } from './steps'

/**
 * The paths given to open have no leading slash, while those given to ask and post below start
 * with one.
 */
const invoices = 'invoice/fpOrderInfo/listFpOrderInfo'
const hotelBills = 'washing/customerOrderInfo/listCustomerMonthlyBill'

/**
 * Without exact, Playwright matches any part of a button's name and ignores case, so a short name
 * could find several buttons and fail the click.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** The one bill of the hotel that is paid and has no invoice yet, and later its invoice. */
const bill = (page: Page) => page.locator('.list > li').filter({ hasText: '6980.00' })

/** The code is in the text message that the platform has sent. */
const codeDialog = (page: Page) => page.getByRole('dialog', { name: '输入税局登录验证码' })

/**
 * Reads the code and sends it, but doesn't wait for the outcome. That is left to the caller,
 * because a test may want the answer to get lost.
 */
async function sendCode(page: Page, sandbox: Sandbox) {
  const dialog = codeDialog(page)
  // messages() is read just once, without retrying, so the dialog has to report the sending first.
  await expect(dialog).toContainText('验证码已发送至')
  const [message] = await sandbox.messages()
  // Takes the first six digits in a row from the first message. Without a message or such digits
  // this line throws.
  await dialog.getByLabel('验证码').fill(/\d{6}/.exec(message!.text)![0])
  await dialog.getByRole('button', { name: '确定' }).click()
}

/**
 * For a code that is accepted. An action that a button had started, such as issuing, isn't resumed
 * by it: the callers click that button again afterwards.
 */
async function enterCode(page: Page, sandbox: Sandbox) {
  await sendCode(page, sandbox)
  await answer(page, '提交验证码成功，请重新执行操作！')
  await expect(codeDialog(page)).toHaveCount(0)
}

/** On pages that are opened from now on. */
const shortenMinutes = (page: Page) =>
  page.addInitScript(() => {
    // The native function is kept before it is replaced, or shorter would call itself without end.
    const { setTimeout } = window
    // Only delays above 50 seconds shrink: 60,000 ms become 3,000, while 2,000 stay 2,000, so
    // short timers keep their pace. Further arguments of setTimeout aren't passed on.
    const shorter = (run: () => void, ms = 0) => setTimeout(run, ms > 50_000 ? ms - 57_000 : ms)
    Object.assign(window, { setTimeout: shorter })
  })

/**
 * Expects the hotel's list of bills to be open. The tax number is filled in by the form itself,
 * and waiting for it keeps the typing from starting before the data is there.
 */
async function apply(page: Page) {
  await bill(page).getByRole('button', { name: '申请开票' }).click()
  await expect(page.getByLabel('购买方税号')).toHaveValue('91330106MA2KXYR46E')
  await page.getByLabel('手机号码').fill('13800002001')
  await button(page, '保存').click()
  await answer(page, '保存成功')
}

/**
 * Picks goods in the dialog and waits until both name and rate have reached the form, so that a
 * following click on a button sends them. Pass '' as the rate where the form can't offer the one
 * that the goods have.
 */
async function chooseGoods(page: Page, name = '布草租赁费', rate = '0.13') {
  await page.getByLabel('商品名称').click()
  await page.getByRole('dialog').getByText(name).click()
  await expect(page.getByLabel('商品名称')).toHaveValue(name)
  await expect(page.getByLabel('商品税率')).toHaveValue(rate)
}

/** Bills and invoices come without what is 0 in them. */
const leaveZerosOut = (page: Page) =>
  page.route(/ajax\/load(Fp)?OrderInfo/, async (route) => {
    // The real answer is fetched and only thinned out. The pattern has no end, so it covers the
    // lists, such as loadOrderInfoList, as well as single records.
    const response = await route.fetch()
    // JSON.parse drops a property when its reviver returns undefined: { state: 0, a: 0, b: '0', c:
    // '0.00' } becomes { state: 0, c: '0.00' }. The state is spared because 0 there means success.
    const read = (name: string, value: unknown) =>
      name !== 'state' && (value === 0 || value === '0') ? undefined : value
    await route.fulfill({ response, json: JSON.parse(await response.text(), read) })
  })

test('a paid bill is invoiced, seen by the hotel, and its invoice taken back', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  // Set before the first page is opened, and it stays in force through all the sign-ins of this
  // test.
  await leaveZerosOut(page)
  await signInAs('hotelOwner')
  await open(hotelBills)
  // The text 开票 is part of the button 申请开票, so its absence shows that an unpaid bill offers no
  // application.
  const unpaid = page.locator('.list > li').filter({ hasText: '未支付' }).first()
  await expect(unpaid).toBeVisible()
  await expect(unpaid).not.toContainText('开票')
  await apply(page)
  await expect(bill(page)).toBeVisible()

  await signInAs('accountant')
  await open(invoices)
  // Listening starts before the click, since the request could otherwise be over too soon. The
  // digit in the pattern makes sure that the bill's id really is in the address.
  const loaded = page.waitForRequest(/loadFpOrderInfo\?.*refOrderId=\d/)
  await bill(page).getByRole('button', { name: '审批' }).click()
  await loaded
  await chooseGoods(page)
  // The demand is set up only now, so that the click on 审核开票 is what runs into it.
  await sandbox.taxDemand({ code: '070003' })
  const issue = button(page, '审核开票')
  // This first try ends at the code dialog. The second one, after the code, has to be confirmed
  // anew and then succeeds.
  await issue.click()
  await answer(page, '确定要开具发票吗？')
  await enterCode(page, sandbox)
  await issue.click()
  await answer(page, '确定要开具发票吗？')
  await answer(page, '开票成功！')
  await page.getByText('已开票', { exact: true }).first().click()
  const issued = page.locator('#ulIssuedListBox > li')
  await expect(issued.first()).toContainText('6980.00')
  await issued.first().getByRole('heading').click()
  await expect(page.getByText('点击下载发票')).toBeVisible()
  // A locator searches again each time it is used, so issue now looks at the page of the issued
  // invoice.
  await expect(issue).toHaveCount(0)

  await signInAs('hotelOwner')
  await open(hotelBills)
  // The button that offered to apply for an invoice has given way to one that shows it.
  await bill(page).getByRole('button', { name: '查看发票' }).click()
  await expect(page.locator('main')).toContainText('布草租赁费')
  await expect(page.getByText('点击下载发票')).toBeVisible()

  await signInAs('accountant')
  await open('invoice/fpRedOrderInfo/addFpRedOrderInfo')
  // Nothing can be submitted before an invoice is chosen; the button is used further down, once
  // one has been.
  await expect(button(page, '提交申请')).toHaveCount(0)
  await button(page, '请选择要红冲的发票').click()
  await page.getByRole('dialog').getByText('6980.00').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(page.locator('table')).toContainText('布草租赁费')
  await page.getByLabel('红冲原因').selectOption('销货退回')
  // This time the demand comes as a failed request.
  expectError('status of 500')
  await sandbox.taxDemand({ code: '070004', asFailure: true })
  await button(page, '提交申请').click()
  await enterCode(page, sandbox)
  await button(page, '提交申请').click()
  await answer(page, '保存成功')
  await page.getByText('已开票', { exact: true }).click()
  await expect(page.locator('#ulIssuedListBox > li')).toHaveCount(2)

  // What was taken back counts no more, and the bill can have another invoice.
  await open('member/ucenter')
  await button(page, '发票管理').click()
  await expect(page.locator('#hpkjje')).toHaveText('8260.00')
  await expect(page.locator('#fphjje')).toHaveText(/\d\.\d\d/)
  const { data } = await ask(page, '/order/orderInfo/ajax/loadOrderInfoList', { pageSize: -1 })
  // The interface gives the amount as a number, where the page shows 6980.00. If no bill matches,
  // ofBill is undefined and the next line throws.
  const ofBill = data.entities.find((each: OrderInfo) => each.orderAmount === 6980)
  expect(ofBill.invoiceState).toBe(7)
})

test('whoever was faster has issued the invoice, and a lost answer doesn’t issue it twice', async ({
  signInAs,
  open,
  page,
  context,
  sandbox,
  expectError,
}) => {
  await signInAs('accountant')
  await open(invoices)
  const screen = { id: 790003 }
  await open('invoice/fpOrderInfo/showFpOrderInfo', screen)
  // A page in the same context shares the cookies, so it is signed in without signInAs.
  const second = await context.newPage()
  await second.goto(page.url())
  // Both pages are filled in before either issues, which leaves the second with an outdated view
  // once the first is through.
  await chooseGoods(page)
  await chooseGoods(second)

  expectError('ERR_')
  // Lost means that the request is carried out but its answer never arrives. The page can't tell
  // this from a failure and asks to try again.
  await sandbox.breakdown({ kind: 'lost', path: 'issueFp' })
  await button(page, '审核开票').click()
  await answer(page, '确定要开具发票吗？')
  await answer(page, '请再试一次')
  await sandbox.mend()
  await button(page, '审核开票').click()
  await answer(page, '确定要开具发票吗？')
  // The repeated request is recognised as the one already carried out. The page then goes on to
  // report success as usual.
  await answer(page, '此次提交已经保存成功')
  await answer(page, '开票成功！')

  await button(second, '审核开票').click()
  await answer(second, '确定要开具发票吗？')
  await answer(second, '发票已开具')
  // After the refusal the second page shows the invoice as it now is, and so offers neither
  // issuing nor rejecting.
  await expect(second.getByText('点击下载发票')).toBeVisible()
  await expect(button(second, '审核开票')).toHaveCount(0)
  await expect(button(second, '驳回申请')).toHaveCount(0)
})

const goods = { spbm: '3070503000000000000', spmc: '布草洗涤费' }

/** Somebody else issues an invoice while it is open on the page. */
const issueElsewhere = (page: Page, id: number) =>
  post(page, '/invoice/fpOrderInfo/ajax/issueFp', {
    id,
    ...goods,
    sl: '0.01',
    jbrxm: '何静',
    fpOrderDetailList: [goods],
  })

test('what was issued meanwhile stays issued when its application is put right', async ({
  signInAs,
  open,
  page,
}) => {
  const screen = { id: 790003 }
  await signInAs('accountant')
  await open('invoice/fpOrderInfo/editFpOrderInfo', screen)
  await page.getByLabel('邮箱地址').fill('new@example.com')
  // The form was loaded and changed before this, so what it holds about the state of the invoice
  // is outdated when it is saved.
  expect(await issueElsewhere(page, screen.id)).toMatchObject({ state: 0 })
  await button(page, '保存').click()
  await answer(page, '保存成功')
  const { data } = await ask(page, '/invoice/fpOrderInfo/ajax/loadFpOrderInfo', screen)
  // Both changes have to survive: the mail from the form and the state from the issuing. A save
  // that wrote back the whole record as it was loaded would undo the second.
  expect(data).toMatchObject({ fpStatus: '5', yxdz: 'new@example.com' })
})

test('what others have put right in an application is on its invoice', async ({
  signInAs,
  open,
  page,
}) => {
  const screen = { id: 790003 }
  const path = '/invoice/fpOrderInfo/ajax/'
  await signInAs('accountant')
  await open('invoice/fpOrderInfo/issueFp', screen)
  // On this screen the goods come with 0.01, while showFpOrderInfo gives 0.13 for the same goods
  // and invoice.
  await chooseGoods(page, '布草租赁费', '0.01')
  const { data } = await ask(page, `${path}loadFpOrderInfo`, screen)
  const { fpOrderDetailList, ...invoice } = data
  // The update is sent without the detail rows and after the page has loaded the old number. Were
  // the page to issue with its own copy, RIGHT would be overwritten.
  await post(page, `${path}updateFpOrderInfo`, { ...invoice, gfsh: 'RIGHT' })
  await button(page, '开具发票').click()
  await answer(page, '开票成功！')
  const issued = await ask(page, `${path}loadFpOrderInfo`, screen)
  expect(issued.data).toMatchObject({ gfsh: 'RIGHT', fpStatus: '5' })
})

test('what was issued meanwhile isn’t sent to be issued once more', async ({
  signInAs,
  open,
  page,
}) => {
  const screen = { id: 790003 }
  await signInAs('accountant')
  await open(invoices)
  // The list is opened before the form, and the page is back at it when the test ends.
  await open('invoice/fpOrderInfo/issueFp', screen)
  await chooseGoods(page, '布草租赁费', '0.01')
  await issueElsewhere(page, screen.id)
  // Recording starts after issueElsewhere, whose own call to issueFp would otherwise be counted.
  const sent: string[] = []
  page.on('request', (request) => sent.push(request.url()))
  await button(page, '开具发票').click()
  await answer(page, '该账单已开具发票')
  await page.waitForURL(/listFpOrderInfo/)
  // Checked only once the page has left for the list, when a wrongly sent request would already
  // have been recorded.
  expect(sent.filter((url) => url.includes('issueFp'))).toEqual([])
})

test('goods with a rate that nobody offers leave it open', async ({ signInAs, open, page }) => {
  await signInAs('accountant')
  await open('invoice/fpOrderInfo/showFpOrderInfo', { id: 790003 })
  // Neither 6% nor 6 is a rate that the form offers, so both have to leave the field empty.
  for (const [spmc, sl] of [
    ['布草配送费', '6%'],
    ['布草回收费', '6'],
  ] as const) {
    await post(page, '/invoice/fpGovProduct/ajax/saveFpGovProduct', { ...goods, spmc, sl })
  }
  await chooseGoods(page, '布草配送费', '')
  // Goods with a known rate come in between: the field goes from '' to 0.13 and back to ''. This
  // shows that an earlier rate is cleared and doesn't stick to the next goods.
  await chooseGoods(page)
  await chooseGoods(page, '布草回收费', '')
  const sent = page.waitForRequest('**/issueFp')
  await button(page, '审核开票').click()
  await answer(page, '确定要开具发票吗？')
  // The open rate is sent as an empty string, and the invoice is issued all the same.
  expect((await sent).postDataJSON()).toMatchObject({ sl: '' })
  await answer(page, '开票成功！')
})

test('nothing is left to decide about an application that was just rejected', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('accountant')
  await open('invoice/fpOrderInfo/showFpOrderInfo', { id: 790003 })
  await button(page, '驳回申请').click()
  await answer(page, '确定要作废该发票的申请吗？')
  await answer(page, '作废成功！')
  // The page shows the new state without being opened again.
  await expect(page.locator('main')).toContainText('已驳回')
  await expect(button(page, '审核开票')).toHaveCount(0)
})

test('any issued invoice can be chosen to be taken back, and the code can be entered after a lost try', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  await signInAs('accountant')
  await open('invoice/fpRedOrderInfo/addFpRedOrderInfo')
  await button(page, '请选择要红冲的发票').click()
  const choices = page.getByRole('dialog')
  // Waiting for the table makes sure that a choice has been taken over before the dialog is opened
  // for the next one.
  const choose = async (state: string) => {
    await choices.getByText(state).click()
    await choices.getByRole('button', { name: '确定' }).click()
    await expect(page.locator('table')).toBeVisible()
  }
  await choose('已冲红')
  await button(page, '请选择要红冲的发票').click()
  await choose('正常')
  // The figure is 1280 / 1.01 to ten decimals, so the price appears unrounded. It also shows that
  // the second choice has replaced the first.
  await expect(page.locator('table')).toContainText('1267.3267326733')
  await page.getByLabel('红冲原因').selectOption('销货退回')

  expectError('ERR_')
  // Here the request never gets through, unlike a lost answer. So nothing is saved by the first
  // try, and the next one isn't told that it was already saved.
  await sandbox.breakdown({ kind: 'offline', path: 'saveFpRedOrderInfo' })
  await button(page, '提交申请').click()
  await answer(page, '请再试一次')
  await sandbox.mend()
  // Set after the failed try, so it is the second click that meets the demand and the third that
  // saves.
  await sandbox.taxDemand({ code: '070003' })
  await button(page, '提交申请').click()
  await enterCode(page, sandbox)
  await button(page, '提交申请').click()
  await answer(page, '保存成功')
})

test('a face is checked by one question after the other, until the code is closed', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  const asked: number[] = []
  page.on('request', (request) => {
    // The time of each question is noted, as both their number and their distance matter below.
    if (request.url().includes('getQrCodeAuthState')) asked.push(Date.now())
  })
  await signInAs('accountant')
  await sandbox.taxDemand({ code: '070001' })
  await open('invoice/index')
  const code = page.getByRole('dialog', { name: '使用电子税务局APP扫码认证' })
  await expect(code.getByRole('img')).toBeVisible()
  // Asking by hand must not start a second round of questions beside the one that is running.
  for (const _ of [1, 2]) {
    await code.getByRole('button', { name: '已认证' }).click()
    await answer(page, '尚未认证')
  }
  await expect.poll(() => asked.length).toBeGreaterThan(4)
  // The first three questions are left out, since the clicks may have put them close together.
  // place 0 gives asked[3] - asked[2], so with times of 4000, 6000 and 8000 from the third on the
  // pauses are 2000 and 2000. More than four questions guarantee at least two pauses.
  const pauses = asked.slice(3).map((time, place) => time - asked[place + 2]!)
  expect(Math.min(...pauses)).toBeGreaterThan(1500)

  await code.getByRole('button', { name: '关闭' }).click()
  const before = asked.length
  // This is twice the shortest pause allowed above, which gives a round that is still running time
  // to show itself.
  await page.waitForTimeout(3000)
  expect(asked.length - before).toBeLessThan(1)

  // The bureau's app reads the address in the code.
  const begun = page.waitForResponse('**/getAuthQRCode')
  await open('invoice/index')
  const { ewm } = (await (await begun).json()).data
  // Called from the test and not from the page, just as a phone would do it. The header ties the
  // call to the world of this test. The page has to find out through its own questions.
  await fetch(ewm, { headers: { 'sandbox-world': sandbox.world } })
  await answer(page, '人脸识别成功，请重新执行操作！')
  await expect(code).toHaveCount(0)
  // Nobody has to ask for them again.
  await expect(page.locator('#zsxed')).toHaveText('750000.00')
})

test('a platform that wants a face check before it gives out the code for one is asked once', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  let asked = 0
  await page.route('**/getAuthQRCode', (route) => {
    // The request for the code is itself answered with the demand for a face check. If the page
    // treated this like any other demand, it would ask for a code again and again.
    asked++
    return route.fulfill({ json: { state: '070001', message: '人脸认证已过期！' } })
  })
  await signInAs('accountant')
  await sandbox.taxDemand({ code: '070001' })
  await open('invoice/index', {}, { beforeAnswers: true })
  await answer(page, '人脸认证已过期！')
  expect(asked).toBe(1)
})

test('a code whose answer is lost can be sent again, and whoever has to be patient is asked to try in a minute', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  await shortenMinutes(page)
  await signInAs('accountant')
  await sandbox.taxDemand({ code: '070003' })
  await open('invoice/index')
  expectError('ERR_')
  await sandbox.breakdown({ kind: 'lost', path: 'uploadVerificationCode' })
  // Only sendCode fits here, as enterCode would wait for a success that doesn't come.
  await sendCode(page, sandbox)
  await answer(page, '网络错误')
  await sandbox.mend()
  // The dialog has stayed open with the code in it, so it is sent again without being typed.
  await codeDialog(page).getByRole('button', { name: '确定' }).click()
  // It was taken by the first try.
  await answer(page, '此次提交已经保存成功')
  await answer(page, '提交验证码成功，请重新执行操作！')
  const credit = page.locator('#zsxed')
  await expect(credit).toHaveText('750000.00')

  await sandbox.taxDemand({ code: '070002' })
  await open('invoice/index')
  await answer(page, '开票请求太频繁，请等1分钟后再试！')
  await expect(credit).toHaveText('–')
  // The button isn't offered during the wait, which shortenMinutes has cut from 60 to 3 seconds.
  // The click below waits until it appears.
  await expect(button(page, '重试')).toHaveCount(0)
  await button(page, '重试').click()
  await expect(credit).toHaveText('750000.00')
  await expect(button(page, '重试')).toHaveCount(0)

  await sandbox.breakdown({ kind: 'offline', path: 'queryTotal' })
  await open('invoice/index')
  await answer(page, '网络错误')
  await sandbox.mend()
  // After a network error there is no minute to wait for, so the button can be used once the
  // connection is back.
  await button(page, '重试').click()
  await expect(credit).toHaveText('750000.00')
})

test('a title that was typed or suggested is nobody else’s, and may differ from the contract’s', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('hotelOwner')
  await open(hotelBills)
  await bill(page).getByRole('button', { name: '申请开票' }).click()
  // The field holds the id of the record that the title was taken from, and 0 for a title that was
  // typed or suggested.
  const record = page.locator('#refGovCusId')
  await button(page, '选择历史开票信息').click()
  await page.getByRole('dialog').getByText('杭州西溪云舍酒店').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(record).toHaveValue('793001')
  await expect(page.getByLabel('邮箱地址')).toHaveValue('fapiao@example.com')
  await page.getByLabel('购买方名称').fill('上海')
  await expect(record).toHaveValue('0')
  // The phone was locked.
  await page.reload()
  // The blank at the end of the typed name doesn't keep the page from asking for suggestions.
  const asked = page.waitForRequest('**/queryPlatformCustomerByName*')
  await page.getByLabel('购买方名称').fill('上海云栖 ')
  await expect(record).toHaveValue('0')
  await asked
  // The field is left, and loses its blank, well before the finger is lifted.
  await page.getByText('上海云栖商务服务有限公司').click({ delay: 1000 })
  await expect(page.getByLabel('购买方税号')).toHaveValue('91310115MA1KYQSW3E')
  await expect(record).toHaveValue('0')

  await page.getByLabel('手机号码').fill('13800002001')
  await button(page, '保存').click()
  const differs = '发票抬头与租洗协议签署方不一致，是否要继续开票？'
  await answer(page, differs, '取消')
  await button(page, '保存').click()
  // Only the confirmed request carries confirmFlag=1, so the save that brought up the question
  // can't be mistaken for it.
  const sent = page.waitForRequest('**/saveFpOrderInfo?confirmFlag=1')
  await answer(page, differs, '确认开票')
  // The mail is empty: the address of the hotel chosen earlier must not go along with another
  // buyer's title.
  expect((await sent).postDataJSON()).toMatchObject({
    gfmc: '上海云栖商务服务有限公司',
    refGovCusId: '0',
    yxdz: '',
    fpSrc: '0',
  })
  await answer(page, '保存成功')
})

test('an application whose answer got lost is made once', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  // This calls the interface as the accountant, while the page stays signed in as the hotel's
  // owner.
  const laundry = await sandbox.elsewhere('accountant')
  const applications = async () =>
    (await laundry('/invoice/fpOrderInfo/ajax/loadFpOrderInfoList', { fpStatus: 1 })).entityCount
  const before = await applications()
  await signInAs('hotelOwner')
  await open('invoice/fpOrderInfo/applyFp', { orderId: 650005 })
  await page.getByLabel('手机号码').fill('13800002001')
  expectError('ERR_')
  await sandbox.breakdown({ kind: 'lost', path: 'saveFpOrderInfo' })
  await button(page, '保存').click()
  await answer(page, '请再试一次')
  await sandbox.mend()
  await button(page, '保存').click()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '保存成功！')
  // One more than before, although the application was submitted twice.
  expect(await applications()).toBe(before + 1)
})

test('an issuer without a region stays without one, and keeps the password that nobody sees', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('accountant')
  await open('invoice/fpIssueStaff/listFpIssueStaff')
  await open('invoice/fpIssueStaff/editFpIssueStaff', { id: 795002 })
  await expect(page.getByLabel('登录密码')).toHaveAttribute('type', 'password')
  await page.getByLabel('手机号码').fill('13800001002')
  const saved = page.waitForRequest('**/updateFpIssueStaff')
  await button(page, '保存').click()
  // The form never gets the real password. It sends the mask back untouched, and what was empty
  // stays an empty string.
  expect((await saved).postDataJSON()).toMatchObject({
    areaCode: '',
    userType: '',
    userPwd: '********',
    mobile: '13800001002',
  })
  await answer(page, '保存成功')
  await expect(page.locator('.list > li').filter({ hasText: '13800001002' })).toHaveCount(1)

  // A new one outlives what somebody else changes meanwhile.
  const screen = { id: 795002 }
  await open('invoice/fpIssueStaff/editFpIssueStaff', screen)
  await page.getByLabel('登录密码').fill('secret')
  const path = '/invoice/fpIssueStaff/ajax/'
  const { data } = await ask(page, `${path}loadFpIssueStaff`, screen)
  await post(page, `${path}updateFpIssueStaff`, { ...data, mobile: '13800001003' })
  const again = page.waitForRequest('**/updateFpIssueStaff')
  await button(page, '保存').click()
  // The password comes from the form and the number from the other change, though the form had
  // loaded 13800001002. Only what was edited here is laid over the current record.
  expect((await again).postDataJSON()).toMatchObject({ userPwd: 'secret', mobile: '13800001003' })
  await answer(page, '保存成功')
})

test('a company’s login at the tax bureau is kept with whatever number its clerk has', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('accountant')
  const login = {
    id: 7,
    comName: '净澜',
    nsrsbh: '9133',
    dlsf: '1',
    dlzh: 'a',
    dq: '浙江',
    xm: '林',
  }
  // These values are handed over with the address and fill the form, so just the password and the
  // number remain to be typed.
  await open('invoice/fpMerchantInfo/addFpMerchantInfo', login)
  await page.getByLabel('电子税局登录密码').fill('secret')
  await page.getByLabel('办税人手机号码').fill('0571-88886666')
  await button(page, '保存').click()
  await answer(page, '保存成功')
  await expect(page.locator('.list > li').filter({ hasText: '0571-88886666' })).toHaveCount(1)
})

test('typing a buyer’s name makes the tax platform send one code, and leaves the former buyer’s mail behind', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  await signInAs('accountant')
  await open('invoice/fpOrderInfo/addFpOrderInfo')
  await button(page, '选择客户开票信息').click()
  await page.getByRole('dialog').getByText('杭州西溪云舍酒店').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  const mail = page.getByLabel('邮箱地址')
  await expect(mail).toHaveValue('fapiao@example.com')

  await sandbox.taxDemand({ code: '070003' })
  const name = page.getByLabel('购买方名称')
  await name.fill('上海云')
  const dialog = page.getByRole('dialog', { name: '输入税局登录验证码' })
  await dialog.getByLabel('验证码').fill('123')
  await dialog.getByRole('button', { name: '关闭' }).click()
  const openAgain = page.locator('.suggestions').getByRole('button', { name: '输入税局登录验证码' })
  await openAgain.click()
  await expect(dialog.getByLabel('验证码')).toHaveValue('123')
  // Closing the dialog keeps both the typed digits and the code already sent, so opening it again
  // doesn't cost a second message.
  expect(await sandbox.messages()).toHaveLength(1)
  // A code that was refused is replaced.
  await dialog.getByRole('button', { name: '确定' }).click()
  await answer(page, '验证码不正确！')
  await dialog.getByRole('button', { name: '关闭' }).click()
  await openAgain.click()
  await expect(dialog.getByLabel('验证码')).toHaveValue('')
  expect(await sandbox.messages()).toHaveLength(2)
  await dialog.getByRole('button', { name: '关闭' }).click()

  await button(page, '选择客户开票信息').click()
  await page.getByRole('button', { name: '同步税局客户' }).click()
  // This one has sent another code.
  await expect(dialog.getByLabel('验证码')).toHaveValue('')
  // The code dialog has to go first: with two dialogs open, the next line would match both and
  // Playwright would refuse to click.
  await dialog.getByRole('button', { name: '关闭' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click()
  await name.fill('上海云栖')
  await openAgain.click()
  await enterCode(page, sandbox)
  // The suggestions turn up without the name being typed again after the code.
  await page.getByText('上海云栖商务服务有限公司').click()
  await expect(mail).toHaveValue('')

  // The code goes to the laundry: its telephone number is no business of a hotel.
  await shortenMinutes(page)
  await signInAs('hotelOwner')
  await open(hotelBills)
  await bill(page).getByRole('button', { name: '申请开票' }).click()
  await sandbox.taxDemand({ code: '070003' })
  await name.fill('上海云栖')
  await expect(page.locator('.suggestions')).toContainText('暂时无法查询客户信息，请直接填写')
  // The keyboard leads on without a tap.
  await page.getByLabel('购买方税号').focus()
  await expect(page.locator('.suggestions')).toBeEmpty()

  // Nobody tells the hotel once the laundry has entered it.
  await name.fill('上海云栖商')
  const [message] = await sandbox.messages()
  // The laundry enters the code by way of the interface, so the hotel's page gets no sign of it
  // and has to offer a retry by itself.
  const issuer = await sandbox.elsewhere('accountant')
  const smsCode = /\d{6}/.exec(message!.text)![0]
  await issuer('/invoice/auth/uploadVerificationCode', { smsCode })
  await expect(button(page, '重试')).toHaveCount(0)
  await button(page, '重试').click()
  await page.getByText('上海云栖商务服务有限公司').click()
  await expect(page.getByLabel('购买方税号')).toHaveValue('91310115MA1KYQSW3E')
})

test('buyers are copied from the tax platform once it has its code', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  await signInAs('accountant')
  await open('invoice/fpGovCustomer/listFpGovCustomer')
  const rows = page.locator('.list > li')
  await expect(rows).toHaveCount(2)
  expectError(/status of 500|ERR_/)
  const call = '**/syncGovCustomer'
  const message = '税局账号未登录'
  // The request is answered here without reaching the sandbox, so the page has to show exactly
  // this message. The anchored patterns allow nothing around it but the button.
  await page.route(call, (route) => route.fulfill({ status: 500, json: { message } }))
  await button(page, '同步税局客户').click()
  await answer(page, /^\s*税局账号未登录\s*确定\s*$/)
  await page.unroute(call)
  // The number and dashes in front of the text are for the program, and the user must not see
  // them.
  const coded = { message: `-1---${message}` }
  await page.route(call, (route) => route.fulfill({ status: 500, json: coded }))
  await button(page, '同步税局客户').click()
  await answer(page, /^\s*税局账号未登录\s*确定\s*$/)
  await page.unroute(call)
  // An aborted request brings no message at all, so the page falls back on its own text.
  await page.route(call, (route) => route.abort())
  await button(page, '同步税局客户').click()
  await answer(page, /^\s*网络错误，请稍后重试！\s*确定\s*$/)
  await page.unroute(call)
  await sandbox.taxDemand({ code: '070002', asFailure: true })
  await button(page, '同步税局客户').click()
  await answer(page, '开票请求太频繁，请等1分钟后再试！')
  await sandbox.taxDemand({ code: '070003' })
  await button(page, '同步税局客户').click()
  const dialog = page.getByRole('dialog')
  // An empty code and a wrong one are both refused with the dialog left open, which is why
  // enterCode can carry on in it.
  await dialog.getByRole('button', { name: '确定' }).click()
  await answer(page, '请输入验证码！')
  await dialog.getByRole('textbox').fill('000000')
  await dialog.getByRole('button', { name: '确定' }).click()
  await answer(page, '验证码不正确！')
  await enterCode(page, sandbox)
  await button(page, '同步税局客户').click()
  await answer(page, '同步成功！')
  await expect(rows).toHaveCount(4)
})
