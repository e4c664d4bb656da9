// Merchant papers and numbers, the platform's books, and money that its administrators move.
import type { Page, Request } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, ask, picker, picture } from './steps'

/**
 * Paths for loading and saving are built by appending to this, hence the slash at its end.
 */
const applyments = '/payment/payMerchantApplyment/'
const saveButton = (page: Page) => page.getByRole('button', { name: '保存' })
const field = (page: Page, name: string) => page.locator(`#${name}`)

async function takePicture(page: Page, label: string) {
  // The chooser opens during the click, so the wait for it has to begin before.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: label }).click()
  await (await chooser).setFiles(picture(label))
}

test('a company hands its papers in, and the review leaves them as they are', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  await signInAs('makerOwner')
  await open('payment/applyment')
  // Saving the untouched form makes the page list what is missing.
  await saveButton(page).click()
  const missing = page.getByRole('alertdialog')
  await expect(missing).toContainText('开户许可证照片不能为空')
  await expect(missing).not.toContainText('营业执照')
  // The message about the identity number must appear once only, so a list that repeats it would
  // fail.
  await expect(missing.getByText('身份证号码不能为空')).toHaveCount(1)
  await answer(page)
  // The keys are the ids of the input fields, which field() turns into selectors.
  for (const [name, value] of Object.entries({
    businessLicenseNo: '91320612MA1X',
    comFullName: '南通恒织',
    legalPersonName: '顾海峰',
    legalPersonIdno: '320611',
    shortName: '恒织',
    serviceTel: '0513-1',
    bankName: '通州支行',
    bankCardNo: '6222',
    managerName: '陶红',
    managerIdno: '320612',
  })) {
    await field(page, name).fill(value)
  }
  for (const label of [
    '身份证人像面照片',
    '身份证国徽面照片',
    '开户许可证照片',
    '经办人授权书照片',
  ]) {
    await takePicture(page, label)
  }
  // Two pictures of the shop are added one after the other. The field keeps both, joined by a
  // comma, unlike the bank permit below.
  await takePicture(page, '上传门店照片')
  await takePicture(page, '上传门店照片')
  await expect(field(page, 'shopPic')).toHaveValue(/,/)
  // A second picture of the permit replaces the first: the value changes and still contains no
  // comma.
  const first = await field(page, 'bankPic').inputValue()
  await takePicture(page, '开户许可证照片')
  await expect(field(page, 'bankPic')).not.toHaveValue(first)
  await expect(field(page, 'bankPic')).not.toHaveValue(/,/)
  await saveButton(page).click()
  await answer(page, '保存成功！')

  await signInAs('administrator')
  await open('payment/listApplyment')
  await page.locator('.list-item', { hasText: '南通恒织' }).click()
  await expect(page.getByText('6222')).toBeVisible()
  // The download is awaited from before the click, and the test goes on only once it has begun.
  const file = page.waitForEvent('download')
  await page.getByRole('button', { name: '下载申请资料' }).click()
  await file
  // Opens the form for the state, lets the caller fill in more if it wants to, then enters the
  // remark and saves. Each call needs a remark of its own, since seeing it on the page is the sign
  // that this save has gone through.
  const record = async (remark: string, fill?: () => Promise<unknown>) => {
    await page.getByRole('button', { name: '修改审核状态' }).click()
    await fill?.()
    await field(page, 'checkResult').fill(remark)
    await saveButton(page).click()
    await expect(page.getByText(remark)).toBeVisible()
  }
  // The account that is being approved isn't the one any more that was read.
  const id = new URL(page.url()).searchParams.get('id')
  const { data: papers } = await ask(page, `${applyments}loadPayMerchantApplyment`, { id })
  // The maker acts in a session apart from the page, so its changes reach the server without the
  // administrator's page hearing of them.
  const maker = await sandbox.elsewhere('makerOwner')
  const changeAccount = (bankCardNo: string) =>
    maker(`${applyments}savePayMerchantApplyment`, { ...papers, bankCardNo })
  // The page was read with 6222. Now 6233 is on the server, and opening the form must announce the
  // difference.
  await changeAccount('6233')
  await page.getByRole('button', { name: '修改审核状态' }).click()
  await answer(page, '银行账号 6222 → 6233')
  await record('资料齐全', async () => {
    // The form has to be open before the account changes once more. Otherwise the change would be
    // noticed on opening again, and the check on saving would go untested.
    await field(page, 'checkResult').waitFor()
    await changeAccount('6222')
    // This attempt is answered with the change from 6233 back to 6222 and stores no approval. The
    // form stays open, so the approval is entered next and record() saves it.
    await saveButton(page).click()
    await answer(page, '银行账号 6233 → 6222')
    await page.getByLabel('审核通过').check()
    await field(page, 'payBank').selectOption('HUIFU')
    await field(page, 'wxMchId').fill('66660001')
  })
  // Only the remark is changed this time. The bank, the merchant number and the state from the
  // approval must survive, which the comparison below checks together with the maker's papers.
  await record('已复核')
  const { data } = await ask(page, `${applyments}loadPayMerchantApplyment`, { id })
  expect(data).toMatchObject({
    applyState: 2,
    payBank: 'HUIFU',
    wxMchId: '66660001',
    checkResult: '已复核',
    comFullName: '南通恒织',
    bankCardNo: '6222',
  })
})

