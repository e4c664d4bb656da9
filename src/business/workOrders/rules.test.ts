/*
 * Checks the rules on work orders: which lines and counts a reader gets, what workers earn, what
 * the log tells and which actions are offered. The cases build partial orders from the few fields
 * that a rule reads and compare the plain result. Codes are given now as numbers, now as text,
 * because the rules must take both. Column titles are compared by their text keys, which counts on
 * `t` handing the key back.
 */
import { describe, expect, test } from 'vitest'
import {
  arriveTime,
  orderActions,
  orderLines,
  type Reader,
  realQty,
  secondCount,
  shownLog,
  showsAmounts,
  workerIncome,
} from './rules'
import type { SubmitOrder, WorkOrderDetail, WorkOrderInfo } from './workOrder'

/** Codes also come as text. */
const order = (given: object) => given as Partial<WorkOrderInfo>
const lines = (...counts: [getCount: number, oweCount: number, realCount: number][]) =>
  counts.map(([getCount, oweCount, realCount]) => ({
    productName: '床单',
    getCount,
    oweCount,
    realCount,
  })) as WorkOrderDetail[]

describe('the lines of an order', () => {
  const read = order({ sourceType: '1', orderType: 0, totalQty: 10 })
  // The lines hold 6 + 3 = 9 of the 10 pieces, which leaves 1 that no line accounts for. It shows
  // up as the closing [1, ''] for chips and for the deliverer, while by hand the customer and the
  // staff get the lines alone.
  const workOrderDetailList = lines([6, 1, 5], [3, 2, 3])

  test.each([
    [
      'read by chips',
      { ...read, workOrderDetailList },
      'staff',
      [
        [6, 5],
        [3, 3],
        [1, ''],
      ],
    ],
    [
      'for the customer',
      { ...read, workOrderDetailList },
      'customer',
      [
        [6, ''],
        [3, ''],
        [1, ''],
      ],
    ],
    [
      'by hand',
      { ...read, sourceType: 0, workOrderDetailList },
      'customer',
      [
        [6, 1],
        [3, 2],
      ],
    ],
    [
      'delivered by hand',
      { ...read, sourceType: 0, orderType: 1, workOrderDetailList },
      'staff',
      [
        [6, 0],
        [3, 0],
      ],
    ],
    [
      'delivered by hand, and arrived',
      { ...read, sourceType: 0, orderType: 1, orderState: '1', workOrderDetailList },
      'staff',
      [
        [6, 5],
        [3, 3],
      ],
    ],
    [
      'at its delivery',
      { ...read, sourceType: 0, workOrderDetailList },
      'deliverer',
      [
        [6, 1],
        [3, 2],
        [1, ''],
      ],
    ],
    ['without any', { ...read, sourceType: 0 }, 'staff', [[10, '']]],
  ] as const)('%s', (_, given, reader, expected) => {
    const shown = orderLines(given as Partial<WorkOrderInfo>, reader)
    expect(shown.map(({ getCount, second }) => [getCount, second])).toEqual(expected)
  })

  test('tell how many pieces were counted', () => {
    // Lines outweigh the stored field: 5 + 3 = 8, not 2. The field counts only where there are no
    // lines.
    expect(realQty({ ...read, realQty: 2, workOrderDetailList })).toBe(8)
    expect(realQty({ ...read, realQty: 2 })).toBe(2)
  })
})

test('the second count is called after what it counts', () => {
  const second = (given: object, reader?: Reader) =>
    secondCount(order({ orderType: 0, ...given }), reader)?.title.replace('common.lbl', '')
  // Nothing has been counted in these orders, yet the default reader, staff, still gets a title.
  // Source 0 returns early with the back count; 1 and 3 share one name, and the others fall
  // through to RealQty.
  expect([0, 1, 2, 3, 4, 5].map((sourceType) => second({ sourceType }))).toEqual([
    'BackQty',
    'CheckQty',
    'RealQty',
    'CheckQty',
    'RealQty',
    'RealQty',
  ])
  const sent = { sourceType: 0, orderType: 1 }
  expect(second(sent)).toBe('ArriveQty')
  expect(second(sent, 'deliverer')).toBe('OweQty')
  expect(second({ ...sent, orderState: 1, realQty: 3 }, 'customer')).toBeUndefined()
})

