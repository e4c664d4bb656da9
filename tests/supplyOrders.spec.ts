// Supply orders: linen that a laundry buys of its maker, or rents to a hotel.
import type { Page, Route } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, ask, picker } from './steps'

/**
 * Turns ￥11.98 into 1198. Sums in whole cents can be compared exactly, which sums of decimals
 * can't.
 */
const cents = (text: string) => Math.round(Number(text.replace(/[^\d.]/g, '')) * 100)

test('a laundry buys linen by instalments; every amount adds up, and a lost answer makes no second order', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('owner')
  await open('fac/order/addOrderInfo')
  const save = page.getByRole('button', { name: '保存' })
  await save.click()
  await answer(page, '请添加品类')

  const sheet = page.getByRole('dialog', { name: '选择品类' })
  await page.getByRole('button', { name: '添加品类' }).click()
  await sheet.getByRole('checkbox').nth(0).check()
  await sheet.getByRole('checkbox').nth(1).check()
  await sheet.getByRole('button', { name: '确定' }).click()
  const lines = page.locator('.entry-lines li')
  await expect(lines).toHaveCount(2)
  // Also the mark by which the order is found again on the maker's side, so no other order there
  // may have 101 pieces in all.
  await lines.nth(0).getByLabel('数量').fill('101')
  await save.click()
  // The first line has its quantity now, so the message has to point to the second. A fraction
  // such as 1.5 is turned down there as well.
  await answer(page, /行号：2/)
  await lines.nth(1).getByLabel('数量').fill('1.5')
  await save.click()
  await answer(page, /数量/)
  // A line that was deleted is free to be chosen again, and doesn't come back by itself.
  await lines.nth(1).getByRole('button', { name: '删除' }).click()
  await answer(page)
  await page.getByRole('button', { name: '添加品类' }).click()
  // The first product is still on the order and can't be chosen twice. The second was deleted, so
  // it is free, but not ticked in advance.
  await expect(sheet.getByRole('checkbox').nth(0)).toBeDisabled()
  await expect(sheet.getByRole('checkbox').nth(1)).not.toBeChecked()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(lines).toHaveCount(1)

  await expect(page.getByRole('radio', { name: '36期' })).toHaveCount(0)
  await page.getByRole('radio', { name: '24期' }).check()
  const plan = page.locator('#payPlan')
  const amounts = await plan.locator('tbody td:last-child').allInnerTexts()
  const [first, credit] = await plan.locator('output').allInnerTexts()
  const total = cents(await page.locator('#totalAmount output').innerText())
  const monthly = amounts.slice(0, 24).reduce((sum, each) => sum + cents(each), 0)
  // Equal shares seldom fit: 100.00 over 24 months would be 4.17 each, which makes 100.08. The
  // instalments shown must nevertheless add up to the credit to the cent, and with the down
  // payment to the total.
  expect(monthly).toBe(cents(credit!))
  expect(cents(first!) + monthly).toBe(total)

  await sandbox.breakdown({ kind: 'lost', path: 'saveFacOrderInfo' })
  await save.click()
  await answer(page, '确定提交该订单吗')
  await answer(page, '请再试一次')
  await sandbox.mend()
  // Nothing on the form has changed, so this counts as the same submission. The server's reply
  // that it is saved already leads on as an ordinary success does.
  await save.click()
  await answer(page, '确定提交该订单吗')
  await answer(page, '此次提交已经保存成功')
  await answer(page, '订单提交成功')
  await expect(page).toHaveURL(/listOrderInfo/)
  await signInAs('makerOwner')
  await open('member/ucenter')
  const { data } = await ask(page, '/fac/facOrderInfo/loadFacOrderInfoListForOut')
  const [order, ...others] = data.entities.filter(
    ({ totalQty }: { totalQty: number }) => totalQty === 101,
  )
  // One match alone means that the lost answer and the second try have made a single order.
  expect(others).toEqual([])
  expect(order).toMatchObject({ monthCount: 24, useChip: 1 })
  expect(cents(String(order.totalAmount))).toBe(total)
  // The stored plan starts with the down payment and goes on with the 24 instalments. It must
  // match what the laundry saw before ordering, amount by amount and in the same order.
  const due = order.facOrderPayPlanList.map((each: { planAmount: number }) => each.planAmount)
  expect(due.map((each: number) => cents(String(each)))).toEqual([
    cents(first!),
    ...amounts.slice(0, 24).map(cents),
  ])
})

