/*
 * Renders one small report and compares the text of its cells row by row, once in the order of the
 * definitions and once as a phone shows it.
 */
import { expect, test } from 'vitest'
import { render } from '#kit'
import { type ReportColumn, reportTable } from './reportTable'

interface Row {
  name: string
  id: number
  due: number
  paid: number
}

const columns: ReportColumn<Row>[] = [
  { title: 'Name', spans: true, pinned: 100, value: ({ name }) => name },
  { title: 'Id', value: ({ id }) => id, open: ({ id }) => `/html/x.html?id=${id}` },
  { title: 'Paid', group: 'Money', kind: 'amount', sum: true, value: ({ paid }) => paid },
  {
    title: 'Due',
    group: 'Money',
    kind: 'amount',
    sum: true,
    matters: true,
    value: ({ due }) => due,
    look: ({ due }) => (due > 5 ? 'bad' : undefined),
  },
]
/**
 * The dues add up to 9.3, although 0.1 + 0.2 alone gives 0.30000000000000004 in floating point.
 */
const bands = [
  {
    rows: [
      { name: 'A', id: 1, due: 0.1, paid: 1 },
      { name: 'A', id: 2, due: 0.2, paid: 2 },
    ],
  },
  { title: 'Others', rows: [{ name: 'B', id: 3, due: 9, paid: 3 }] },
]

/**
 * A cell over several columns has their number behind its text: 'Owed' across all four reads
 * 'Owed4'. A `rowspan` adds nothing, but the next row has one cell less, as the second one of A
 * shows.
 */
function draw(isForPaper: boolean) {
  const box = document.createElement('div')
  render(reportTable({ title: 'Owed', columns, bands }, { isForPaper }), box)
  return [...box.querySelectorAll('tr')].map((row) =>
    [...row.cells].map((cell) => cell.textContent.trim() + (cell.colSpan > 1 ? cell.colSpan : '')),
  )
}

test('a report shares heads, joins what rows have in common, and adds up to the cent', () => {
  expect(draw(true)).toEqual([
    ['Owed4'],
    ['', '', 'Money2'],
    ['Name', 'Id', 'Paid', 'Due'],
    ['A', '1', '1.00', '0.10'],
    ['2', '2.00', '0.20'],
    ['Others4'],
    ['B', '3', '3.00', '9.00'],
    ['common.lblSum', '', '6.00', '9.30'],
  ])
})

// Name is pinned and Due matters, so they lead; Id and Paid rank equal and keep their order. Paid
// and Due are no longer neighbours, so 'Money' stands twice. The slice leaves out the title.
test('on an upright phone what matters comes first, below the head that belongs to it', () => {
  expect(draw(false).slice(1, 4)).toEqual([
    ['', 'Money', '', 'Money'],
    ['Name', 'Due', 'Id', 'Paid'],
    ['A', '0.10', '1', '1.00'],
  ])
})