test("an application that is still open doesn't bring back the bank account that a colleague has replaced", async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  await signInAs('owner')
  await open('payment/applyment')
  // The blanks around the number are to be cut off: 0571-1 is what has to be stored.
  await field(page, 'serviceTel').fill(' 0571-1 ')
  // The colleague saves while the form is open and still holds the account from before. The order
  // matters: loading the form afterwards would show the new account anyway.
  const { data } = await ask(page, `${applyments}loadCompanyApplyment`)
  const colleague = await sandbox.elsewhere('accountant')
  await colleague(`${applyments}savePayMerchantApplyment`, { ...data, bankCardNo: '6222' })
  await saveButton(page).click()
  await answer(page, '保存成功！')
  const { data: saved } = await ask(page, `${applyments}loadCompanyApplyment`)
  // Both changes must be there: the telephone number from this page and the account from the
  // colleague.
  expect(saved).toMatchObject({ bankCardNo: '6222', serviceTel: '0571-1' })
})

test('a merchant number is added, its shares go to the same account, and it is deleted', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('administrator')
  await open('sys/comMerchantInfo/listComMerchantInfo')
  const rows = page.locator('.list > li')
  // Three numbers exist at the start. The same count at the end shows that just the added one was
  // deleted.
  await expect(rows).toHaveCount(3)
  await page.getByRole('button', { name: '添加' }).click()
  await field(page, 'comName').click()
  await picker(page).getByText('绍兴白鹭').click()
  await field(page, 'merchantNo').fill('77770001')
  // Before anybody goes there: they may want to type something else.
  await expect(field(page, 'distributionMchNo')).toHaveValue('77770001')
  await field(page, 'distributionMchNo').fill('8888')
  // Changing the merchant number carries the receiving number along again, even over the 8888 that
  // was typed by hand. Whoever wants a different one has to enter it last.
  await field(page, 'merchantNo').fill('77770002')
  await expect(field(page, 'distributionMchNo')).toHaveValue('77770002')
  // Another one is entered last.
  await field(page, 'distributionMchNo').fill('8888')
  await saveButton(page).click()
  await answer(page, '保存成功！')
  const added = rows.filter({ hasText: '77770002' })
  await expect(added).toContainText('绍兴白鹭')
  await added.getByRole('button', { name: '删除' }).click()
  await answer(page, '确定要删除吗？')
  await expect(rows).toHaveCount(3)
})

test('an entry in the books follows the payer that is chosen later', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('administrator')
  await open('fin/finCompanyFlowInfo/addFinCompanyFlowInfo')
  await saveButton(page).click()
  // The messages are separate lines in the dialog, so the pattern allows white space between them.
  await answer(page, /付款方不能为空\s*收款方不能为空/)
  // The picker is opened by clicking the field, narrowed to one type of company, and closed by the
  // choice.
  const choose = async (name: string, type: string, company: string) => {
    await field(page, name).click()
    await picker(page).getByRole('button', { name: type }).click()
    await picker(page).getByText(company).click()
  }
  await choose('comName', '酒店', '杭州西溪云舍酒店')
  await choose('receiveComName', '洗涤公司', '杭州净澜')
  await field(page, 'amount').fill('88.5')
  await saveButton(page).click()
  await answer(page, '保存成功！')
  // The list shows two decimals, so 88.5 is found as 88.50, whereas the data further down holds
  // the plain number.
  const entry = page.locator('.list > li', { hasText: '88.50' })
  await entry.getByRole('button', { name: '修改' }).click()
  await expect(field(page, 'comName')).toHaveValue(/西溪云舍/)
  // The payer changes from a hotel to a linen maker, thus to another type as well as another
  // company.
  await choose('comName', '布草厂家', '南通恒织')
  await saveButton(page).click()
  await answer(page, '保存成功！')
  // The check goes through the stored comId to the company it belongs to. A new name beside the id
  // of the old payer would look right on the page but fail here.
  const { data } = await ask(page, '/fin/finCompanyFlowInfo/loadFinCompanyFlowInfoList')
  const saved = data.entities.find(({ amount }: { amount: number }) => amount === 88.5)
  const { data: maker } = await ask(page, '/company/companyInfo/ajax/loadCompanyInfo', {
    comId: saved.comId,
  })
  expect(maker.comName).toContain('南通恒织')
})

