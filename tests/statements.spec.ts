// A month's washing is billed: what the laundry makes, corrects and sends is what the hotel reads, signs and pays.
import type { Page } from '@playwright/test'
import type { RepInfo } from '#business/statements'
import { expect, test } from './fixtures'
import type { Sandbox } from './sandbox'
import { answer, ask, chooseMonth, drawOn, picker } from './steps'

const today = new Date()
/**
 * The month may be -1 here: in January, Date turns that into December of the year before. Leaving
 * out the day gives the first, which avoids the overflow that a 31st would cause in a shorter
 * month.
 */
const lastMonth = new Date(today.getFullYear(), today.getMonth() - 1)
/**
 * getMonth() counts from 0, hence the 1 added. March of 2024 gives 2024-03, with the zero that the
 * dates sent to the server need.
 */
const month = `${lastMonth.getFullYear()}-${String(lastMonth.getMonth() + 1).padStart(2, '0')}`
/**
 * Day 0 of a month is the last day of the one before. In March 2024 this gives 29, so the length
 * of months and leap years need no table.
 */
const lastDay = new Date(today.getFullYear(), today.getMonth(), 0).getDate()

const making = 'report/report/showMakeAllCustomerReport'

/** Makes all statements, and opens their list. */
async function makeLastMonth(page: Page) {
  await chooseMonth(page, ['#makeStart', '#makeEnd'], lastMonth)
  // An impatient double click must ask once: each of the two messages that follow is answered a
  // single time.
  await page.locator('#btnExportReport').dblclick()
  // Some customers have got theirs already.
  await answer(page, '已有账单')
  await answer(page, '账单已生成')
  // The statements just made are at the top of the history.
  await page.locator('#historyBox .list-item').first().click()
}

/** Of the large hotel, whose two departments are billed together. */
const hotel = (page: Page) => page.locator('.list-item').filter({ hasText: '钱江望潮' })

/**
 * Waits for the figure to appear and then reads it once, so a page that is still about to change
 * must be awaited by the caller. The text has to be a bare number: with a thousands separator it
 * would become NaN and match no sum.
 */
const figure = async (page: Page, id: string) => {
  await expect(page.locator(`#${id}`)).toBeVisible()
  return Number(await page.locator(`#${id} output`).innerText())
}

/** What a table closes with. */
const closings = (page: Page) => page.locator('.closing').allInnerTexts()

/** The washing company's accountant, who works at another device meanwhile. */
async function accountantElsewhere(sandbox: Sandbox) {
  // A session apart from the one on the screen. Its calls change the server's data without the
  // page hearing of it, which is what the tests about outdated figures need.
  const call = await sandbox.elsewhere('accountant')
  // A sendState of 1 sends a statement and 0 takes it back. The flag is 1 unless given; the tests
  // pass 2 where a department is to be billed by itself.
  const send = (repId: number, sendState: 0 | 1, confirmFlag = 1) =>
    call('/report/ajax/updateSendState', { repId, sendState, confirmFlag })
  return {
    /** The large hotel's for last month: for all of it, then for its two departments. */
    async make(): Promise<[RepInfo, RepInfo, RepInfo]> {
      const period = { startDate: `${month}-01`, endDate: `${month}-${lastDay}`, cusComId: 109 }
      await call('/report/ajax/makeAllCustomerReport', { ...period, confirmFlag: 1 })
      // The newest report comes first, and it is the one made by the call above.
      const [{ reportId }] = await call('/report/ajax/loadHistoryReportList')
      // Callers take this apart by position: first the statement for the whole hotel, then rooms,
      // then dining. Its order therefore matters.
      return call('/report/ajax/loadReportCustomerList', { reportId })
    },
    send,
    // Leaving out the note sends an empty one along with the sum.
    correct: (repId: number, realAmount: number, realAmountNote = '') =>
      call('/report/customer/ajax/updateRealAmount', { repId, realAmount, realAmountNote }),
  }
}

