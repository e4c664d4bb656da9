/*
 * Checks where keys lead in a sheet of three rows and two columns, counted from zero, with
 * undefined where the focus stays.
 */
import { expect, test } from 'vitest'
import { nextField } from './steps'

const sheet = { rows: 3, columns: 2 }

// Enter in the last row, [2, 0], goes to the top of the next column, [0, 1].
test.each([
  ['Enter', [0, 0], [1, 0]],
  ['Enter', [2, 0], [0, 1]],
  ['Enter', [2, 1], undefined],
  ['Shift+Enter', [0, 1], [2, 0]],
  ['ArrowDown', [2, 0], undefined],
  ['ArrowUp', [1, 1], [0, 1]],
  ['Tab', [0, 1], [1, 0]],
  ['Tab', [2, 1], undefined],
  ['Shift+Tab', [1, 0], [0, 1]],
  ['5', [0, 0], undefined],
])('%s leads from %j to %j', (name, [row = 0, column = 0], expected) => {
  const shiftKey = name.startsWith('Shift')
  const press = { key: name.replace('Shift+', ''), shiftKey, isComposing: false }
  const next = nextField(press, { row, column, ...sheet })
  expect(next && [next.row, next.column]).toEqual(expected)
  // Any key leads nowhere while an input method composes.
  expect(nextField({ ...press, isComposing: true }, { row, column, ...sheet })).toBeUndefined()
})
