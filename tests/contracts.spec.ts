// Contracts: who signs for a party, and the way to the platform where it is signed.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { mobileOf } from './sandbox'
import { answer, ask, drawOn, picker, upload } from './steps'

/**
 * Both electronic signing tests at the top open this form: the laundry with a source type and the
 * id of a note, the hotel with the id alone.
 */
const form = 'company/contractInfo/addSendElectContractInfo'

test('a laundry draws up the receipt for a delivery; both sides sign, and the note is signed for', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  await open('storage/productOutOrder/listProductOutOrder', { storageId: 81 })
  const calls = '/company/contractOrderInfo/ajax'
  const { data } = await ask(page, `${calls}/loadContractOrderInfoList`, { pageSize: -1 })
  // Takes the first note of this hotel that has no contract state yet (0, null and a missing value
  // all pass) and isn't merged into another order. If none is left, taking id out of undefined
  // throws, and the test ends here rather than at the form.
  const { id } = data.entities.find(
    (note: { cusComName: string; contractState: number; mergeToOrderId: number }) =>
      /云舍/.test(note.cusComName) && !note.contractState && !note.mergeToOrderId,
  )
  await open(form, { sourceType: 4, sourceRefId: id })
  // The laundry's own people don't sign for the hotel, and nobody signs for it as a person.
  await expect(page.getByLabel('联系地址')).toHaveValue('')
  await expect(page.getByRole('radio', { name: '个人' })).toHaveCount(0)

  const start = page.getByRole('button', { name: '发起签署' })
  // A single blank has to count as empty. The pattern also fixes the order in which the gaps are
  // told, and its s flag lets .* run across line breaks in the message.
  await page.getByLabel('公司全称').fill(' ')
  await start.click()
  await answer(page, /公司全称不能为空.*签署手机号不能为空/s)
  // A signer who is known fills in what is known, but for what is wrong. Who signs this time has to be said.
  await page.route(/loadContractCredentialSignerList/, async (route) => {
    // The real answer is fetched and just the mobile is changed in it, so the form works on the
    // server's own signers. The route has to stand before the name is typed, as typing is what
    // brings up the suggestions.
    const response = await route.fetch()
    const json = await response.json()
    for (const signer of json.data.entities) signer.legalMobile = '0571'
    await route.fulfill({ response, json })
  })
  await page.getByLabel('公司全称').fill('云舍')
  // Choosing the suggestion, not typing the name, is what fills in the legal representative and
  // locks the company's name.
  await page.locator('.suggestions button').click()
  await expect(page.getByLabel('法人姓名')).toHaveValue('沈佳怡')
  await expect(page.getByLabel('公司全称')).not.toBeEditable()
  await page.getByLabel('法人手机号').fill('13800002001')
  await start.click()
  // The lookahead at the start fails the match if 法人姓名 turns up anywhere in the message. So the
  // name taken from the known signer must satisfy the form, while the two fields about today's
  // signer are still asked for.
  await answer(page, /^(?!.*法人姓名).*授权签署人不能为空.*签署手机号不能为空/s)
  await page.getByLabel('授权签署人').fill('叶青')
  await page.locator('#cusRegMobile').fill('13800002002')
  // The wait is set up before the click and awaited after it. Begun after the click, it could miss
  // a request that has already gone out.
  const sent = page.waitForRequest(/saveSendElecContractInfo1/)
  await start.click()
  // The body is compared as plain text, name=value, just as it was sent. An absent userAccount
  // therefore means that the field wasn't sent at all, not even empty.
  const told = (await sent).postData()
  expect(told).toContain('signUserMobile=13800002002')
  // Whoever signs this time needn't be the one who is known at the platform.
  expect(told).not.toContain('userAccount')
  await answer(page, '即将转到签署页面')
  // Without exact, a name matches as a part of longer ones, and 签署 would also fit a button such as
  // 发起签署.
  await page.getByRole('button', { name: '签署', exact: true }).click()
  await expect(page.getByRole('heading')).toHaveText('已签署')
  await expect(page.getByText('甲方')).toContainText(/甲方.*已签.*乙方.*已签/s)

  // The id found at the beginning leads back to the same note: signing the contract has to have
  // completed the receipt of the goods as well.
  await open('storage/productOutOrder/listOutOrderDetail', { orderId: id })
  await expect(page.locator('main')).toContainText('完成签收')
})