// Holds for the tests of the whole file, among them those that pay through WeChat. The group for
// the handheld at the end sets its own shell.
test.use({ shell: 'wechat' })

// The main path from end to end. The accountant makes, corrects and sends; the hotel's manager
// reads the same figures, signs and pays; the accountant then finds the bill paid. Sums and
// closings noted on the laundry's side are compared on the hotel's.
test('last month is made, corrected, sent, signed and paid, and both sides read the same', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('accountant')
  await open(making)
  await makeLastMonth(page)

  // The work orders of the same customer and period, asked for without the statement, so that its
  // sum is checked against a separate source.
  const fees = await ask(page, 'workOrderInfo/ajax/loadWorkOrderInfoList', {
    startDate: `${month}-01`,
    endDate: `${month}-${lastDay}`,
    cusComId: 109,
    orderType: 0,
    showAll: 1,
    pageSize: -1,
  })
  // Adds whole cents, since decimal fractions don't add up exactly: 0.1 + 0.2 gives
  // 0.30000000000000004. Each amount is rounded to cents first, and the sum is divided by 100
  // where it is compared.
  const worth = fees.data.entities.reduce(
    (sum: number, order: { washingAmount: number }) => sum + Math.round(order.washingAmount * 100),
    0,
  )
  // One statement for the whole hotel and one for each of its two departments, with the whole in
  // front.
  await expect(hotel(page)).toHaveCount(3)
  await expect(hotel(page).first().locator('.amount')).toHaveText((worth / 100).toFixed(2))

  const correct = hotel(page).first().getByRole('button', { name: '修改金额' })
  await correct.click()
  const form = page.getByRole('dialog')
  // Typed and given up with Escape. Opening the form again must show the sum that holds, not this
  // 50.
  await form.getByLabel('应付金额').fill('50')
  await page.keyboard.press('Escape')
  // Whoever only adds a note doesn't bill what was given up. A refused correction keeps what was typed.
  await correct.click()
  await expect(form.getByLabel('应付金额')).toHaveValue((worth / 100).toFixed(2))
  await form.getByLabel('应付金额').fill('')
  // An empty amount must not pass as 0, which would waive the bill.
  await form.getByRole('button', { name: '保存' }).click()
  await answer(page, '请输入正确的应付金额')
  await form.getByLabel('应付金额').fill('5000')
  await form.getByLabel('账单备注').fill('床单破损，已协商')
  await sandbox.fault({ kind: 'refuse', path: 'updateRealAmount', message: '请稍后' })
  await form.getByRole('button', { name: '保存' }).click()
  await answer(page, '请稍后')
  // Nothing is typed again between the two tries, so the sum and the note must still be in the
  // form.
  await form.getByRole('button', { name: '保存' }).click()
  await answer(page, '修改成功')
  await expect(hotel(page).first().locator('.amount')).toHaveText('5000.00')

  await hotel(page).first().getByRole('button', { name: '发送' }).click()
  await answer(page, '发送给客户')
  // Sending the whole concerns its departments as well. The answer chosen sends all three, which
  // the loop below checks one by one.
  await answer(page, '2张部门账单', '发送全部')
  for (const row of [0, 1, 2]) {
    await expect(hotel(page).nth(row)).toContainText('已发送')
    // A statement that has been sent can't be corrected until it is taken back.
    await expect(hotel(page).nth(row).getByRole('button', { name: '修改金额' })).toHaveCount(0)
  }
  await hotel(page).first().locator('h3').click()
  // The correction replaces what is to be paid, not what the washing came to. The total remains
  // the sum of the work orders, with 5000 beside it.
  expect(await figure(page, 'totalAmount')).toBe(worth / 100)
  expect(await figure(page, 'realAmount')).toBe(5000)
  // Kept as text for the comparison with the hotel's page. The length is checked too, since two
  // empty lists would also be equal.
  const made = await closings(page)
  expect(made).toHaveLength(2)

  await signInAs('hotelManager')
  await open('washing/customerOrderInfo/listCustomerMonthlyBill')
  await page.locator('.list-item').filter({ hasText: '账单金额：5000.00' }).locator('h3').click()
  await expect(page.locator('main')).toContainText('床单破损，已协商')
  expect(await closings(page)).toEqual(made)
  expect(await figure(page, 'realAmount')).toBe(5000)
  // Taking a bill back is up to the laundry; the hotel isn't offered it.
  await expect(page.getByRole('button', { name: '取消账单' })).toHaveCount(0)

  // A double click must open one sheet. Two dialogs would make the locator below ambiguous, and
  // Playwright refuses to act on such a one.
  await page.getByRole('button', { name: '确认签字' }).dblclick()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('button', { name: '确定' }).click()
  await answer(page, '请先签名')
  await drawOn(page, sheet.locator('canvas'))
  await sandbox.fault({ kind: 'refuse', path: 'saveSign', message: '签名服务繁忙' })
  await sheet.getByRole('button', { name: '确定' }).click()
  await answer(page, '签名服务繁忙')
  // The signature is drawn once. After the refusal it must still be on the sheet for this second
  // try.
  await sheet.getByRole('button', { name: '确定' }).click()
  // The signature appears in two places on the page, and the button to sign is gone with it.
  await expect(page.getByAltText('韩雪')).toHaveCount(2)
  await expect(page.getByRole('button', { name: '确认签字' })).toHaveCount(0)

  await page.getByRole('button', { name: '支付账单' }).click()
  await page.getByRole('dialog', { name: '微信支付' }).getByText('支付 ¥5000.00').click()
  await expect(page.locator('#payState')).toContainText('已支付')

  await signInAs('accountant')
  await open('report/fin/showCustomerMonthlyOrder')
  await expect(page.getByRole('row').filter({ hasText: '钱江望潮' })).toContainText(
    /5000.00.*已支付/s,
  )
  // The counts are those of what is shown.
  await page.locator('#btnShowSearch').click()
  await page.getByLabel('支付状态').selectOption({ label: '已支付' })
  await page.locator('#btnSearch').click()
  // With only paid bills listed, the number of those not yet sent has to be 0, even if there are
  // some outside the search.
  await expect(page.locator('.bill-summary')).toContainText(/未推送\s*0/)
})

