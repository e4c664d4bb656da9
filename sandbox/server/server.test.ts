// What a client relies on, whichever call it makes.
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import type { Chip } from '../world/linen'
import { cents } from '../world/money'
import { digest, samplePassword } from '../world/people'
import { middleware } from '.'
import { siteNamed } from './site'

/**
 * The middleware runs behind a real HTTP server, so the tests go through sockets and headers as a
 * client does. What it passes on is answered with 404.
 */
const http = createServer((request, response) =>
  middleware(request, response, () => response.writeHead(404).end()),
)
let origin = ''
beforeAll(async () => {
  // Port 0 lets the system pick a free one. It is known only once the server listens, so the
  // origin is read after that.
  await new Promise<void>((resolve) => http.listen(0, resolve))
  origin = `http://localhost:${(http.address() as AddressInfo).port}`
})
afterAll(() => {
  // fetch keeps connections open for reuse, and close alone would wait for them.
  http.closeAllConnections()
  http.close()
})
// Each test starts from a fresh world, so tests may change data without putting it back and do not
// depend on their order.
beforeEach(() => post('/sandbox/reset', {}))

const post = (path: string, body: unknown) =>
  fetch(origin + path, { method: 'POST', body: JSON.stringify(body) })

/**
 * Sends a form and returns the status and headers together with the fields of the JSON answer. A
 * broken connection rejects, which the tests of faults rely on. Headers given by a test come last
 * and can replace the standard ones.
 */
async function call(path: string, fields: Record<string, string> = {}, headers = {}) {
  const response = await fetch(origin + path, {
    method: 'POST',
    body: new URLSearchParams(fields),
    // A fault breaks new connections only: browsers send a request again when one breaks that had served before.
    headers: { connection: 'close', 'sandbox-plain': '1', ...headers },
  })
  return { status: response.status, headers: response.headers, ...(await response.json()) }
}

/**
 * A refused login has no token in its answer, so this gives undefined and does not throw.
 */
const signIn = async (loginName = '13800001001', pwd = digest(samplePassword)): Promise<string> =>
  (await call('/ajax/checkLogin', { loginName, pwd })).token

const self = '/company/staffInfo/ajax/loadSelfStaffInfo'
const newProduct = '/washing/companyProductInfo/ajax/saveProductInfo'
const allProducts = '/washing/companyProductInfo/ajax/loadAllNotAddProductInfoList'
const allCompanies = '/company/companyInfo/ajax/loadCompanyInfoList'

test('a login holds until it ends, also while its token changes', async () => {
  expect((await call(self)).status).toBe(401)
  expect(await signIn('13800001001', digest('wrong'))).toBeUndefined()

  const first = await signIn()
  let token = first
  let changes = 0
  // Fifty uses give the token time to change more than once. When it changes is left to the
  // server, so the loop only follows the header.
  for (let use = 0; use < 50; use++) {
    const before = token
    const { status, headers } = await call(self, {}, { token })
    expect(status).toBe(200)
    token = headers.get('token') ?? token
    if (token === before) continue
    changes++
    // The token just replaced must still work, as other requests may be on their way with it.
    expect((await call(self, {}, { token: before })).status).toBe(200)
  }
  // Needed for the next line: after a single change the first token would be the one just
  // replaced, which still holds. After two it has to be refused.
  expect(changes).toBeGreaterThan(1)
  expect((await call(self, {}, { token: first })).status).toBe(401)

  await call('/ajax/logout', {}, { token })
  expect((await call(self, {}, { token })).status).toBe(401)
})

test('a request is stored once, whatever became of its answer', async () => {
  const token = await signIn()
  // The traceId tells the server which request this is. The repeats below send the same one, as a
  // client does when it got no answer.
  const add = (traceId: string) =>
    call(newProduct, { productName: '浴帘', workType: '1' }, { token, traceId })
  const stored = async (): Promise<number> => {
    const { data } = await call(allProducts, {}, { token })
    return data.filter((row: { productName: string }) => row.productName === '浴帘').length
  }

  // This fault strikes before anything is stored, the next one after. The client sees the same
  // failure both times, and only the count of rows tells them apart.
  await post('/sandbox/faults', { path: newProduct, kind: 'offline' })
  await expect(add('1')).rejects.toThrow()
  expect(await stored()).toBe(0)

  await post('/sandbox/faults', { path: newProduct, kind: 'lost' })
  await expect(add('1')).rejects.toThrow()
  expect(await stored()).toBe(1)

  // So does the repeat that a browser sends on its own.
  await expect(add('1')).rejects.toThrow()
  // Once the connection holds again, the repeat learns that its request was already saved, and no
  // second row appears.
  expect(await add('1')).toMatchObject({ state: -1, message: expect.stringContaining('已经保存') })
  expect(await stored()).toBe(1)
  // The same fields under a new traceId make a second row: requests are told apart by their id and
  // not by their content.
  expect(await add('2')).toMatchObject({ state: 0 })
  expect(await stored()).toBe(2)
})