/**
 * The keys are the ids of the form's fields, since the hotel's test fills #key with each value. A
 * key without a field of that id would leave fill waiting until the test times out. Other tests
 * use the name and the mobile to pick and recognise the known signer.
 */
const company = {
  cusComName: '杭州西溪云舍酒店有限公司',
  businessLicenseNo: '91350100M000100Y43',
  legalPerson: '沈佳怡',
  legalIdNo: '330106190001010017',
  legalMobile: '13800002001',
}

test('a hotel signs for its goods, though its note was refused and the answer to its details got lost', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  // Chromium reports a broken connection as an error with ERR_ in its name, and this test brings
  // one about on purpose further down.
  expectError(/ERR_/)
  await signInAs('hotelOwner')
  // The refusal has to be in place before the form is opened, because the note is loaded while the
  // form opens. The form must tell the refusal and still come up with the hotel's address.
  await sandbox.fault({ kind: 'refuse', path: 'InfoForSign', message: '出库单暂时无法查看' })
  await open(form, { sourceRefId: 700012 })
  await answer(page, '出库单暂时无法查看')
  await expect(page.getByLabel('联系地址')).toHaveValue(/云舍路2号/)
  for (const [name, value] of Object.entries(company)) await page.locator(`#${name}`).fill(value)
  await page.locator('#signPersonName').fill('叶青')
  await page.locator('#cusRegMobile').fill('13800002002')
  const start = page.getByRole('button', { name: '发起签署' })
  // From here until mend() the saving reaches no answer. The form sees a network error and can't
  // know whether the contract exists.
  await sandbox.breakdown({ kind: 'lost', path: 'saveSendElecContractInfo1' })
  await start.click()
  await answer(page, '网络错误')
  await sandbox.mend()
  // The same entries are sent a second time. The form has to report first that they were saved
  // before, then that signing has begun, instead of failing or starting another contract.
  await start.click()
  // Where it was begun, it goes on.
  await answer(page, '此次提交已经保存成功')
  await answer(page, '签署已经发起')
  const view = '/company/contractOrderInfo/ajax/loadContractOrderInfoForCustomer'
  // The note is asked of the server, not read off the page. The second entry of the signer list is
  // the hotel, and it must carry the person entered before the answer got lost.
  const { contractInfo } = (await ask(page, view, { id: 700012 })).extra
  expect(contractInfo.signerList[1].signPersonName).toBe('叶青')
})

test('a purchase is signed by the buyer and by the maker', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  await signInAs('owner')
  await open('company/contractInfo/addElectContractInfo', { sourceType: 1, sourceRefId: 2902 })
  await page.locator('#legalPerson').fill('陈国平')
  await page.locator('#legalMobile').fill('13800001001')
  // Whoever represents the company signs for it, until somebody else is named.
  await expect(page.locator('#signPersonName')).toHaveValue('陈国平')
  await page.getByRole('button', { name: '选择签署人' }).click()
  // The known signer replaces what was typed above. In that record the person who signs is
  // somebody other than the legal representative, so the signer's name must no longer simply
  // follow the representative's.
  await page.getByRole('dialog').locator('.list-item', { hasText: company.cusComName }).click()
  await expect(page.locator('#legalMobile')).toHaveValue(company.legalMobile)
  await expect(page.locator('#signPersonName')).toHaveValue('叶青')
  // Choosing a known signer locks the company's name. Clearing has to unlock it, or no other
  // company could be entered below.
  await page.getByRole('button', { name: '清空' }).click()
  await expect(page.locator('#cusComName')).toBeEditable()
  // The platform's account of a company is nobody else's.
  const account = page.locator('#userAccount')
  // These are functions, not steps done at once, because the account has to be filled anew before
  // each of them. Otherwise the second would find the field empty already and prove nothing.
  const others = [
    () => page.locator('#cusComName').fill('另一家酒店'),
    () => page.getByRole('radio', { name: '个人' }).check(),
  ]
  for (const enterAnother of others) {
    // Setting a value by script fires no event, so change is dispatched by hand, and it bubbles to
    // reach listeners further up. This way the field needn't be one that a user could type into.
    await account.evaluate((field: HTMLInputElement) => {
      field.value = 'company'
      field.dispatchEvent(new Event('change', { bubbles: true }))
    })
    await enterAnother()
    await expect(account).toHaveValue('')
  }
  // The test never enters this name for a person who signs; after the switch to 个人 the form has to
  // offer it by itself.
  await expect(page.locator('#signUser')).toHaveValue('陈国平')
  await page.getByRole('button', { name: '开始签署' }).click()
  await answer(page, '合同已发起签署')
  await page.getByRole('button', { name: '签署', exact: true }).click()
  await expect(page.getByText(/甲方.*未签.*乙方.*已签/s)).toBeVisible()
  // The other party signs through the link in its message. The pattern takes everything from http
  // up to the next white space. Without a message or a link in it, the test throws here.
  const [message] = await sandbox.messages()
  await page.goto(/http\S+/.exec(message!.text)![0])
  await page.getByRole('button', { name: '签署', exact: true }).click()
  await expect(page.getByText(/甲方.*已签.*乙方.*已签/s)).toBeVisible()
  // The maker can go on with the order.
  const { data } = await ask(page, '/fac/facOrderInfo/loadFacOrderInfo', { id: 2902 })
  expect(data.orderState).toBe(3)
})

