// People who bring hotels to the washing companies: from their registration to their share of a bill.
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, ask, picker, upload } from './steps'

const photo = join(import.meta.dirname, 'files/code.png')
/**
 * The text may stand anywhere in a row, and more than one row can match. A click through this
 * locator needs exactly one.
 */
const row = (page: Page, text: string) => page.locator('.list > li', { hasText: text })
/**
 * This gives what the server has stored for whoever is signed in, whatever the page shows.
 */
const own = (page: Page) => ask(page, '/payment/payShareUser/loadSelfPayShareUser')

/** Types in a field and takes what it suggests. */
async function choose(page: Page, label: string, word: string, name: string) {
  await page.getByLabel(label).fill(word)
  await page.getByRole('button', { name }).click()
}

test.beforeEach(() => test.setTimeout(90_000))

test('a distributor registers, is approved, brings in a hotel, and is paid a share once', async ({
  page,
  sandbox,
  signInAs,
  open,
  expectError,
}) => {
  await signInAs('withoutCompany')
  await open('payment/payShareUser/addPayShareUser')
  const save = page.getByRole('button', { name: '保存' })
  // Two early saves show the order of the checks: consent is asked for first, the photos after it.
  await save.click()
  await answer(page, '请阅读并同意《分销员申请协议》再提交')
  await page.getByLabel('我已阅读并').check()
  await save.click()
  await answer(page, '身份证人像面照片不能为空')

  await upload(page, '身份证人像面照片', photo)
  // The same picture goes into all four fields, and what is read from it depends on the field.
  // Each result is awaited before the next upload where there is one to see.
  await expect(page.getByLabel('姓名')).toHaveValue('顾安然')
  await upload(page, '身份证国徽面照片', photo)
  await expect(page.getByLabel('有效期截止日期')).toHaveValue('20410618')
  await upload(page, '银行卡正面照片', photo)
  await expect(page.getByLabel('卡号')).toHaveValue('6200330100123456789')
  await upload(page, '银行卡背面照片', photo)
  await page.getByLabel('银行所在省').selectOption('湖北省')
  await page.getByLabel('银行所在市').selectOption('仙桃市')
  // Changing the province has to drop the city of the former one. The save below proves it by
  // asking for the city again.
  await page.getByLabel('银行所在省').selectOption('浙江省')
  await page.getByLabel('手机号').fill('13800004001')
  await page.getByLabel('邮件').fill('gu@example.com')
  await expect(page.getByLabel('管理员登录名')).toHaveValue('13800004001')
  await page.getByLabel('银行名称').fill('无此银行')
  // A bank that isn't found leaves only a hint, which a tap closes; the real bank is chosen
  // further down.
  await page.getByText('没有找到').click()
  await expect(page.getByText('没有找到')).toBeHidden()
  await save.click()
  await answer(page, '银行所在市不能为空')
  await page.getByLabel('银行所在市').selectOption('杭州市')
  await choose(page, '银行名称', '银行', '澜汀银行')
  await expect(page.getByLabel('开户行')).toHaveValue('')
  await choose(page, '开户行', '西湖', '澜汀银行杭州西湖支行')

  // A lost answer and a double tap are two ways to file an application twice. Both are tried at
  // once, and the administrator's list must still show one.
  await sandbox.breakdown({ kind: 'lost', path: 'savePayShareUser' })
  expectError(/ERR_EMPTY_RESPONSE/)
  await save.dblclick()
  await answer(page)
  await sandbox.mend()
  await save.click()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '保存成功！')
  // The record is loaded only after the page has moved on, when the save is through.
  await page.waitForURL('**/ucenter_share.html')
  const registered = (await own(page)).data
  // Province and city were chosen by name but are stored by id. The photo of the card's back fills
  // no field, so its stored number is the only sign of it here.
  expect(registered).toMatchObject({
    name: '顾安然',
    certNo: '320611190002020037',
    certBeginDate: '20210618',
    provId: '330000',
    areaId: '330100',
    branchName: '澜汀银行杭州西湖支行',
    cardPic2FileId: expect.stringMatching(/^F\d+$/),
  })

  await signInAs('administrator')
  await open('sys/payShareUser/listPayShareUser')
  const application = row(page, '320611190002020037')
  // The answer to the first try got lost, and yet there is one application.
  await expect(application).toHaveCount(1)
  await application.getByRole('button', { name: '重新注册' }).click()
  await expect(application.getByRole('button', { name: '重新注册' })).toHaveCount(0)

  await signInAs('withoutCompany')
  await open('fin/finDistributionShareInfo/index')
  // The administrator's tap has to show on the distributor's side, as a `mchTokenNo` in their own
  // record.
  expect((await own(page)).data.mchTokenNo).not.toBe('')
  const hotel = '临安青山湖酒店有限公司'
  // From here to the payment the test calls the server directly. No id links this filing to the
  // customer that the manager creates below: the two share only the name in `hotel`.
  const filed = await ask(page, '/company/comBookCustomer/saveComBookCustomer', {
    cusComName: hotel,
    legalName: '湛青',
  })
  await signInAs('administrator')
  await open('sys/orderInfo/listNotShareOrder')
  // The answer to the filing is its id, and the company it is assigned to is the one that receives
  // the payment later, 101.
  await ask(page, '/company/comBookCustomer/saveAssignCompany', { id: filed.data, comId: 101 })

  await signInAs('manager')
  await open('fin/finDistributionShareInfo/listFinDistributionShareInfo')
  const { data: customer } = await ask(page, '/company/companyInfo/ajax/saveCustomer', {
    comName: hotel,
  })
  const catalogue = await ask(page, 'companyProductInfo/ajax/loadProductInfoList')
  // The first product of the catalogue will do; an empty catalogue stops the test here.
  const [{ comProductId: refProductId, productName }] = catalogue.data
  const { data: order } = await ask(page, '/washing/workOrderInfo/ajax/saveWorkOrderInfo', {
    cusComId: customer.comId,
    orderDeptId: 603,
    refProductId,
    productName,
    getCount: 1000,
  })
  await ask(page, '/order/orderInfo/ajax/saveManualBatchPayWorkOrder', {
    receiveComId: 101,
    workOrderIds: order.orderId,
  })

  // What was booked by hand is divided by the platform.
  await signInAs('administrator')
  await open('sys/orderInfo/listNotShareOrder')
  // The first load has to be finished before the search starts another one.
  await expect(page.getByText('下拉加载全部')).toBeVisible()
  await page.locator('#btnShowSearch').click()
  await page.locator('#btnSearch').click()
  const payment = row(page, '送货单')
  const divide = page.getByRole('button', { name: '确认分账' })
  // Whether it needs receivers is the server's to say.
  const nobody = { json: { state: 0, data: null } }
  // Only the first lookup is told that there are no receivers, and dividing must be possible even
  // so. Opened again, the dialog shows the server's real answer with the 5% share.
  await page.route('**/getSplitter?*', (route) => route.fulfill(nobody), { times: 1 })
  await payment.getByRole('button', { name: '发起分佣' }).click()
  await expect(divide).toBeEnabled()
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click()
  await payment.getByRole('button', { name: '发起分佣' }).click()
  await expect(page.getByRole('row', { name: '冯远' })).toContainText('5%')
  // The division may have been made although nobody heard of it. The next tap, doubled at that,
  // has to be recognised as the same one; the single share at the end bears this out.
  await sandbox.breakdown({ kind: 'lost', path: 'payNotShareOrder' })
  await divide.click()
  await answer(page, '网络错误')
  await sandbox.mend()
  await divide.dblclick()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '分佣成功')
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await signInAs('manager')
  await open('fin/finDistributionShareInfo/listFinDistributionShareInfo')
  const share = row(page, '分佣对象：冯远')
  await share.getByRole('button', { name: '手工入账' }).click()
  await sandbox.breakdown({ kind: 'lost', path: 'saveFinDistributionShareInfo' })
  // Without `exact` the label would also match longer ones that contain this character.
  await page.locator('#dlgManualPay').getByLabel('是', { exact: true }).check()
  const book = page.locator('#dlgManualPay').getByRole('button', { name: '保存' })
  await book.dblclick()
  await answer(page, '请再试一次')
  await sandbox.mend()
  await book.click()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '保存成功')
  await expect(share.getByRole('button', { name: '手工入账' })).toHaveCount(0)

  await signInAs('withoutCompany')
  await open('fin/finDistributionShareInfo/listMyFinDistributionShareInfo')
  const call = '/fin/finDistributionShareInfo/loadMyFinDistributionShareInfoList'
  const { entities } = (await ask(page, call)).data
  // One share is left after two lost answers and three double taps, if registration is counted in.
  expect(entities).toHaveLength(1)
  expect(entities[0]).toMatchObject({ payedAmount: entities[0].shareAmount, unpaidAmount: 0 })
  // A twentieth is the 5% from the dialog: an order of 5000 gives 250. Two digits allow a
  // difference of less than half a cent.
  expect(entities[0].shareAmount).toBeCloseTo(entities[0].orderAmount / 20, 2)
  await expect(page.locator('.list > li')).toContainText(String(entities[0].payedAmount))
})

