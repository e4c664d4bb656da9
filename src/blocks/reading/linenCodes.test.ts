/*
 * Checks which codes `typedCodes` finds in pasted text, without duplicates and in order of
 * appearance, and which fault it gives for damaged or absent ones.
 */
import { expect, test } from 'vitest'
import { typedCodes } from './linenCodes'

/**
 * At 24 characters each, they are joined again when written in groups; run together they make 48,
 * over the limit of 36.
 */
const [one, other] = ['E28068940000A00000000001', 'E28068940000A00000000002']

test.each<[string, string[], string?]>([
  [`${one},${other}`, [one, other]],
  [`1. ${one}\n2. ${other}\n3. ${one}\n`, [one, other]],
  [`布草（2 pcs）：${one}；${other}`, [one, other]],
  [`${one}, E28068940`, [one], 'reader.msgNoCode'],
  [one + other, [], 'reader.msgNoCode'],
  [`${one.toLowerCase()} washedblankets\n2027-01-01 KD202701011234 ${other}`, [one, other]],
  ['1. E280 6894 0000 A000 0000 0001\nE2-80-68-94-00-00-A0-00-00-00-00-02', [one, other]],
  [`${one}\nE280 6894 0000 A000`, [one], 'reader.msgNoCode'],
  [`${one}\nE28O68940000A00000000002`, [one], 'reader.msgNoCode'],
  ['1. washedblankets', [], 'common.msgNotTag'],
])('in "%s" only codes of linen count', (text, codes, fault) => {
  expect(typedCodes(text)).toEqual(fault ? { codes, fault } : { codes })
})