test('a rental that has run out is renewed, and the hotel adds its papers and signs', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  await signInAs('owner')
  await open('company/contractInfo/addRentElecContractInfoRenew', { sourceRefId: 2607 })
  const start = await page.getByLabel('合同起始日').inputValue()
  // The plus turns the year into a number before 3 is added: from 2026-05-02 comes 2026, then
  // 2029, and the end must begin with 2029. Without it the strings would be joined to 20263.
  await expect(page.getByLabel('合同结束日')).toHaveValue(new RegExp(`^${+start.slice(0, 4) + 3}`))
  // The old contract's order, and not some record that happens to have the contract's number.
  await page.getByRole('button', { name: '预览合同' }).click()
  // The order's path stands in the address as an encoded parameter, where %2F is a slash.
  await expect(page).toHaveURL(/facOrderInfo%2FviewPdf%2F2904/)
  await page.goBack()
  await expect(page.getByText('由乙方签署：杭州西溪云舍酒店')).toBeVisible()
  await page.getByRole('button', { name: '选择签署人' }).click()
  await page.getByRole('dialog').locator('.list-item', { hasText: company.cusComName }).click()
  await page.getByRole('button', { name: '开始签署' }).click()
  await expect(page.getByRole('alertdialog')).toContainText('合同已发起签署')
  const call = '/company/contractInfo/ajax/loadContractInfo'
  // Just the named properties are compared. The empty object accepts the first signer as it is,
  // but there must be exactly two signers, and the start has to be the one that the form showed
  // above.
  expect((await ask(page, call, { id: 2612 })).data).toMatchObject({
    contractState: 1,
    sourceType: 6,
    sourceRefId: 2607,
    startDate: start,
    signerList: [{}, { legalPerson: '沈佳怡' }],
  })

  await signInAs('hotelOwner')
  const papers = 'company/contractInfo/addRentElecContractInfo2'
  // What the server doesn't know of a signer can come as null, and is to be filled in.
  const unknown = { signerCertPic2: null, userAccount: null }
  // Set before the page is opened, so that the first loading already brings the nulls. The second
  // entry of the signer list is the hotel; everything but the two nulls and the flag stays as the
  // server gave it.
  await page.route(/ajax\/loadContractInfo\b/, async (route) => {
    const response = await route.fetch()
    const json = await response.json()
    Object.assign(json.data.signerList[1], unknown)
    json.extra.cusRef.contractPersonSignFlag = 1
    await route.fulfill({ response, json })
  })
  await open(papers, { contractId: 2612 })
  await expect(page.locator('#userAccount')).toHaveValue('')
  // Whoever signs as a person does so with their own mobile.
  await page.getByRole('radio', { name: '个人' }).check()
  await expect(page.locator('#signUserMobile')).toHaveValue(mobileOf('hotelOwner'))
  await page.getByRole('radio', { name: '企业' }).check()
  // From here on the form gets the server's own answers again. The comparison of terms before
  // signing, further down, relies on them.
  await page.unroute(/ajax\/loadContractInfo\b/)
  // A screenshot of the page serves as the photo: it is a real PNG, so no picture has to be kept
  // beside the tests.
  const photo = { name: 'card.png', mimeType: 'image/png', buffer: await page.screenshot() }
  // Whoever represents the company signs, too: their card is photographed once.
  const isSame = page.getByRole('checkbox', { name: '签署人同法人一致' })
  const photos = page.locator('.upload-img-preview')
  await isSame.check()
  await upload(page, '法人身份证正面', photo)
  // One upload gives two previews, as the box is ticked: the card of the legal representative and
  // the same card for the signer. The name read from it is entered as the signer's.
  await expect(photos).toHaveCount(2)
  await expect(page.locator('#signPersonName')).toHaveValue('顾安然')
  await expect(isSame).toBeChecked()
  // A better photo of the card is the signer's, too.
  await photos.first().getByRole('button', { name: '删除' }).click()
  // Deleting the representative's photo takes the signer's copy along, so the count falls from 2
  // to 0 and not to 1.
  await expect(photos).toHaveCount(0)
  await upload(page, '法人身份证正面', photo)
  await expect(photos).toHaveCount(2)
  // Another signer has another card.
  await isSame.uncheck()
  await expect(photos).toHaveCount(1)
  await isSame.check()
  await expect(photos).toHaveCount(2)
  await page.locator('#signPersonName').fill('李想')
  // fill() fires input, but the browser fires change when the field loses focus. Leaving the field
  // is what lets the form notice that somebody else signs; it then drops the copied photo and the
  // tick.
  await page.locator('#signPersonName').blur()
  await expect(photos).toHaveCount(1)
  await expect(isSame).not.toBeChecked()
  // Emptied, the form is as it began.
  await page.getByRole('button', { name: '清空' }).click()
  await expect(photos).toHaveCount(0)
  await expect(isSame).not.toBeChecked()
  // The tick goes again as soon as a card is uploaded for the signer, because the name on that
  // card differs from the representative's.
  await isSame.check()
  await upload(page, '签署人身份证正面', photo)
  // What is read on the signer's card says nothing of who represents the company.
  await expect(page.locator('#signPersonName')).toHaveValue('顾安然')
  await expect(page.locator('#legalPerson')).toHaveValue('沈佳怡')
  await expect(isSame).not.toBeChecked()
  // Now the signer has a front of their own and no back, while the representative has a back. The
  // steps below need this mixture: ticking the box must copy the back and leave the front alone.
  await upload(page, '法人身份证背面', photo)
  await page.getByRole('button', { name: '开始签署' }).click()
  await answer(page, '签署人身份证背面不能为空')
  // Of the photos only what lacks is taken over.
  const own = await page.locator('#signerCertPic1').inputValue()
  await isSame.check()
  await expect(page.locator('#signPersonName')).toHaveValue('沈佳怡')
  await expect(page.locator('#signerCertPic1')).toHaveValue(own)
  await expect(page.locator('#signerCertPic2')).toHaveValue(/picture/)
  // The missing back was marked as an error by the attempt above. Once it is copied over, the mark
  // has to go without another attempt.
  await expect(page.locator('.has-error')).toHaveCount(0)
  // A photo of the signer's own card stays theirs.
  await isSame.uncheck()
  // Unticking tells the two photos apart by where they came from: the signer's own front stays,
  // the back that was copied is emptied. Ticking again then completes the papers for the signing.
  await expect(page.locator('#signerCertPic1')).toHaveValue(own)
  await expect(page.locator('#signerCertPic2')).toHaveValue('')
  await isSame.check()

  // Nobody signs for a longer time than they know of.
  await page.route(
    /ajax\/loadContractInfo\b/,
    async (route) => {
      const response = await route.fetch()
      const json = await response.json()
      // The later end reaches the page one time, because of times: 1. So the first click reports
      // the change to 2047-01-01, the second the change back from it, and the third finds nothing
      // new and opens the pad.
      await route.fulfill({
        response,
        json: { ...json, data: { ...json.data, endDate: '2047-01-01' } },
      })
    },
    { times: 1 },
  )
  await page.getByRole('button', { name: '开始签署' }).click()
  await answer(page, /合同结束日.*→ 2047-01-01/)
  await page.getByRole('button', { name: '开始签署' }).click()
  await answer(page, /合同结束日 2047-01-01 →/)
  await page.getByRole('button', { name: '开始签署' }).click()
  const sheet = page.getByRole('dialog')
  // Confirming the untouched pad must be refused, so that no empty signature is sent.
  await sheet.getByRole('button', { name: '确定' }).click()
  await answer(page, '请先签名')
  // Turned to sign, the pad takes ink where the finger is.
  const pad = sheet.locator('canvas')
  await page.setViewportSize({ width: 844, height: 800 })
  // The canvas is resized some time after the window, hence the polling. Its own pixels divided by
  // its width on the page must give the device's pixel ratio, at most 2: at a ratio of 3, a pad
  // 300 wide has 600 pixels.
  await expect
    .poll(() => pad.evaluate((each: HTMLCanvasElement) => each.width / each.offsetWidth))
    .toBe(await page.evaluate(() => Math.min(devicePixelRatio, 2)))
  await drawOn(page, pad)
  // Phones that darken pages by themselves would have it black on black.
  const signed = await pad.screenshot()
  await page.emulateMedia({ colorScheme: 'dark' })
  // Automatic darkening can't be switched on through Playwright's own methods. It takes Chromium's
  // debugging protocol, so this part runs in Chromium alone.
  const browser = await page.context().newCDPSession(page)
  await browser.send('Emulation.setAutoDarkModeOverride', { enabled: true })
  expect((await pad.screenshot()).equals(signed)).toBe(true)
  // The answer gets lost. Whoever has signed needn't do so again.
  expectError(/ERR_/)
  await sandbox.breakdown({ kind: 'lost', path: 'saveRentElecContractInfo2' })
  await sheet.getByRole('button', { name: '确定' }).click()
  await answer(page, '网络错误')
  await sandbox.mend()
  // No signature is drawn this time, and the pad isn't confirmed: the one given before the
  // connection broke has to be enough.
  await page.getByRole('button', { name: '开始签署' }).click()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '合同已发起签署')
  await open(papers, { contractId: 2612 })
  await answer(page, '不能重复填写')

  const view = 'company/contractInfo/showRentContractInfo'
  await open(view, { id: 2612 })
  await expect(page.getByRole('button', { name: '撤回合同' })).toHaveCount(0)
  await page.getByRole('button', { name: '签署合同' }).click()
  await page.getByRole('button', { name: '签署', exact: true }).click()
  // The platform signs for the laundry as soon as the hotel has.
  await expect(page.getByText('甲方')).toContainText(/甲方.*已签.*乙方.*已签/s)
  // Who can approve the papers is the server's to say.
  await open(view, { id: 2612 })
  await expect(page.locator('main')).toContainText('待审核')
  // The button is shown to the hotel too, but the server answers as if there were no such
  // contract. The same click by the laundry's owner goes through.
  await page.getByRole('button', { name: '审核通过' }).click()
  await answer(page, '合同不存在')
  await signInAs('owner')
  await open(view, { id: 2612 })
  await page.getByRole('button', { name: '审核通过' }).click()
  await answer(page, '审核成功')
  await expect(page.locator('main')).toContainText('签署完成')
})

