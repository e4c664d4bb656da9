import { expect, test } from 'vitest'
import { newsBetween } from '.'

test('what has changed is named as the screen names it, also where a name comes twice', () => {
  const before: Parameters<typeof newsBetween>[0] = [
    ['数量', 292],
    ['客户', '绿城'],
    ['照片', '/a.png', '已更换照片'],
    ['床单', 10],
    ['床单', 20],
    ['枕套', 5],
  ]
  expect(newsBetween(before, [...before])).toEqual([])
  expect(
    newsBetween(before, [
      // Servers tell numbers as texts, too.
      ['数量', '292'],
      ['客户', null],
      ['照片', '/b.png', '已更换照片'],
      ['床单', 10],
      ['床单', 200],
    ]),
  ).toEqual(['客户：record.txtNone', '照片：已更换照片', '床单：10、200', '枕套：record.txtNone'])
})
