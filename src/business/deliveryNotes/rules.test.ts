/*
 * Runs the rules for delivery notes over a grid of made-up notes, and tries the reasons against
 * merging on pairs. Rules that ask who is logged in need `loginInfo` in the local storage first,
 * so those tests set it before they call a rule.
 */
import { expect, test } from 'vitest'
import type { ContractOrderInfo } from './note'
import {
  canBill,
  canBookIn,
  canClaim,
  canDelete,
  canDeleteUnsent,
  canHandBack,
  canMerge,
  canRevoke,
  isByHand,
  receiptOf,
  whyNotMerged,
} from './rules'

const staffId = 12

/**
 * 5 states, 4 types and 2 codes make 40 notes. One code sets several fields at once: with 0 a note
 * is by hand, has driver 12 and 10 pieces; with 1 it is merged, has no driver and 9 pieces.
 */
const notes = [0, 1, 2, 3, 4].flatMap((orderState) =>
  [0, 1, 2, 3].flatMap((orderType) =>
    [0, 1].map((code) => ({
      orderState,
      orderType,
      sourceType: code,
      feeFlag: code,
      mergeToOrderId: code,
      contractState: orderType,
      staffId: (1 - code) * staffId,
      cusComId: 7,
      cusDeptId: code,
      totalQty: 10 - code,
      receivedQty: 9,
    })),
  ),
) as ContractOrderInfo[]

/** As some servers answer: every number as its digits. */
const inDigits = (note: ContractOrderInfo) =>
  Object.fromEntries(Object.entries(note).map(([name, value]) => [name, String(value)])) as never

// For merging, each note is paired with a copy in department 0. Code 0 fails as written by hand,
// code 1 because 7/1 and 7/0 are different owners.
test.each<[string, (note: ContractOrderInfo) => unknown]>([
  ['written by hand', isByHand],
  ['deleted', canDelete],
  ['deleted while unsent', canDeleteUnsent],
  ['merged', canMerge],
  ['merged with another', (note) => whyNotMerged([note, { ...note, cusDeptId: 0 }])],
  ['claimed', canClaim],
  ['handed back', canHandBack],
  ['billed', canBill],
  ['revoked', (note) => canRevoke(note, note as never)],
  ['signed for', (note) => receiptOf(note, note)],
  ['booked in', canBookIn],
])('a note can be %s in the same states when these come as digits', (_, rule) => {
  localStorage.setItem('loginInfo', JSON.stringify({ comType: '01', staffId }))
  const answers = notes.map(rule)
  // A rule with the same answer for every note would pass the comparison below without showing
  // anything.
  expect(new Set(answers).size).toBeGreaterThan(1)
  expect(notes.map((note) => rule(inDigits(note)))).toEqual(answers)
})

test('a note that has become a part of another one is neither billed nor received by itself', () => {
  const parts = notes.filter(({ mergeToOrderId }) => mergeToOrderId)
  for (const rule of [canBill, canBookIn]) expect(parts.filter(rule), rule.name).toEqual([])
  expect(parts.filter((note) => receiptOf(note, note))).toEqual([])
})

// Without a third entry the expected reason is `undefined`: the two can be merged, even out of
// storages 81 and 82.
test.each<[string, Partial<ContractOrderInfo>, string?]>([
  ['alike', {}],
  ['of another customer', { cusComId: 8 }, 'listProductOutOrder.msgNotSameCus'],
  ['out of another storage, and billed already', { storageId: 82, feeFlag: 1 }],
  ['written by hand', { sourceType: 0 }, 'deliveryNotes.msgByHand'],
])('what keeps notes from becoming one: the other is %s', (_, other, reason) => {
  localStorage.setItem('loginInfo', JSON.stringify({ comType: '01', staffId }))
  const note = {
    id: 1,
    orderState: 0,
    orderType: 0,
    sourceType: 1,
    storageId: 81,
    feeFlag: 0,
    cusComId: 7,
  }
  expect(whyNotMerged([note, { ...note, id: 2, ...other }] as ContractOrderInfo[])).toBe(reason)
})