test('a purchase is sent for signing by its maker, and taken back by the laundry', async ({
  signInAs,
  open,
  page,
}) => {
  const view = 'company/contractInfo/showContractInfo'
  // The name matches as a part of the label, so these names have to be distinct within the page.
  const button = (name: string) => page.getByRole('button', { name })
  await signInAs('makerOwner')
  await open(view, { id: 2609 })
  await button('发起签署').click()
  await answer(page, '合同已发起签署')
  // Waiting for the new state comes first. A count of 0 would also hold on a page that hasn't been
  // drawn yet, and the next check would prove nothing.
  await expect(page.locator('main')).toContainText('签署中')
  await expect(button('签署合同').or(button('撤回合同'))).toHaveCount(0)

  await signInAs('owner')
  await open(view, { id: 2609 })
  await expect(button('签署合同')).toBeVisible()
  await button('撤回合同').click()
  // A reason is demanded before the question whether to withdraw is put; without one, the dialog
  // stays open and the reason can be entered.
  await button('确定撤回').click()
  await answer(page, '请填写撤回原因')
  await page.getByLabel('撤回原因').fill('价格有误')
  await button('确定撤回').click()
  await answer(page, '确定要撤回合同吗')
  await answer(page, '撤回成功')
})

test.describe('in WeChat', () => {
  // The shell is set for the whole group, since Playwright takes test.use() outside a test and not
  // within one.
  test.use({ shell: 'wechat' })

  test('the buyer pays the instalments of a purchase one after the other', async ({
    signInAs,
    open,
    page,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_/)
    const view = 'company/contractInfo/showContractInfo'
    const pay = page.getByRole('button', { name: '支付' })
    await signInAs('makerOwner')
    await open(view, { id: 2608 })
    // The plan has to be there before the buttons are counted. The maker sees the plan but nothing
    // to pay; the buyer, on the same page, does.
    await expect(page.getByText('分期付款计划')).toBeVisible()
    await expect(pay).toHaveCount(0)
    await signInAs('owner')
    await open(view, { id: 2608 })
    // What is partly paid, and what is due this month; not what comes later.
    await expect(pay).toHaveCount(2)
    await expect(page.getByText('合计应付：311.90')).toBeVisible()
    await expect(page.locator('main')).not.toContainText('false')
    // The later of the two instalments is tried first and must be refused while the earlier one is
    // open.
    await pay.last().click()
    await answer(page, '依次付款')
    // Without a connection the contract stays where it is.
    await sandbox.breakdown({ kind: 'offline' })
    await pay.first().click()
    await answer(page, '网络错误')
    await sandbox.mend()
    await expect(pay).toHaveCount(2)
    // The browser itself repeats the call then, and the server has made the bill already.
    await sandbox.fault({ kind: 'lost', path: 'repay' })
    const asked = page.waitForRequest(/facOrderPayLog\/repay/)
    await pay.first().click()
    expect((await asked).url()).toContain('id=2991')
    // That names no bill, and nothing is asked for again by itself.
    await answer(page, '此次提交已经保存成功')
    await answer(page, '没有收到要支付的账单')
    // It takes another click by the user to get to the bill. After an answer without a bill, the
    // page must not send a payment again on its own.
    await pay.first().click()
    await expect(page).toHaveURL(/orderInfo.*showOrderInfo/)
  })
})