// The button that sends all statements may show only while all of them are listed. It must be
// hidden as soon as a search is started, stay hidden when loading fails, and return with the
// complete list.
test('nobody sends statements that aren’t in sight', async ({
  page,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  await signInAs('accountant')
  const [{ reportId }] = await (await accountantElsewhere(sandbox)).make()
  await open('report/report/showReportCustomerList', { reportId })
  await expect(page.locator('#btnSendAll')).toBeVisible()
  await page.locator('#btnShowSearch').click()
  await page.locator('#cusComName').click()
  await picker(page).getByText('西溪').click()
  // The reply is held back for two seconds, to look at the page between the asking and the answer.
  await sandbox.fault({ kind: 'slow', path: 'loadReportCustomerList', delay: 2000 })
  await page.locator('#btnSearch').click()
  await expect(page.locator('.list-asked')).toContainText('西溪')
  // Given less time than the delayed reply takes. The button must go at once when the search
  // begins; with a longer limit, a page that waits for the reply would pass too.
  await expect(page.locator('#btnSendAll')).toBeHidden({ timeout: 1000 })

  // Everything is asked for again, and nobody answers.
  expectError(/ERR_/)
  await page.locator('#btnShowSearch').click()
  await page.locator('.field-clear').first().click()
  // Unlike a single fault, a breakdown lasts until it is mended, so repeated requests fail as
  // well.
  await sandbox.breakdown({ kind: 'offline', path: 'loadReportCustomerList' })
  await page.locator('#btnSearch').click()
  await expect(page.locator('main')).toContainText('网络错误')
  // The search is empty again, but nothing is listed. An empty search alone must not bring the
  // button back.
  await expect(page.locator('#btnSendAll')).toBeHidden()
  await sandbox.mend()
  // Asks again with the same search, and this time the whole list arrives.
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.locator('#btnSendAll')).toBeVisible()
})