test('a long list comes page by page', async () => {
  await post('/sandbox/reset', { manyCustomers: 45 })
  const token = await signIn()
  const load = async (page: string, pageSize: string) => {
    const { data } = await call(allCompanies, { page, pageSize, comNameLike: '店' }, { token })
    return [data.entities.length, data.entityCount, data.pageCount]
  }
  // A page size of -1 gives the whole list, whose length is the measure for the pages after it.
  const [all, count] = await load('1', '-1')
  expect(all).toBe(count)
  expect(all).toBeGreaterThan(45)
  expect(await load('1', '20')).toEqual([20, count, 3])
  // The last page holds the rest: with 48 companies the pages have 20, 20 and 8. Three pages fit
  // as long as the count is from 41 to 60.
  expect(await load('3', '20')).toEqual([count - 40, count, 3])
  // A page past the end is empty, yet it still tells the full count.
  expect(await load('4', '20')).toEqual([0, count, 3])
})

test('each named world is a world of its own', async () => {
  const token = await signIn()
  const elsewhere = { token, 'sandbox-world': 'elsewhere' }
  // The token is good in the world that issued it, and another world does not know it.
  expect((await call(self, {}, elsewhere)).status).toBe(401)
})

test('linen is collected for its own department, new pieces for the chosen one, and counted when it is washed', async () => {
  const token = await signIn()
  const ask = async (path: string, fields = {}) => (await call(path, fields, { token })).data
  const orders = '/washing/workOrderInfo/ajax/'
  const found = await ask(`${orders}loadWorkOrderInfoList`, { sourceType: '1', pageSize: '-1' })
  // An order with a department leads to a customer that has departments, which this test needs.
  const { cusComId } = found.entities.find((order: { cusDeptId: number }) => order.cusDeptId)
  // The test runs in the same process as the server, so it can read the server's world directly to
  // choose its data.
  const { depts, chips } = siteNamed('').world
  const [rooms, restaurant] = depts.where(({ comId }) => comId === cusComId)
  const isInUse = (chip: Chip) => chip.cusDeptId === rooms!.deptId && chip.place === 'customer'
  const codes = chips.where(isInUse).map(({ chipCode }) => chipCode)
  const known = codes.slice(0, 3)
  const chosen = { cusComIds: cusComId, newChipCusComId: cusComId, cusDeptId: restaurant!.deptId }
  // Three known pieces of the first department and one code that is new. The chosen department is
  // the second, so the result shows which of them the choice applies to.
  const tagList = [...known, 'E28068940000000000000001'].join()
  await ask(`${orders}saveChipWorkOrderInfo`, { ...chosen, tagList, confirmFlag: '1' })
  // Only two of the three known pieces are washed, so that order must come to totalQty 3 and
  // realQty 2, while the order for the new piece has 1 and 0.
  await ask('/washing/workCheckOrder/ajax/saveWorkCheckOrderNew', {
    chipIds: known.slice(1).join(),
  })
  const { entities } = await ask(`${orders}loadWorkOrderInfoList`, { cusComId, pageSize: '2' })
  expect(entities).toMatchObject([
    { cusDeptId: restaurant!.deptId, totalQty: 1, realQty: 0 },
    { cusDeptId: rooms!.deptId, totalQty: 3, realQty: 2 },
  ])
})

