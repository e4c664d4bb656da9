// What a client relies on, whichever call it makes.
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { digest, samplePassword } from '../world/people'
import { middleware } from '.'

const http = createServer((request, response) =>
  middleware(request, response, () => response.writeHead(404).end()),
)
let origin = ''
beforeAll(async () => {
  await new Promise<void>((resolve) => http.listen(0, resolve))
  origin = `http://localhost:${(http.address() as AddressInfo).port}`
})
afterAll(() => {
  http.closeAllConnections()
  http.close()
})
beforeEach(() => post('/sandbox/reset', {}))

const post = (path: string, body: unknown) =>
  fetch(origin + path, { method: 'POST', body: JSON.stringify(body) })

async function call(path: string, fields: Record<string, string> = {}, headers = {}) {
  const response = await fetch(origin + path, {
    method: 'POST',
    body: new URLSearchParams(fields),
    // A fault breaks new connections only: browsers send a request again when one breaks that had served before.
    headers: { connection: 'close', ...headers },
  })
  return { status: response.status, headers: response.headers, ...(await response.json()) }
}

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
  for (let use = 0; use < 50; use++) {
    const before = token
    const { status, headers } = await call(self, {}, { token })
    expect(status).toBe(200)
    token = headers.get('token') ?? token
    if (token === before) continue
    changes++
    expect((await call(self, {}, { token: before })).status).toBe(200)
  }
  expect(changes).toBeGreaterThan(1)
  expect((await call(self, {}, { token: first })).status).toBe(401)

  await call('/ajax/logout', {}, { token })
  expect((await call(self, {}, { token })).status).toBe(401)
})

test('a request is stored once, whatever became of its answer', async () => {
  const token = await signIn()
  const add = (traceId: string) =>
    call(newProduct, { productName: '浴帘', workType: '1' }, { token, traceId })
  const stored = async (): Promise<number> => {
    const { data } = await call(allProducts, {}, { token })
    return data.filter((row: { productName: string }) => row.productName === '浴帘').length
  }

  await post('/sandbox/faults', { path: newProduct, kind: 'offline' })
  await expect(add('1')).rejects.toThrow()
  expect(await stored()).toBe(0)

  await post('/sandbox/faults', { path: newProduct, kind: 'lost' })
  await expect(add('1')).rejects.toThrow()
  expect(await stored()).toBe(1)

  expect(await add('1')).toMatchObject({ state: -1, message: expect.stringContaining('已经保存') })
  expect(await stored()).toBe(1)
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
  const [all, count] = await load('1', '-1')
  expect(all).toBe(count)
  expect(all).toBeGreaterThan(45)
  expect(await load('1', '20')).toEqual([20, count, 3])
  expect(await load('3', '20')).toEqual([count - 40, count, 3])
  expect(await load('4', '20')).toEqual([0, count, 3])
})

test('each named world is a world of its own', async () => {
  const token = await signIn()
  const elsewhere = { token, 'sandbox-world': 'elsewhere' }
  expect((await call(self, {}, elsewhere)).status).toBe(401)
})