/** Without the calendar. */
const enterDay = (page: Page, name: string, day: string) =>
  page.locator(`#${name}`).evaluate((field, value) => {
    ;(field as HTMLInputElement).value = value
    // The function runs in the browser and can't see the variables of the test, so the day is
    // handed over as an argument. The event tells the form of the change, which setting the value
    // alone would not.
    field.dispatchEvent(new Event('change', { bubbles: true }))
  }, day)

test('a contract on paper is written down with its term and photos', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  const paper = 'company/contractInfo/addContractInfo'
  await signInAs('owner')
  await open(paper, { sourceType: 4, sourceRefId: 700012, cusComId: 108 })
  // With a source and a customer given, the form asks for no start of a term. Opened without them
  // below, it demands one.
  await expect(page.getByLabel('起始日期')).toBeHidden()
  // Nothing has said yet whose contract it is.
  await open(paper)
  const save = page.getByRole('button', { name: '保存' })
  await save.click()
  await answer(
    page,
    /客户名称不能为空.*合同名称不能为空.*起始日期不能为空.*结束日期不能为空.*签署日期不能为空/s,
  )
  await page.getByLabel('客户名称').click()
  await picker(page).getByText('云舍').first().click()
  await page.getByLabel('合同名称').fill('租洗合同')
  const dates = { startDate: '2026-05-02', endDate: '2027-05-01', rmNotifyTime: '2026-05-01' }
  for (const [name, day] of Object.entries(dates)) await enterDay(page, name, day)
  // One day before the start on 2026-05-02, so the term would run backwards. The right end is put
  // back after the refusal.
  await enterDay(page, 'endDate', '2026-05-01')
  await save.click()
  await answer(page, '合同起始日不能晚于结束日')
  await enterDay(page, 'endDate', dates.endDate)
  const file = { name: 'page.png', mimeType: 'image/png', buffer: await page.screenshot() }
  await upload(page, '合同照片', file)
  // The same picture goes up twice, so that one photo is left once the first is deleted.
  await upload(page, '合同照片', file)
  // It is off the contract, whatever becomes of the file.
  expectError(/ERR_/)
  await sandbox.breakdown({ kind: 'lost', path: 'removeFile' })
  await page.getByRole('button', { name: '删除' }).first().click()
  await expect(page.locator('.upload-img-preview')).toHaveCount(1)
  await sandbox.mend()
  // The response is waited for, not just the request, as both sides are compared: what the form
  // sent and what the server stored.
  const sent = page.waitForResponse(/saveContractInfo/)
  await save.click()
  const saved = await sent
  const { data } = await saved.json()
  // getAll() returns all values of that name. The list must hold exactly the one photo that the
  // server stored, so the deleted one wasn't sent along.
  expect(new URLSearchParams(saved.request().postData()!).getAll('imgUrl')).toEqual([data.images])
  await answer(page, '保存成功')
  // The list opens where the new contract stands.
  await expect(page.locator('.list-area:not([hidden])')).toContainText('租洗合同')
  // Both go through Number, so it doesn't matter whether the server returns them as text or as
  // numbers.
  expect([data.cusComId, data.contractState].map(Number)).toEqual([108, 3])
  expect(data.endDate).toBe('2027-05-01')
  // No comma may occur, so a single address is stored and not a list of two.
  expect(data.images).toMatch(/^[^,]+\/upload\/picture\/1$/)
  // It is signed already, and can be corrected all the same.
  const written = page.locator('.swipe-row').filter({ hasText: '租洗合同' }).first()
  // The button lies behind the row until it is swiped. includeHidden finds it there, and the event
  // is dispatched directly, because click() would wait for it to become visible.
  await written.getByRole('button', { name: '修改', includeHidden: true }).dispatchEvent('click')
  await page.getByLabel('合同名称').fill('布草租洗合同（补）')
  await save.click()
  await answer(page, '保存成功')
  await expect(page.locator('.list-area:not([hidden])')).toContainText('布草租洗合同（补）')
})

