/*
 * Runs the day columns through a rendered report table and compares the text of its cells, title
 * row and foot included.
 */
import { expect, test } from 'vitest'
import { reportTable } from '#blocks/report'
import { render } from '#kit'
import { byDay, dayColumns, withMark } from './dayGrid'

test('a day shows all that was counted on it, once; the foot adds up the rows', () => {
  const rows = [
    byDay([
      { date: '2024-05-06', counts: [10, 2] },
      { date: '2024-05-06 08:00:00', counts: [5, 0] },
      { date: '2024-05-07', counts: [0, 3] },
      { date: '2024-05-09', counts: [9, 9] },
    ]),
    byDay([{ date: '2024-05-06', counts: [1, 0] }]),
  ]
  // The 9th lies outside these days, so its counts must appear nowhere.
  const days = { first: 5, last: 7, rows, counts: (row: (typeof rows)[0]) => row }
  const columns = dayColumns({ ...days, cell: withMark('/'), sum: (both) => both.join('+') })
  const box = document.createElement('div')
  render(reportTable({ columns, bands: [{ rows }] }), box)
  const shown = [...box.querySelectorAll('tr')].map((row) =>
    [...row.cells].map((cell) => cell.textContent.trim()),
  )
  // On the 6th, 10 + 5 and 2 + 0 make "15/2"; the other row adds 1, hence "16+2" in the foot.
  expect(shown).toEqual([
    ['5', '6', '7'],
    ['', '15/2', '/3'],
    ['', '1', ''],
    ['0+0', '16+2', '0+3'],
  ])
})