// Sends one department's statement and leaves the other's alone, then takes the sent one back. At
// the end, going back twice must lead through the list to the page where the statements were made.
test('one department is billed by itself, and taken back until it is paid', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('accountant')
  await open(making)
  await makeLastMonth(page)

  // The service's own server asks in two ways; the sandbox knows one of them.
  const rooms = hotel(page).filter({ hasText: '客房部' })
  // The first sending is refused with this message. The page must treat it as a question and offer
  // to send this statement alone, not just report an error.
  await sandbox.fault({ kind: 'refuse', path: 'updateSendState', message: '还有其他部门的账单' })
  await rooms.getByRole('button', { name: '发送' }).click()
  await answer(page, '发送给客户')
  await answer(page, '还有其他部门的账单', '发送本单')
  await expect(rooms).toContainText('已发送')
  await expect(hotel(page).filter({ hasText: '餐饮部' })).toContainText('未发送')
  // Each that isn't sent can be corrected and deleted, whatever has become of those beside it.
  const both = { name: /修改金额|删除/ }
  const row = (dept: string) => page.locator('.list > li').filter({ hasText: dept })
  // The expression matches either name, so 2 means that both buttons are there and 0 that neither
  // is.
  await expect(row('餐饮部').getByRole('button', both)).toHaveCount(2)
  await expect(row('客房部').getByRole('button', both)).toHaveCount(0)

  await rooms.locator('h3').click()
  await page.getByRole('button', { name: '取消账单' }).click()
  await answer(page, '撤回已发送')
  // Taken back, the statement can be sent again, and there is nothing left to cancel.
  await expect(page.getByRole('button', { name: '发送给客户' })).toBeVisible()
  await expect(page.getByRole('button', { name: '取消账单' })).toHaveCount(0)

  await page.goBack()
  await expect(rooms).toBeVisible()
  await page.goBack()
  // Two steps back are enough. Had the sending or the cancelling left entries of its own in the
  // history, another page would appear here.
  await expect(page.locator('#historyBox .list-item').first()).toBeVisible()
})