test('a laundry finds its contracts by state and customer, renews and exports them', async ({
  signInAs,
  open,
  page,
}) => {
  const list = 'company/contractInfo/listContractInfo'
  // The tabs keep their lists in the page and hide those that aren't chosen. Without the
  // restriction, rows of other tabs would be counted too.
  const rows = page.locator('.list-area:not([hidden]) .list-item')
  const tab = (name: string) => page.locator('.tab', { hasText: name })
  await signInAs('owner')
  await open(list)
  await expect(tab('签署中').locator('.badge')).toHaveText('1')
  await expect(tab('待审核').locator('.badge')).toBeHidden()
  await tab('签署中').click()
  await expect(rows).toHaveCount(1)
  const edit = page
    .locator('.list-area:not([hidden])')
    .getByRole('button', { name: '修改', includeHidden: true })
  await expect(edit).toHaveCount(1)
  await tab('已完成').click()
  // Washing, purchase, rental and receipt, of three customers and a maker.
  await expect(rows).toHaveCount(8)
  await expect(edit).toHaveCount(1)
  // No customer is chosen here, so the export has to be refused. The list opened for one customer
  // below passes that customer on in the address of the download.
  await page.getByRole('button', { name: '导出合同文件' }).click()
  await answer(page, '导出时必须指定客户或者签署日期')
  await page.getByRole('button', { name: '续签合同' }).click()
  await expect(page).toHaveURL(/Renew.*sourceType=6&sourceRefId=2607/)
  await page.goBack()

  // What is exported is what the list shows.
  await open(list, { comId: 108 })
  await tab('已完成').click()
  await expect(rows).toHaveCount(3)
  const exported = page.waitForEvent('download')
  const button = page.getByRole('button', { name: '导出合同文件' })
  await button.click()
  expect((await exported).url()).toMatch(/cusComId=108/)
  // The file is there, and nobody needs it twice.
  await expect(button).toHaveAttribute('aria-busy', 'false')
  await expect(button).toBeDisabled()

  await open(list)
  await page.getByRole('button', { name: '查询' }).click()
  await page.getByLabel('合同状态').selectOption('草稿')
  await page.locator('#btnSearch').click()
  await rows.filter({ hasText: '布草采购合同' }).click()
  await expect(page).toHaveURL(/showContractInfo/)
})

