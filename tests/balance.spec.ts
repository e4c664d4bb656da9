// Money that customers pay in advance: what came in, what work has cost, and what is left.
import type { Page } from '@playwright/test'
import type { FinBalanceUseRecord, FinCustomerRechargeRecord } from '#business/payments'
import { expect, test } from './fixtures'
import { answer, approve, ask, workOrders } from './steps'

const hotel = 110
const rows = (page: Page) => page.locator('.list > li')
/**
 * `kind` fills both gaps of the path: BalanceUseRecord gives
 * /company/finBalanceUseRecord/ajax/loadFinBalanceUseRecordList. A pageSize of -1 asks for the
 * records without paging, which the sum at the end of the next test depends on. T is a promise of
 * the caller and isn't checked.
 */
const records = async <T>(page: Page, kind: string, query: object): Promise<T[]> =>
  (await ask(page, `/company/fin${kind}/ajax/loadFin${kind}List`, { pageSize: -1, ...query })).data
    .entities

test('a recharge without an answer isn’t booked twice, and what was typed since outlasts the page', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('manager')
  await open('company/finCustomerRechargeRecord/listFinCustomerRechargeRecord', { comId: hotel })
  const begin = page.getByRole('button', { name: '充值', exact: true })
  const amount = page.getByLabel('金额')
  const save = page.locator('#btnSaveRecharge')
  await begin.click()
  await amount.fill('300')
  await sandbox.breakdown({ kind: 'lost', path: 'saveFinCustomerRechargeRecord' })
  await save.click()
  await answer(page, '请再试一次')
  await sandbox.mend()
  // The form gets another sum and a note after the failed attempt. The reload then shows two
  // things: the first 300 was booked although its answer was lost, and the later words are still
  // in the form.
  await amount.fill('512.5')
  await page.getByLabel('备注').fill('定金')
  await page.reload()
  await expect(rows(page)).toHaveCount(2)
  await begin.click()
  await expect(amount).toHaveValue('512.5')
  await expect(page.getByLabel('备注')).toHaveValue('定金')

  // Sum and note are made equal to the lost attempt again. That lets it be recognised as the same
  // submission, so it ends well without a third row.
  await amount.fill('300')
  await page.getByLabel('备注').fill('')
  await save.click()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '保存成功！')
  await expect(rows(page)).toHaveCount(2)
})