test('workers share what an approved or open order earns', () => {
  const income = (checkState: unknown, workerCount = 3) =>
    workerIncome({}, { checkState, workAmount: 100, workerCount } as SubmitOrder)
  // 100 shared by 3 gives 33.33 for the check states 0 and 1, while state 2 earns nothing. Without
  // workers the result is 0.00 too, as the rule returns before it would divide by zero.
  expect([income(0), income('1'), income(2), income(1, 0)]).toEqual([
    '33.33',
    '33.33',
    '0.00',
    '0.00',
  ])
  expect(workerIncome(order({ amount: 5 }), undefined)).toBe('5.00')
})

test('amounts are for managers, and not of what is washed again', () => {
  expect(showsAmounts(order({ washingType: 0 }), 'ROLE_USER,ROLE_MANAGER')).toBe(true)
  expect(showsAmounts(order({ washingType: '1' }), 'ROLE_MANAGER')).toBe(false)
  expect(showsAmounts(order({}), 'ROLE_RECEIVING')).toBe(false)
})

test('the log hides from customers what is not marked for them', () => {
  const list = [{ showTel: 0 }, { showTel: '1' }, {}] as unknown as WorkOrderInfo['logList']
  // The entry without a mark is what parts the readers: staff lose just the explicit 0, while for
  // a customer a missing mark counts as 0.
  expect([shownLog(list).length, shownLog(list, 'customer').length]).toEqual([2, 1])
  const log = (note: string, createTime: string) => ({ note, createTime })
  const arrivals = [
    log('工单送达，共5件', '2024-05-31 09:50:00'),
    log('提交', '2024-06-01 08:00:00'),
  ] as WorkOrderInfo['logList']
  // The arrival is found by how its note begins, not by its place in the list; then everything but
  // the digits is dropped from its time.
  expect(arriveTime(arrivals)).toBe('20240531095000')
})

test.each([
  ['staff of an open order by hand', { sourceType: 0 }, 0, ['edit', 'cancel']],
  ['its creator', { sourceType: 0, assistList: [], createUser: '7' }, 0, ['edit']],
  ['somebody else', { sourceType: 0, assistList: [] }, 0, []],
  ['staff of a decided one', { sourceType: '0' }, 1, ['apply']],
  ['of one whose change is asked for', { sourceType: 1, applyState: 1 }, 1, ['decide']],
  ['of one whose change is agreed to', { sourceType: 0, applyState: '2' }, 1, ['edit']],
  ['of one read by chips', { sourceType: 1 }, 1, []],
  ['of linen that came back', { sourceType: 4, applyState: 1 }, 1, []],
  [
    'of a delivery that arrived in part',
    { sourceType: 2, orderType: 1, orderState: 1, totalQty: 5, realQty: 4 },
    1,
    ['confirmDelivery'],
  ],
  [
    'of one that arrived',
    { sourceType: 2, orderType: 1, orderState: 1, totalQty: 5, realQty: 5 },
    1,
    [],
  ],
])('what may be done by %s', (_, given, checkState, expected) => {
  const assistList = [{ staffId: 7, nickname: '', loginName: '' }]
  // The given fields come last so that a case can override the defaults, such as an empty
  // `assistList` that takes staff member 7 off the order.
  const full = order({ orderType: 0, state: 1, applyState: 0, assistList, ...given })
  const { actions } = orderActions(full, { checkState } as SubmitOrder, 7)
  expect([...actions]).toEqual(expected)
})
