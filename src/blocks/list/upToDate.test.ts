/*
 * Checks bringUpToDate against a pretended server: ajax answers with slices of orders, which each
 * test changes after openList has loaded the list from it. Ids fall from the top, so newcomers
 * counted down from 200 stand before the loaded rows and push them down.
 */
import { expect, test, vi } from 'vitest'
import { html } from '#kit'
import { PagedList } from '#runtime'
import { ajax } from '../../runtime/ajax'
import { bringUpToDate } from './upToDate'

vi.mock(import('../../runtime/ajax'), async (original) => ({
  ...(await original()),
  ajax: vi.fn(),
}))

interface Order {
  id: number
  qty?: number
}

/** What the server has, the newest first. */
let orders: Order[]
vi.mocked(ajax).mockImplementation(async ({ data }) => {
  const { page, pageSize } = data as { page: number; pageSize: number }
  // Copies, so that renewing a row of the list can't alter what the server has.
  const entities = orders.slice((page - 1) * pageSize, page * pageSize).map((one) => ({ ...one }))
  return { state: 0, data: { entities, entityCount: orders.length } }
})

const key = ({ id }: Order) => id
const numbered = (from: number, count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: from - index }))

async function openList() {
  orders = numbered(100, 40)
  const box = document.createElement('ul')
  const list = new PagedList<Order>({ url: '/list', box, row: () => html`<li></li>`, key })
  await list.restart()
  const look = (...records: Order[]) =>
    bringUpToDate(list, records, { url: '/list', key, onAnswer() {} })
  return { list, look }
}

test('a row is found however many have come before it since, also beside a further page, and again', async () => {
  const { list, look } = await openList()
  const row = list.rows[5]!
  orders = [...numbered(200, 30), ...orders]
  orders.find(({ id }) => id === row.id)!.qty = 7
  expect(await look(row)).toEqual([{ id: 95, qty: 7 }])
  expect(await look(row)).toEqual([row])
  await list.more()
  expect(await look(row)).toEqual([row])
  // toContain compares by identity: the list still holds the very object it had at first.
  expect(list.rows).toContain(row)
})

test.each([
  { place: 9, count: 25 },
  { place: 4, count: 35 },
])('row $place is found when $count have come and as many are gone', async ({ place, count }) => {
  // The total stays 40 and so tells of no newcomers. For place 9 the second request takes 9 + 1 +
  // 0 + 20 = 30 rows and ends at id 96, short of 91; only a third, for 40 + 20, gets there.
  const { list, look } = await openList()
  const row = list.rows[place]!
  orders = [...numbered(200, count), ...orders.slice(0, -count)]
  expect(await look(row)).toEqual([row])
  expect(list.rows).toContain(row)
})

test('a row that is gone leaves the list without a look at all there are, and those around it stay', async () => {
  const { list, look } = await openList()
  const [first, gone, next] = list.rows
  orders = [...numbered(200, 30), ...orders.filter(({ id }) => id !== gone!.id)]
  expect(await look(gone!, next!)).toEqual([undefined, next])
  expect(list.rows.slice(0, 2)).toEqual([first, next])
  // The answer to this last request goes on to rows from behind the missing one, which is proof
  // enough that it is gone.
  const { pageSize } = vi.mocked(ajax).mock.lastCall![0].data as { pageSize: number }
  expect(pageSize).toBeLessThan(orders.length)
})