test('a laundry signs for the linen that it has bought', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  const order = 'fac/order/showOrderInfo'
  const receipt = page.getByRole('button', { name: '货物签收单' })
  // Used by both parties: first by the laundry on the page it is led to, then on the page that the
  // message links to.
  const sign = async () => {
    await page.getByRole('button', { name: '签署', exact: true }).click()
    await expect(page.getByRole('heading')).toHaveText('已签署')
  }
  await signInAs('owner')
  await open(order, { id: 2901 })
  await receipt.click()
  await answer(page, '签收单已生成')
  await page.locator('.list-item', { hasText: '采购签收单2901' }).click()
  await page.getByRole('button', { name: '发起签署' }).click()
  // It begins with what is known of who is signed in.
  await page.getByRole('radio', { name: '个人' }).check()
  await page.getByRole('button', { name: '发起签署' }).click()
  await answer(page, '即将转到签署页面')
  await sign()
  const [message] = await sandbox.messages()
  await page.goto(/http\S+/.exec(message!.text)![0])
  await sign()
  await open(order, { id: 2901 })
  await expect(page.locator('main')).toContainText('已签收')
  // Some servers name the receipt. It is the same one as before.
  const { data } = await ask(page, '/company/contractInfo/ajax/loadContractInfoList', {
    sourceType: 5,
    title: '2901',
  })
  // The title and the type must lead to exactly one receipt. It then serves as the answer to the
  // next request for a receipt, which no longer reaches the server, and the page has to go
  // straight to that contract.
  const [made, ...others] = data.entities
  expect(others).toEqual([])
  await page.route(/makeReceiveContract/, (route) =>
    route.fulfill({ json: { state: 0, data: made } }),
  )
  await receipt.click()
  await expect(page).toHaveURL(/showFacReceiveContractInfo/)
  await expect(page.locator('main')).toContainText('签署完成')
})