test('what is told of the same orders comes to the same everywhere, also once one is cancelled', async () => {
  const tokens = await Promise.all(['13800001001', '13800009001'].map((name) => signIn(name)))
  const [manager, platform] = tokens.map((token) => (path: string, fields = {}) => {
    return call(path, fields, { token })
  }) as [typeof call, typeof call]
  const { cast, calendar, balanceUses } = siteNamed('').world
  const [month, comName] = [calendar.month(1), cast.laundry.comName]
  // Reads the month's fees from three places: the sum of the days, the platform's report and the
  // income beside the payroll. For a month such as 2024-03 the platform's column is mon3, since
  // Number drops the leading zero.
  const fees = async () => {
    const days = await manager('/workOrderReport/countCompanyDayAmount', { month })
    const { data } = await platform('/sys/sysReport/queryMonthCompanyOrderAmount', { comName })
    const payroll = await manager('/report/ajax/loadStaffSalaryForCompany', { month })
    const amounts = days.data.map(({ amt }: { amt: number }) => amt)
    return {
      fees: [
        amounts.reduce((sum: number, amount: number) => sum + amount, 0),
        data[0][`mon${Number(month.slice(5))}`],
        payroll.companyBenifit,
      ].map(cents),
      wages: payroll.totalSalary,
    }
  }
  const balance = async (comId: number) =>
    (await manager('/company/companyInfo/ajax/loadCompanyInfo', { comId: String(comId) })).data
      .cusRef.balanceAmount

  const before = await fees()
  // An order that was paid from the balance, so cancelling it has to show both in the reports and
  // in what the customer has left.
  const { workOrderId, useAmount, cusComId } = balanceUses.rows.at(-1)!
  const paid = await balance(cusComId)
  const orderId = String(workOrderId)
  await platform('/washing/workOrderInfo/ajax/updateState', { orderId, sys: '1', state: '3' })
  const after = await fees()
  // A set of one value means that the three sources agree. After the cancelling each must have
  // dropped by exactly the amount used.
  expect(new Set(before.fees).size).toBe(1)
  expect(after.fees).toEqual(before.fees.map((sum) => cents(sum - useAmount)))
  expect(after.wages).toBeLessThan(before.wages)
  // The amount goes back to the customer: a balance of 500 with 80 used for this order must become
  // 580.
  expect(await balance(cusComId)).toBe(cents(paid + useAmount))
})

test('the office approves work orders, the accountant changes the bank account, and a driver does neither', async () => {
  const [office, accountant, driver] = await Promise.all(
    ['13800001003', '13800001004', '13800001008'].map((name) => signIn(name)),
  )
  const { submits } = siteNamed('').world
  const { submitId } = submits.find(({ checkState }) => checkState === 0)!
  const approval = { submitId: String(submitId), checkState: '1', confirmFlag: '1' }
  const approve = '/washing/workOrderInfo/ajax/saveCheckWorkResult'
  const change = '/company/companyInfo/ajax/updateBankInfo'
  // The driver tries first, while the submission is still open. The office then succeeds with the
  // very same one, which shows that the refusal was about the person and not the request.
  expect(await call(approve, approval, { token: driver })).toMatchObject({ state: -1 })
  expect(await call(approve, approval, { token: office })).toMatchObject({ state: 0 })
  expect(await call(change, { bankAccountNo: '1' }, { token: driver })).toMatchObject({ state: -1 })
  expect(await call(change, { bankAccountNo: '1' }, { token: accountant })).toMatchObject({
    state: 0,
  })
})

test('nobody cancels a work order that its hotel has paid', async () => {
  const { submits, workOrders } = siteNamed('').world
  // Looks for an order that is still waiting for approval and has to be paid but is not, so that
  // only the payment set below stands in the way of cancelling.
  const { orderId, submitId } = submits.find((submit) => {
    const order = workOrders.get(submit.orderId)!
    return submit.checkState === 0 && order.needPay === 1 && order.payState === 0
  })!
  const order = workOrders.get(orderId)!
  // Set directly in the server's world, without going through a payment.
  order.payState = 1
  const fields = { orderId: String(orderId), submitId: String(submitId), state: '3', sys: '1' }
  // A driver, a manager and the platform each try both ways, six attempts in all. Their answers
  // are not looked at: what counts is the order's state at the end.
  for (const name of ['13800001008', '13800001001', '13800009001']) {
    const token = await signIn(name)
    for (const action of ['updateState', 'updateSubmitState']) {
      await call(`/washing/workOrderInfo/ajax/${action}`, fields, { token })
    }
  }
  expect(order.state).toBe(1)
})
