import { expect, test } from 'vitest'
import { typedCodes } from './linenCodes'

const [one, other] = ['E28068940000A00000000001', 'E28068940000A00000000002']

test.each<[string, string[], string?]>([
  [`${one},${other}`, [one, other]],
  [`1. ${one}\n2. ${other}\n3. ${one}\n`, [one, other]],
  [`布草（2 pcs）：${one}；${other}`, [one, other]],
  [`${one}, E28068940`, [one], 'reader.msgNoCode'],
  [one + other, [], 'reader.msgNoCode'],
  ['1.', [], 'common.msgNotTag'],
])('in "%s" only codes of linen count', (text, codes, fault) => {
  expect(typedCodes(text)).toEqual(fault ? { codes, fault } : { codes })
})