// Another device changes sums while this page shows older ones. Saving a note must leave the newer
// sum alone, and sending must stop to show a sum that has changed, be it the statement's own or
// that of a department billed with it.
test('what another window has entered is neither undone nor sent unseen', async ({
  page,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_EMPTY_RESPONSE/)
  await signInAs('accountant')
  const elsewhere = await accountantElsewhere(sandbox)
  // The second place is skipped: the statement for the rooms is later found on the screen, and its
  // id isn't needed.
  const [whole, , dining] = await elsewhere.make()
  await open('report/report/showReportCustomerList', { reportId: whole.reportId })

  await hotel(page).first().getByRole('button', { name: '修改金额' }).dblclick()
  const form = page.getByRole('dialog')
  // Changed after the form was opened, so the form still holds the sum from before.
  await elsewhere.correct(whole.repId, 4800, '再让200')
  await form.getByLabel('账单备注').fill('经理已同意')
  // The request arrives but its reply is lost. The page can't tell whether it was saved and must
  // find out, instead of reporting a failure or correcting twice.
  await sandbox.fault({ kind: 'lost', path: 'updateRealAmount' })
  await form.getByRole('button', { name: '保存' }).click()
  await answer(page, '此次提交')
  await answer(page, '修改成功')
  await expect(form).toHaveCount(0)
  // The note comes from this window and the 4800 from the other. The form's own sum was not
  // changed by the user, so it must not be written back.
  await expect(hotel(page).first()).toContainText(/经理已同意.*4800.00/s)

  // Nobody sends what isn't shown.
  await expect(page.getByRole('button', { name: '一键发送' })).toBeVisible()
  await page.locator('#btnShowSearch').click()
  await page.getByRole('dialog').getByRole('textbox').click()
  await picker(page).getByText('钱江望潮').first().click()
  await page.locator('#btnSearch').click()
  // With a search for one customer the others are out of sight, and sending all would include
  // them.
  await expect(page.getByRole('button', { name: '一键发送' })).toBeHidden()

  // Nor another sum than the one that stands there.
  await elsewhere.correct(whole.repId, 4700, '再让300')
  // Stops after the first question. What comes next differs from call to call, so each caller
  // answers it.
  const send = async () => {
    await hotel(page).first().getByRole('button', { name: '发送' }).click()
    await answer(page, '发送给客户')
  }
  await send()
  // The list still showed 4800 when sending began. The page tells of the change instead of
  // sending, shows 4700, and has to be asked again.
  await answer(page, '→ 4700.00')
  await expect(hotel(page).first()).toContainText('4700.00')
  await send()
  await expect(page.getByText('2张部门账单')).toBeVisible()
  // Replies are lost from here on, also for the repeated request, so the user is asked to try
  // again although the statement may have gone out.
  await sandbox.breakdown({ kind: 'lost', path: 'updateSendState' })
  await answer(page, '2张部门账单', '发送全部')
  await answer(page, '请再试一次')
  await sandbox.mend()
  await send()
  // The renewed attempt finds the statement sent already and says so, rather than sending it a
  // second time.
  await answer(page, '此次提交已经保存成功')
  await expect(hotel(page).first()).toContainText('已发送')
  // One department's sum is part of what goes out with the other's.
  await elsewhere.send(whole.repId, 0)
  // Loads the state after the taking back. The dining department's sum is changed after this, so
  // that the page shows the older one.
  await page.reload()
  await elsewhere.correct(dining.repId, 1)
  await hotel(page).filter({ hasText: '客房部' }).getByRole('button', { name: '发送' }).click()
  await answer(page, '发送给客户')
  // The rooms are being sent, but the warning names dining: its sum has changed to 1.00 and would
  // go out unseen as part of the joint bill.
  await answer(page, /餐饮部.*→ 1\.00/s)
})