test('a laundry orders just what it sees, though its credit changed or is not known', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  const credit = 'loadNewestFacOrderInfoAndCredit'
  const save = page.getByRole('button', { name: '保存' })
  const plan = page.locator('#payPlan')
  // Starts a new order with 7 pieces of the first product. It leaves the number of instalments
  // alone, so a test that wants some has to choose them afterwards.
  const fill = async () => {
    await open('fac/order/addOrderInfo')
    await page.getByRole('button', { name: '添加品类' }).click()
    const sheet = page.getByRole('dialog', { name: '选择品类' })
    await sheet.getByRole('checkbox').first().check()
    await sheet.getByRole('button', { name: '确定' }).click()
    await page.locator('.entry-lines li').getByLabel('数量').fill('7')
  }
  await signInAs('owner')
  await fill()
  await save.click()
  await answer(page, '确定提交该订单吗')
  await answer(page, '订单提交成功')
  await expect(page).toHaveURL(/addElectContractInfo/)

  await fill()
  await page.getByRole('radio', { name: '24期' }).check()
  // Set up after the form has loaded, so the page still counts on the old credit. The real answer
  // is passed on with one value replaced, as if the credit had been used up meanwhile.
  await page.route(new RegExp(credit), async (route) => {
    const response = await route.fetch()
    const told = await response.json()
    told.extra.comInfo.creditBalance = 10
    await route.fulfill({ response, json: told })
  })
  await save.click()
  await answer(page, '确定提交该订单吗')
  // The user has agreed to other amounts than would now hold. So the order isn't sent; the page
  // tells of the change and shows the new plan, to be agreed to anew.
  await answer(page, /刚刚有变化.*首付金额/s)
  await expect(plan.locator('output').last()).toHaveText('￥11.98')
  // From here on the request goes to the sandbox again, which is to fail it next.
  await page.unroute(new RegExp(credit))

  await sandbox.breakdown({ kind: 'offline', path: credit })
  await page.reload()
  await expect(page.locator('.entry-lines li').getByLabel('数量')).toHaveValue('7')
  // The quantity outlives the reload, but without a known credit no plan may be offered. The
  // credit is shown as a dash, since 0 would be a statement that nobody has made.
  await expect(plan).toHaveCount(0)
  await expect(page.locator('main')).toContainText(/可用资金额度\s*–/)
  await sandbox.mend()
  // The two orders before needed no contact typed in. After the failed request it is entered by
  // hand.
  await page.getByLabel('联系人').fill('叶青')
  await page.getByLabel('联系电话').fill('13800002002')
  await page.getByLabel('地址').fill('杭州市2号')
  await sandbox.breakdown({ kind: 'offline', path: 'saveFacOrderInfo' })
  // Listens before the tap, as the request could be gone before a later listener is ready. It
  // fails offline, but what the page tried to send can still be read.
  const sent = page.waitForRequest(/saveFacOrderInfo/)
  await save.click()
  await answer(page, '确定提交该订单吗')
  // 24 had been chosen before the reload, but no plan is on the screen now, so the order must go
  // out without instalments. The expression is anchored at & so that a longer field name ending in
  // monthCount doesn't match.
  expect((await sent).postData()).toMatch(/(^|&)monthCount=0(&|$)/)
  await expect(page.getByRole('alertdialog')).toContainText('请再试一次')
})

/**
 * Handed over as parameters of the page, so the tests using it needn't pick a customer or type a
 * contact.
 */
const rental = {
  cusComId: 108,
  cusComName: '云舍',
  minWashingAmount: 0,
  linkName: '叶青',
  linkTel: '13800002002',
  linkAddress: '杭州市2号',
}

/** Adds a line to a rental and saves it; this is all that the server tells of it. */
async function saveRental(page: Page, told: object): Promise<void> {
  // The request is answered here and doesn't reach the server, so no rental is stored. What the
  // lists show afterwards was there before.
  await page.route('**/saveRentOrderInfo', (route) =>
    route.fulfill({ json: { state: 0, ...told } }),
  )
  await page.getByRole('button', { name: '添加品类' }).click()
  await page.getByRole('checkbox').first().check()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByLabel('数量').fill('1')
  await page.locator('.entry-lines').getByLabel('洗涤价').fill('1')
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '确定提交该订单吗')
}

test('a rental whose number the server doesn’t tell is saved all the same', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  await open('fac/order/addRentOrderInfo', rental)
  // Without a number there is no order to write a contract for, so the page can't go on to signing
  // as usual and has to fall back on the list.
  await saveRental(page, {})
  await answer(page, '保存成功')
  // The way to its contract begins in the list.
  await expect(page).toHaveURL(/listRentOrderInfo/)
  const unsigned = page.locator('.swipe-row', { hasText: '云舍' }).first()
  await unsigned.getByRole('button', { name: '删除' }).dispatchEvent('click')
  // The question names customer and date, so that the user can tell which of several rentals is
  // meant. Cancelling keeps it.
  await answer(page, /确定删除该订单吗.*云舍.*\d{4}-\d\d-\d\d/s, '取消')
})