test('money goes out once, in the order of its receivers, however often one taps', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('administrator')
  await open('test/pay/testHuifuTransfer')
  // Each POST from here on is collected, so the comparisons at the end cover the double tap and
  // both later attempts.
  const sent: Request[] = []
  page.on('request', (request) => {
    if (request.method() === 'POST') sent.push(request)
  })
  await field(page, 'openId0').fill('first')
  await field(page, 'amount0').fill('1')
  await page.getByRole('button', { name: '添加接收人' }).click()
  await field(page, 'openId1').fill('second')
  await field(page, 'amount1').fill('2')
  // The transfer is carried out but its answer never arrives, so the page can't know whether the
  // money has gone.
  await sandbox.breakdown({ kind: 'lost', path: '/test/pay/huifu/transfer' })
  const submit = page.getByRole('button', { name: '提交' })
  // Two taps in quick succession must not become two transfers.
  await submit.dblclick()
  await answer(page, '网络错误')
  await sandbox.mend()
  // With 3 instead of 2 this is a different transfer while the outcome of the first is still open.
  // The page warns that saving would store another one, and the test declines.
  await field(page, 'amount1').fill('3')
  await submit.click()
  await answer(page, '继续保存会再存一份', '取消')
  // With the old amount the form equals what was sent before, so it can be sent again and is
  // recognised as already saved.
  await field(page, 'amount1').fill('2')
  await submit.click()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '请求成功')
  await expect(field(page, 'openId0')).toHaveValue('')
  // A set keeps one copy of equal bodies. A single entry therefore means that whatever was sent
  // asked for the same transfer, and that the amount of 3 never left the page.
  const bodies = new Set(sent.map((request) => request.postData()))
  // Receivers and amounts are repeated keys that belong together by position: first gets 1, second
  // gets 2.
  expect([...bodies]).toEqual(['wxMchId=&outAcctId=&openId=first&openId=second&amount=1&amount=2'])
  // The repeated attempts share one traceid, by which they can be recognised as one submission.
  expect(new Set(sent.map((request) => request.headers().traceid)).size).toBe(1)
})

test.describe('in the app', () => {
  test.use({ shell: 'handheld' })

  test('what has been paid doesn’t stand there again, a tap from being paid once more', async ({
    signInAs,
    open,
    client,
    page,
  }) => {
    await signInAs('administrator')
    await open('test/pay/testPayHuifuShare')
    const [amount, receiver] = ['#amount', '#openId0'].map((field) => client.locator(field))
    await amount!.fill('2')
    await receiver!.fill('first')
    await client.getByRole('button', { name: '提交' }).click()
    await client.getByRole('button', { name: '微信支付' }).click()
    // The payment dialog belongs to the page around the app, so it is found through page, while
    // the app's own dialogs are answered through client.
    await page.getByText('支付 ¥').click()
    await answer(client, '支付操作成功')
    await answer(client, '支付成功')
    // Both fields have to be blank after the payment, so another tap can't send the same values
    // again.
    await expect(amount!).toHaveValue('')
    await expect(receiver!).toHaveValue('')
  })
})

test('a refund that is called off is not sent', async ({ signInAs, open, page }) => {
  await signInAs('administrator')
  await open('test/pay/testPayHuifuRefund')
  let isSent = false
  page.on('request', (request) => {
    // Once a request for a refund has been seen, the flag stays true, whatever is requested after
    // it.
    isSent ||= request.url().includes('/refund')
  })
  await field(page, 'hfReqId').fill('P1')
  await field(page, 'amount').fill('3.5')
  const submit = page.getByRole('button', { name: '提交' })
  await submit.click()
  await answer(page, '确定要退款吗？', '取消')
  // Calling it off unlocks the button again, and the second attempt below goes through with the
  // same input.
  await expect(submit).toBeEnabled()
  expect(isSent).toBe(false)
  await submit.click()
  await answer(page, '确定要退款吗？')
  await answer(page, '已退款3.5元')
})

test('the transactions that are exported are those that are listed', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('accountant')
  await open('fin/transactionLog/listTranactionLog')
  // A second row has to be there before the search. Otherwise the single row further down wouldn't
  // show that the conditions had any effect.
  await expect(page.locator('.list > li').nth(1)).toBeVisible()
  await page.getByRole('button', { name: '查询' }).click()
  await page.getByLabel('交易方式').selectOption('手工入账')
  await field(page, 'cusComName').click()
  await picker(page).getByText('杭州西溪云舍酒店').click()
  await page.locator('#btnSearch').click()
  await expect(page.locator('.list > li')).toHaveCount(1)
  const file = page.waitForEvent('download')
  await page.getByRole('button', { name: '导出Excel' }).click()
  // The address of the download carries the conditions of the search, so the export can be checked
  // without reading the file.
  const query = new URL((await file).url()).searchParams
  // The user picks 手工入账, but the server is sent the code MANUAL.
  expect(query.get('payType')).toBe('MANUAL')
  expect(query.get('cusComName')).toContain('西溪云舍')
  // For a missing parameter get returns null, so this also asks that the start date is sent even
  // when it is blank.
  expect(query.get('orderStartDate')).toBe('')
})