// The laundry changes the bill while the hotel has it open. Signing and paying must each stop at a
// sum that isn't the one shown, and a signature whose reply was lost must not be given twice.
// Afterwards the departments are billed apart, and finally the whole is waived.
test('a hotel signs and pays only what stands, and signs once', async ({
  page,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_EMPTY_RESPONSE/)
  const elsewhere = await accountantElsewhere(sandbox)
  // The first is the joint statement; the rest are the two departments, which are sent one by one
  // further down.
  const [whole, ...departments] = await elsewhere.make()
  await elsewhere.send(whole.repId, 1)
  await signInAs('hotelManager')
  await open('report/report/showReportCustomerList_customer')
  await hotel(page)
    .filter({ hasText: whole.totalAmount.toFixed(2) })
    .locator('h3')
    .click()
  expect(await figure(page, 'realAmount')).toBe(whole.totalAmount)

  // The order matters: the statement is taken back, corrected while it isn't with the customer,
  // and sent again. Each run leaves the bill of the previous sending cancelled and makes a new
  // one, which the count of bills below relies on.
  const sendAnew = async (amount: number) => {
    await elsewhere.send(whole.repId, 0)
    await elsewhere.correct(whole.repId, amount)
    await elsewhere.send(whole.repId, 1)
  }
  await sendAnew(9000)
  const pad = page.getByRole('dialog')
  const sign = page.getByRole('button', { name: '确认签字' })
  await sign.click()
  // The page was opened with the first sum. Signing shows the change to 9000.00 and doesn't open
  // the pad until it is asked for again.
  await answer(page, '→ 9000.00')
  expect(await figure(page, 'realAmount')).toBe(9000)

  await sign.click()
  await drawOn(page, pad.locator('canvas'))
  await sandbox.breakdown({ kind: 'lost', path: 'saveSign' })
  await pad.getByRole('button', { name: '确定' }).click()
  await answer(page, '请再试一次')
  await sandbox.mend()
  await pad.getByRole('button', { name: '确定' }).click()
  // The first try was saved although its reply was lost. The second must recognise that and close
  // the sheet, with the signature shown twice as after an ordinary signing.
  await answer(page, '此次提交已经保存成功')
  await expect(pad).toHaveCount(0)
  await expect(page.getByAltText('韩雪')).toHaveCount(2)

  await sendAnew(8000)
  await page.getByRole('button', { name: '支付账单' }).click()
  // Paying makes the same comparison as signing: the page still has 9000, the bill now says 8000,
  // and no payment is begun.
  await answer(page, '9000.00 → 8000.00')
  expect(await figure(page, 'realAmount')).toBe(8000)

  // Departments that are billed apart are paid apart.
  await elsewhere.send(whole.repId, 0)
  // The joint statement was taken back just before. The flag 2 sends each department by itself,
  // which makes two bills.
  for (const { repId } of departments) await elsewhere.send(repId, 1, 2)
  await open('report/report/showReportCustomerList_customer')
  for (const department of ['客房部', '餐饮部']) {
    await expect(hotel(page).filter({ hasText: department })).toContainText('未支付')
  }
  // Of what was billed before, nothing reads as owed.
  await open('washing/customerOrderInfo/listCustomerMonthlyBill')
  // Picks the month's bills by its number without a leading zero. The lookbehind keeps a shorter
  // number from matching inside a longer one: looking for 1月 must not find 11月.
  const bills = page
    .locator('.list-item')
    .filter({ hasText: new RegExp(`(?<!\\d)${Number(month.slice(5))}月`) })
  await expect(bills.filter({ hasText: '未支付' })).toHaveCount(2)
  // The joint statement was sent three times, at first and then with 9000 and 8000, and each of
  // these bills was cancelled in turn. The two unpaid ones are those of the departments.
  await expect(bills.filter({ hasText: '已取消' })).toHaveCount(3)

  // The month is waived.
  await sendAnew(0)
  await open('report/report/showReportCustomerList_customer')
  // A bill of 0 isn't an unpaid one. It reads as needing no payment, and the agreed sum of 0.00 is
  // still shown.
  await expect(hotel(page).first()).toContainText(/无需付款.*商定金额\s*0\.00/s)
})

// Opens the page of a single statement in three situations: billed alone, part of a joint bill,
// and as the joint bill itself. It then pays and holds up the confirmation, to see that nobody is
// offered to pay twice meanwhile.
test('a hotel reads what a department’s bill comes to, and that it is being paid', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  const elsewhere = await accountantElsewhere(sandbox)
  const [whole, rooms] = await elsewhere.make()
  await elsewhere.send(rooms.repId, 1, 2)
  await signInAs('hotelManager')
  const single = 'report/report/showReportCustomerDetail_single'
  // A minimum is agreed on: the bill is still for this statement alone.
  await page.route(/loadReportCustomerDetail\b/, async (route) => {
    // Only the browser knows the other name.
    const url = route.request().url().replace('wechat.localhost', '127.0.0.1')
    // Fetches the real reply, so that only the parts under test are replaced below.
    const response = await route.fetch({ url })
    const told = await response.json()
    // The order comes to 30000 whatever the statement's own sum is, and has no details. The page
    // must show the order's sum without taking the difference for a joint bill.
    Object.assign(told.orderInfo, { orderAmount: 30000, orderDetails: [] })
    await route.fulfill({ response, json: told })
  })
  await open(single, { repId: rooms.repId })
  expect(await figure(page, 'realAmount')).toBe(30000)
  await expect(page.locator('#jointAmount')).toHaveCount(0)
  // The cases that follow need the server's replies as they are.
  await page.unroute(/loadReportCustomerDetail\b/)

  await elsewhere.send(rooms.repId, 0, 2)
  await elsewhere.send(whole.repId, 1)
  await open(single, { repId: rooms.repId })
  expect(await figure(page, 'realAmount')).toBe(rooms.realAmount)
  // The department is now part of the joint bill: the page shows its own sum and, beside it, that
  // of the whole.
  expect(await figure(page, 'jointAmount')).toBe(whole.realAmount)
  await open(single, { repId: whole.repId })
  expect(await figure(page, 'realAmount')).toBe(whole.realAmount)
  // For the joint statement both sums would be the same, so the second isn't shown.
  await expect(page.locator('#jointAmount')).toHaveCount(0)

  // Keeps the payment from being confirmed until the mending further down.
  await sandbox.breakdown({ kind: 'slow', path: '/sandbox/counter' })
  await page.getByRole('button', { name: '支付账单' }).click()
  await page.getByRole('dialog', { name: '微信支付' }).getByText('支付 ¥').click()
  await expect(page.locator('#payState')).toContainText('付款确认中')
  await page.goBack()
  await expect(page.locator('main')).toContainText('付款确认中')
  // While the confirmation is outstanding, the button must not be there, or the same bill could be
  // paid a second time.
  await expect(page.getByRole('button', { name: '支付账单' })).toHaveCount(0)
  await open('report/report/showReportCustomerList_customer')
  await expect(hotel(page).first()).toContainText('付款确认中')
  await page.goBack()
  await sandbox.mend()
  // Nothing is clicked or loaded after the mending. The open page has to notice by itself that the
  // payment has gone through.
  await expect(page.locator('main')).toContainText('实付金额')
})