test('shares of two companies that count theirs alike all stand in the list', async ({
  page,
  signInAs,
  open,
}) => {
  await page.route(/loadMyFinDistributionShareInfoList/, (route) => {
    // Page 1 gives company 101 and page 2 company 102, and both number their shares from 1 to 10.
    // A list that told rows apart by `id` alone would stop at ten.
    const comId = 100 + Number(new URL(route.request().url()).searchParams.get('page'))
    const entities = Array.from({ length: 10 }, (_, id) => ({ id: id + 1, comId, comName: comId }))
    return route.fulfill({ json: { state: 0, data: { entities, entityCount: 20, pageCount: 2 } } })
  })
  await signInAs('withoutCompany')
  await open('fin/finDistributionShareInfo/listMyFinDistributionShareInfo')
  const rows = page.locator('.list > li')
  await expect(rows).toHaveCount(10)
  // Reaching the bottom makes the list load its second page, which `pageCount` has announced.
  await page.evaluate(() => scrollTo(0, document.body.scrollHeight))
  await expect(rows).toHaveCount(20)
})

test('a payout needs no more than its row, and one that went unheard isn’t made once more the other way', async ({
  page,
  sandbox,
  signInAs,
  open,
  expectError,
}) => {
  expectError(/ERR_|Failed to load resource/)
  // The call for a single share fails, so the form can be filled only from what the row already
  // has.
  await page.route('**/loadFinDistributionShareInfo?*', (route) => route.abort())
  await signInAs('manager')
  await open('fin/finDistributionShareInfo/listFinDistributionShareInfo')
  // The row is found by its button, without knowing whose share it is. It stays findable only as
  // long as something is unpaid, which the last check relies on.
  const share = page.locator('.list > li', { has: page.getByRole('button', { name: '手工入账' }) })
  await share.getByRole('button', { name: '手工入账' }).click()
  const form = page.locator('#dlgManualPay')
  // The `s` flag lets the dot run over line breaks between the two amounts.
  await expect(form).toContainText(/应付金额.*已付金额/s)
  const byHand = form.getByRole('button', { name: '保存' })
  const byProvider = form.getByRole('button', { name: '发起系统分佣' })
  await byHand.click()
  await answer(page, '请选择是否结清')
  await form.getByLabel('否', { exact: true }).check()
  // The amount is far above what is open, so it has to be refused before anything is sent.
  await form.getByLabel('未付金额').fill('99999')
  await byHand.click()
  await answer(page, '不能大于未付金额')
  await form.getByLabel('未付金额').fill('100')
  // The provider may have paid although the answer is lost. Booking by hand would then pay twice,
  // so the page warns; going the same way again is recognised as the same payment.
  await sandbox.breakdown({ kind: 'lost', path: 'savePayHuifu' })
  await byProvider.click()
  await answer(page, '请再试一次')
  await sandbox.mend()
  await byHand.click()
  await answer(page, '刚才的付款可能已经完成', '取消')
  await byProvider.click()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '保存成功')
  await expect(form).toHaveCount(0)
  // The next test sees 349 in a fresh form; less the 100 paid once, that leaves 249. A second
  // payment would have left 149.
  await expect(share).toContainText('249')
})