test('a maker says who signs for the receipt of its goods', async ({ signInAs, open, page }) => {
  await signInAs('makerOwner')
  await open('company/contractInfo/listFacContractInfo')
  await page.locator('.swipe-row .list-item', { hasText: '采购签收单' }).first().click()
  await page.getByRole('button', { name: '发起签署' }).click()
  await expect(page).toHaveURL(/addPurchaseReceiveElectContractInfo.*contractId=\d+/)
})

test('a maker deletes a contract that nobody has signed', async ({ signInAs, open, page }) => {
  await signInAs('makerOwner')
  await open('company/contractInfo/listFacContractInfo')
  // Title and state together pick the row, as another contract could bear the same title. After
  // cancelling, the row must still be there; after confirming, three others remain.
  const draft = page
    .locator('.swipe-row', { hasText: '布草采购合同' })
    .filter({ hasText: '未发起' })
  await draft.locator('.danger').click()
  await answer(page, '确定删除该合同吗', '取消')
  await expect(draft).toHaveCount(1)
  await draft.locator('.danger').click()
  await answer(page, '确定删除该合同吗')
  await expect(page.locator('.swipe-row')).toHaveCount(3)
})

test('the platform’s people have it asked again how some contracts stand', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('administrator')
  await open('company/contractInfo/reNotifyContract')
  // The numbers are separated by the full-width comma that a Chinese keyboard types, and the form
  // has to take it.
  await page.getByLabel('回调合同编号').fill('2601，2602')
  await page.getByRole('button', { name: '确认回调' }).click()
  await answer(page, '请再次确认要重新获取合同信息吗？', '确认')
  await answer(page, '回调成功！')
})

test.describe('on the handheld', () => {
  test.use({ shell: 'handheld' })

  test('a hotel comes back from signing, and finds the contract and its list as they are now', async ({
    signInAs,
    open,
    page,
    client,
  }) => {
    await signInAs('hotelOwner')
    await open('company/contractInfo/listCustomerContractInfo')
    // On the handheld, the app's pages are reached through client, while the back key belongs to
    // the device around them and is found through page.
    const signing = client.locator('.tab', { hasText: '签署中' })
    await expect(signing.locator('.badge')).toHaveText('1')
    await signing.click()
    await client.locator('.list-item', { hasText: '签收单' }).click()
    await client.getByRole('button', { name: '签署合同' }).click()
    await client.getByRole('button', { name: '签署', exact: true }).click()
    await expect(client.getByRole('heading', { name: '已签署' })).toBeVisible()
    // The first step back leads to the contract, the second to the list. Neither is opened anew by
    // the test, so both have to refresh by themselves to show the signature.
    await page.locator('.key-back').click()
    await expect(client.locator('main')).toContainText('签署完成')
    await page.locator('.key-back').click()
    await expect(signing.locator('.badge')).toBeHidden()
  })

  test('a maker gets an account for signing, proves who it is, and has contracts signed', async ({
    signInAs,
    open,
    page,
    client,
  }) => {
    // An exact name is needed, because labels overlap: 确认 could also be a part of a longer one.
    const tap = (name: string) => client.getByRole('button', { name, exact: true }).click()
    /** At the platform, from where the way leads back to the account as it is by then. */
    const confirm = async () => {
      await tap('确认')
      await expect(client.getByText('已完成')).toBeVisible()
      await page.locator('.key-back').click()
    }
    await signInAs('makerOwner')
    await open('company/contractInfo/createAccount')
    await tap('创建合同账号')
    await answer(client, /企业全称不能为空.*认证手机号不能为空/s)
    await client.getByLabel('企业全称').fill('南通恒织纺织品有限公司')
    await client.getByLabel('认证手机号').fill('13800003001')
    await tap('创建合同账号')
    await answer(client, '注册合同账号成功')
    // The account has to be confirmed at the platform before the silent signing can be authorised,
    // and that takes a confirmation of its own.
    await confirm()
    await tap('授权静默签署')
    await answer(client, '授权界面')
    await confirm()
    await expect(client.getByText('已授权静默签署合同')).toBeVisible()
  })
})
