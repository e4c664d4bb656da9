/*
 * Feeds pieces of text to a fresh `CollectedTags` for each case and compares the codes it lists at
 * the end.
 */
import { expect, test } from 'vitest'
import { CollectedTags } from './collectedTags'

/**
 * Both have 24 characters, the length the collector expects of a code during a scan.
 */
const a = 'E28068940000000000000001'
const b = 'E28068940000000000000002'

test.each<[string, string[], string[]]>([
  ['a code a piece', [`>T${a}\r\n`, `>T${b}\r\n`, `>T${a}\r\n`], [a, b]],
  ['a code in two pieces', [`>T${a.slice(0, 9)}`, `${a.slice(9)}\r\n`], [a]],
  ['the end of a scan', [`>T${a},1:AB`, `CD\r\n`, '>A3\r\n'], [`${a},1:ABCD`]],
  ['a clear with its letters spaced', [`>T${a}\r\n`, '> f 1 3\r\n\0'], []],
])('%s', (_, pieces, codes) => {
  const tags = new CollectedTags()
  for (const piece of pieces) tags.take(piece)
  expect(tags.list).toEqual(codes)
})