test('a rental is signed electronically unless the server says that it is on paper', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  await open('fac/order/addRentOrderInfo', rental)
  // Here the number is told but nothing about the kind of contract. The missing statement must
  // lead to electronic signing, not to paper.
  await saveRental(page, { data: { id: 2903 }, extra: {} })
  await answer(page, '订单提交成功')
  await expect(page).toHaveURL(/addRentElecContractInfo1/)

  const withoutType = async (route: Route) => {
    const json = await (await route.fetch()).json()
    // The same gap for a rental that is stored already: the server's real answer, less that one
    // field. The replacement is used for one request, and later ones go through unchanged.
    delete json.extra.cusRef.contractType
    await route.fulfill({ json })
  }
  await page.route('**/loadFacOrderInfo*', withoutType, { times: 1 })
  await open('fac/order/showRentOrderInfo', { id: 2903 })
  await page.getByRole('button', { name: '签署合同' }).click()
  await expect(page).toHaveURL(/addRentElecContractInfo1/)
})

test('a laundry rents linen to a hotel, some of it under a name of its own', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  await open('fac/order/addRentOrderInfo')
  await page.getByLabel('客户名称').click()
  await picker(page).getByText('云舍').first().click()
  await page.getByRole('button', { name: '添加品类' }).click()
  await page.getByRole('checkbox').first().check()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '添加品类' }).click()
  await page.getByRole('button', { name: '添加新品类' }).click()
  const own = page.getByRole('dialog', { name: '新增品类' })
  // A blank is no name, though the field isn't empty. The price is valid, so the refusal can come
  // from the name alone.
  await own.getByLabel('品类名称').fill(' ')
  await own.getByLabel('单价').fill('12.35')
  await own.getByRole('button', { name: '确定' }).click()
  await answer(page, '品类名称')
  await own.getByLabel('品类名称').fill('婚礼桌布')
  // The second tap isn't one on the button that saves, which lies beneath.
  await own.getByRole('button', { name: '确定' }).dblclick()
  // Neither a dialog nor a message is open, so the second tap hit nothing that reacts. With
  // several lines incomplete, a tap on the save button would have brought up a message.
  await expect(page.getByRole('dialog').or(page.getByRole('alertdialog'))).toHaveCount(0)

  const lines = page.locator('.entry-lines li')
  await lines.nth(0).getByLabel('单价').fill('0.1')
  await lines.nth(0).getByLabel('数量').fill('3')
  await lines.nth(0).getByLabel('洗涤价').fill('0')
  await lines.nth(1).getByLabel('数量').fill('2')
  // 3 × 0.10 and 2 × 12.35 make 0.30 + 24.70 = 25.00. In plain decimals 3 * 0.1 is
  // 0.30000000000000004, so the page has to round.
  await expect(page.locator('#totalAmount output')).toHaveText('￥25.00')
  await page.getByLabel('预存洗涤费').fill('500')
  await page.getByLabel('保底洗涤费').fill('100')
  await page.getByLabel('联系人').fill('叶青')
  await page.getByLabel('联系电话').fill('13800002002')
  await page.getByLabel('地址').fill('杭州市云舍路2号')
  const save = page.getByRole('button', { name: '保存' })
  await save.click()
  // The first line has a washing price of 0, which is allowed; the second has none at all, which
  // isn't. The page must not treat an empty field as 0.
  await answer(page, '第2个品类洗涤价格不能小于0')
  await lines.nth(1).getByLabel('洗涤价').fill('2.5')
  await save.click()
  await answer(page, '确定提交该订单吗')
  // The platform signs for this laundry: its part is done.
  await answer(page, '请等待审核')

  await signInAs('hotelOwner')
  await open('member/ucenter')
  const { data } = await ask(page, '/company/contractInfo/ajax/loadCustomerContractInfoList')
  // Takes the first contract of the hotel's list to be the one just made, and checks its state and
  // source before opening it by its number.
  const [contract] = data.entities
  expect(contract).toMatchObject({ contractState: 1, sourceType: 7 })
  await open('company/contractInfo/addRentElecContractInfo2', { contractId: contract.id })
  // The laundry's side is done, so the other party must now be able to sign the same contract.
  await expect(page.getByRole('button', { name: '开始签署' })).toBeVisible()
})