test('recharges, the work charged and the balance agree for the laundry and its customer', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  test.setTimeout(60_000)
  await signInAs('manager')
  await open('company/companyInfo/showCustomer', { comId: hotel })
  const left = page.locator('.row', { hasText: '余额' }).locator('output')
  // The later sums are reckoned from this one, so the test doesn't depend on what the balance is
  // at the start.
  const before = Number(await left.innerText())
  await page.getByRole('button', { name: '手工充值' }).click()
  await expect(rows(page)).toHaveCount(1)

  const amount = page.getByLabel('金额')
  // The form has to open empty before anything is typed: a sum left over from the last recharge
  // would be booked again by mistake.
  const begin = async (value: string) => {
    await page.getByRole('button', { name: '充值', exact: true }).click()
    await expect(amount).toHaveValue('')
    await amount.fill(value)
  }
  const save = page.locator('#btnSaveRecharge')
  await begin('')
  await save.click()
  await answer(page, '请输入充值金额')
  await amount.fill('0')
  await save.click()
  await answer(page, '充值金额不正确')

  // A colleague may have booked the same transfer: the next tap says that it is another one, and isn't taken for that.
  expectError(/ERR_|502/)
  await ask(page, '/company/finCustomerRechargeRecord/ajax/saveFinCustomerRechargeRecord', {
    cusComId: hotel,
    rechargeAmount: 500.1,
  })
  await amount.fill('500.1')
  await save.click()
  // The first tap only tells of the colleague's booking and books nothing: there are two rows, the
  // one from the start and the colleague's. The `s` flag lets the pattern run across the line
  // breaks of the message.
  await answer(page, /刚刚有变化.*充值金额.*→ 500.10/s)
  await expect(rows(page)).toHaveCount(2)
  await sandbox.breakdown({ kind: 'status', path: 'saveFinCustomerRechargeRecord' })
  await save.click()
  await answer(page, '请再试一次')
  await sandbox.mend()
  await save.click()
  await answer(page, '保存成功！')
  await expect(rows(page)).toHaveCount(3)
  // The same once more is another one, however often it is tapped.
  await begin('500.1')
  await save.dblclick()
  await answer(page, '保存成功！')
  await expect(rows(page)).toHaveCount(4)
  // Three times 500.10 have come in since the start, one from the colleague and two from here,
  // which makes 1500.30. The failed attempt and the second tap of the double click have added
  // nothing.
  await expect(rows(page).first()).toContainText(`充值后余额 ${(before + 1500.3).toFixed(2)}`)

  await rows(page).nth(1).getByRole('button', { name: '删除' }).click()
  await answer(page, '只能从最新的记录开始删除！')
  await rows(page).first().getByRole('button', { name: '删除' }).click()
  await answer(page, '确定要删除这条入账记录吗？')
  await answer(page, '删除成功！')
  await expect(rows(page)).toHaveCount(3)

  const [order] = await workOrders(page, { cusComId: hotel, orderType: 1, checkState: 0 })
  await open('washing/workOrderInfo/checkWorkOrderInfo', { submitId: order!.submitId })
  await approve(page)
  // One of the three recharges was deleted, so 1000.20 remain, less the cost of the order that was
  // just approved.
  const now = (before + 1000.2 - order!.washingAmount).toFixed(2)
  await open('company/finBalanceUseRecord/listFinBalanceUseRecord', { comId: hotel })
  await expect(rows(page).first()).toContainText(`消费金额 ${order!.washingAmount.toFixed(2)}`)
  await expect(rows(page).first()).toContainText(`消费后余额 ${now}`)
  await rows(page).first().getByRole('button', { name: '工单' }).click()
  await page.waitForURL(new RegExp(`showWorkOrderInfo.*orderId=${order!.orderId}`))
  await open('company/companyInfo/showCustomer', { comId: hotel })
  await expect(left).toHaveText(now)

  await signInAs('prepaidHotelOwner')
  await open('member/ucenter_customer')
  const { data } = await ask(page, '/company/companyInfo/ajax/loadWashingCompanyInfo')
  expect(data[0].payBalanceAmount.toFixed(2)).toBe(now)
  const own = { comId: hotel }
  const paid = await records<FinCustomerRechargeRecord>(page, 'CustomerRechargeRecord', own)
  const used = await records<FinBalanceUseRecord>(page, 'BalanceUseRecord', own)
  const total = (amounts: number[]) => amounts.reduce((sum, each) => sum + each, 0)
  // The records come with the newest first, so the last one tells what was there before any of
  // them. From 1000, with recharges of 200 and 300 and one use of 50, the sum is 1450. Cents are
  // compared as text because adding decimals leaves tiny remainders.
  const sum =
    paid[paid.length - 1]!.beforeBalance +
    total(paid.map(({ rechargeAmount }) => rechargeAmount)) -
    total(used.map(({ useAmount }) => useAmount))
  expect(sum.toFixed(2)).toBe(now)
})

test('a balance that is used up reads 0, though the server leaves that out', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('prepaidHotelOwner')
  // The answer names the two companies and no balance. The page has to take that as 0 and not keep
  // an older amount.
  const terms = { comId: 101, cusComId: hotel }
  await page.route(/loadcomCustomerRef/, (route) =>
    route.fulfill({ json: { state: 0, data: terms } }),
  )
  // The list of washing companies still tells what was there before.
  await open('pay/cusBalance')
  await expect(page.locator('#balanceAmount')).toHaveText('0.00')
})
