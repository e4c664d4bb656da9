import { expect, test, vi } from 'vitest'
import { asSeen, type Basis, type Found, newsBetween } from '.'

test('what has changed is named as the screen names it, also where a name comes twice', () => {
  const before: Basis = [
    ['数量', 292],
    ['客户', '绿城'],
    ['照片', '/a.png?until=1', '已更换照片'],
    ['底单', 'https://files.example/7?sign=1,/8?sign=1'],
    ['床单', 10],
    ['床单', 20],
    ['枕套', 5],
  ]
  const same: Basis = [
    // Servers tell numbers as texts, too.
    ['数量', '292'],
    ['客户', '绿城'],
    ['照片', '/a.png?until=2', '已更换照片'],
    ['底单', 'https://files.example/7?sign=2,/8?sign=2'],
    ['枕套', 5],
    ['床单', 20],
    ['床单', 10],
  ]
  expect(newsBetween(before, same)).toEqual([])
  expect(
    newsBetween(before, [
      ['数量', 292],
      ['客户', null],
      ['照片', '/b.png', '已更换照片'],
      ['底单', 'https://files.example/7,/8'],
      ['床单', 200],
      ['床单', 10],
    ]),
  ).toEqual([
    '客户 绿城 → record.txtNone',
    '照片：已更换照片',
    '床单 10、20 → 10、200',
    '枕套 5 → record.txtNone',
  ])
})

interface Order {
  qty: number
  state: string
}
const order: Order = { qty: 292, state: 'open' }

test.each<[string, Found<Order>, isSeen: boolean, isSeenInDoubt: boolean]>([
  ['the same', { now: { ...order } }, true, true],
  ['corrected', { now: { ...order, qty: 999 } }, false, false],
  [
    'further on, perhaps by the try that got no answer',
    { now: { ...order, state: 'sent' } },
    false,
    true,
  ],
  ['gone, perhaps by it', { over: 'gone' }, false, true],
  [
    'further on by somebody else',
    { now: { ...order, state: 'refused' }, isOthers: true },
    false,
    false,
  ],
  ['gone by somebody else', { over: 'refused', isOthers: true }, false, false],
  ['refused, perhaps because of it', { over: 'gone', isRefused: true }, false, true],
])('what is sent after a look: %s', async (_, found, isSeen, isSeenInDoubt) => {
  const isAsSeen = asSeen(
    () => [order],
    ({ qty, state }) => ({ content: [['qty', qty]], progress: [['state', state]] }),
    async () => [found],
  )
  for (const [wasTried, expected] of [
    [false, isSeen],
    [true, isSeenInDoubt],
  ]) {
    const decided = isAsSeen(wasTried)
    if (!expected) {
      await vi.waitFor(() => document.querySelector<HTMLElement>('.weui-dialog button')!.click())
    }
    expect(await decided).toBe(expected)
  }
})