// The same lost reply as with the hotel's signature, here on the laundry's side: the second
// confirmation must find the first one saved, close the sheet and show the bill as signed for.
test('a washing company signs for the bills of a month, also when nobody answers', async ({
  page,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_EMPTY_RESPONSE/)
  await signInAs('accountant')
  await open('fin/finBillCheckInfo/listFinBillCheckInfo')
  await page.locator('.list-item').first().click()
  await page.getByRole('button', { name: '签收确认' }).click()
  const sheet = page.getByRole('dialog')
  await drawOn(page, sheet.locator('canvas'))
  // Lasts until it is mended, so that the page's own attempts to ask again fail too and the user
  // is told to try once more.
  await sandbox.breakdown({ kind: 'lost', path: 'updateReceiveState' })
  await sheet.getByRole('button', { name: '确定' }).click()
  await answer(page, '请再试一次')
  await sandbox.mend()
  await sheet.getByRole('button', { name: '确定' }).click()
  await answer(page, '此次提交已经保存成功')
  await expect(sheet).toHaveCount(0)
  await expect(page.locator('#billState')).toContainText('已签收')
  await expect(page.getByAltText('何静')).toBeVisible()
  await expect(page.getByRole('button', { name: '签收确认' })).toBeHidden()
})

test.describe('on the handheld', () => {
  // Replaces the shell set for the rest of the tests. Here the app's content is reached through
  // client, and page has the device's back key.
  test.use({ shell: 'handheld' })

  // Goes from the bill to its statement, takes that back and returns with the back key. The bill
  // was loaded as waiting for payment, and that must not be what is shown on return.
  test('a bill reads cancelled once the statement that it led to is taken back', async ({
    page,
    client,
    open,
    signInAs,
  }) => {
    await signInAs('accountant')
    await open('report/fin/showCustomerMonthlyOrder')
    await client.getByText('东篱公寓').click()
    await expect(client.locator('main')).toContainText('待支付')
    await client.getByText('东篱公寓 洗涤费').click()
    await client.getByRole('button', { name: '取消账单' }).click()
    await answer(client, '撤回已发送')
    await expect(client.getByRole('button', { name: '发送给客户' })).toBeVisible()
    // The bill is reached by going back, not by opening it anew, so an outdated copy of it would
    // show here.
    await page.locator('.key-back').click()
    await expect(client.locator('main')).toContainText('已取消')
  })
})