test('an amount that was given up doesn’t settle a share, and one that may be paid stays', async ({
  page,
  sandbox,
  signInAs,
  open,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('manager')
  await open('fin/finDistributionShareInfo/listFinDistributionShareInfo')
  const form = page.locator('#dlgManualPay')
  const amount = form.getByLabel('未付金额')
  const settled = form.getByLabel('是', { exact: true })
  const save = form.getByRole('button', { name: '保存' })
  const begin = () => page.getByRole('button', { name: '手工入账' }).click()
  const enter = async () => {
    await amount.fill('50')
    await settled.check()
    await form.getByLabel('备注').fill('先付一部分')
  }
  // Both this and `isAsLeft` open the form themselves, so it must be closed when they are called.
  const isNew = async () => {
    await begin()
    await expect(amount).toHaveValue('349.00')
    await expect(form.locator(':checked')).toHaveCount(0)
    await expect(form.getByLabel('备注')).toHaveValue('')
  }
  const isAsLeft = async () => {
    await begin()
    await expect(amount).toHaveValue('50')
    await expect(settled).toBeChecked()
    await expect(form.getByLabel('备注')).toHaveValue('先付一部分')
  }
  await begin()
  await enter()
  // Escape before anything was sent gives the entry up, so nothing of it may come back.
  await page.keyboard.press('Escape')
  await isNew()
  await enter()
  // A refusal is a clear answer: nothing was paid, and the form begins afresh.
  await sandbox.fault({ kind: 'refuse', path: 'saveFinDistributionShareInfo', message: '余额不足' })
  await save.click()
  await answer(page, '余额不足')
  await isNew()

  await enter()
  // A reload isn't giving up: what was typed has to be there again.
  await page.reload()
  await isAsLeft()
  // Without an answer the page can't know whether the amount was paid. The entry therefore stays,
  // even through the Escape that cleared it before.
  await sandbox.breakdown({ kind: 'offline', path: 'saveFinDistributionShareInfo' })
  await save.click()
  await answer(page, '请再试一次')
  await sandbox.mend()
  await page.keyboard.press('Escape')
  await isAsLeft()
})

test('a correction by the platform doesn’t bring back the card that shares went to before', async ({
  page,
  sandbox,
  signInAs,
  open,
}) => {
  await signInAs('administrator')
  const id = 5201
  // Each call asks the server anew, which lets the record be compared after every change.
  const loaded = async () =>
    (await ask(page, '/payment/payShareUser/loadPayShareUser', { id })).data
  const { token } = JSON.parse(await sandbox.login('sales'))
  // The stored record is loaded and laid under the changed fields, so that a save from the other
  // session alters nothing else.
  const change = async (fields: object) =>
    page.request.post('/payment/payShareUser/savePayShareUser', {
      headers: { token },
      form: { ...(await loaded()), ...fields },
    })
  await open('payment/payShareUser/editPayShareUser', { id })
  await change({ certValidityType: '1', certEndDate: '长期' })
  await page.reload()
  // This change comes after the reload, so the open form still holds the former card. The one
  // before it came ahead of the reload and is shown.
  await change({ cardNo: '6200990011223344' })
  // Turning to a dated validity has to clear the end date, since the word for unlimited isn't a
  // date.
  await page.getByLabel('证件有效期类型').selectOption('有效期')
  await expect(page.getByLabel('有效期截止日期')).toHaveValue('')
  // What was chosen stays so with a blank behind it.
  await page.getByLabel('银行名称').pressSequentially(' ')
  await page.getByLabel('邮件').fill('zheng@example.com')
  await page.getByLabel('我已阅读并').check()
  const save = page.getByRole('button', { name: '保存' })
  await save.click()
  await answer(page, '保存成功！')
  // The card is from the other session, the address from this form. Both have to be stored, so the
  // form mustn't send its outdated card back.
  const saved = { cardNo: '6200990011223344', email: 'zheng@example.com' }
  await expect.poll(loaded).toMatchObject(saved)
})

test('who isn’t registered at the provider after all can be registered again', async ({
  page,
  signInAs,
  open,
}) => {
  // The call succeeds but brings no data, which is how the page learns that the person isn't
  // registered.
  await page.route('**/queryAndUpdateInfo?*', (route) => route.fulfill({ json: { state: 0 } }))
  await signInAs('administrator')
  await open('sys/payShareUser/listPayShareUser')
  const again = row(page, '谢燕').getByRole('button', { name: '重新注册' })
  await again.click()
  await expect(again).toHaveCount(0)
  await page.locator('#btnShowSearch').click()
  // The tap alone hides the button. Only a new search shows what holds, and the button is back.
  await page.locator('#btnSearch').click()
  await expect(again).toBeVisible()
})

test('the platform files a distributor under another company, and deletes just the person that was meant', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('administrator')
  await open('sys/payShareUser/listPayShareUser')
  await row(page, '谢燕').getByRole('button', { name: '复制' }).click()
  const save = page.getByRole('button', { name: '保存' })
  // The copy brings the person's data but no company, so one has to be chosen before it can be
  // saved.
  await save.click()
  await answer(page, '选择公司不能为空')
  await page.getByLabel('选择公司').click()
  await picker(page).getByText('绍兴白鹭洗涤服务有限公司').click()
  await page.getByLabel('手机号').fill('13900009999')
  await save.click()
  await answer(page, '保存成功！')
  await expect(row(page, '绍兴白鹭洗涤服务有限公司')).toContainText('谢燕')
  // The name now stands under two companies, the copied entry beside the one it came from.
  await expect(row(page, '谢燕')).toHaveCount(2)

  await page.getByRole('button', { name: '转移分销员' }).click()
  // In this list one row at most may bear the name, or the click would fail for matching several.
  await row(page, '谢燕').getByRole('button', { name: '删除' }).click()
  await answer(page, '确定要删除这条数据吗？')
  await expect(row(page, '谢燕')).toHaveCount(0)
  await page.getByRole('button', { name: '分销员申请列表' }).click()
  // An array fixes number and order: these two remain, and nobody else.
  await expect(page.locator('.list > li h2')).toHaveText(['潘敏', '郑凯'])
})

test.describe('in WeChat', () => {
  // The other shell applies to this group alone; the tests above run without it.
  test.use({ shell: 'wechat' })

  test('papers are read there, too', async ({ page, signInAs, open }) => {
    await signInAs('withoutCompany')
    await open('payment/payShareUser/addPayShareUser')
    await upload(page, '身份证人像面照片', photo)
    await expect(page.getByLabel('姓名')).toHaveValue('顾安然')
    // The name shows that the paper was read, the number that its photo was stored. One doesn't
    // prove the other.
    await expect(page.locator('#certPic1FileId')).toHaveValue(/^F\d+$/)
    // Without the photo its number is worth nothing.
    await page.getByRole('button', { name: '删除' }).click()
    await expect(page.locator('#certPic1FileId')).toHaveValue('')
    await expect(page.locator('#certPic1')).toHaveValue('')
  })
})
