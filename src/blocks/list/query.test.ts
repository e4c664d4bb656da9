/*
 * Puts real field rows through the query functions and checks what sentOf gives the server against
 * what textsOf gives people. The rows are gathered once and shared by the whole table of cases,
 * which works because these functions return a query and leave the one they get as it was.
 */
import { expect, test } from 'vitest'
import { choiceRow, customerRow, dateRangeRow, textRow } from '#blocks/form'
import { html } from '#kit'
import { changed, firstQuery, named, type Query, rowsIn, sentOf, textsOf } from './query'

/**
 * The text row sits in an array inside a div, so rowsIn has to go down through nested values to
 * find it.
 */
const rows = rowsIn(html`${customerRow()}
  ${dateRangeRow()}
  ${choiceRow({
    name: 'orderType',
    label: 'Kind',
    all: 'All',
    choices: [
      { value: 0, text: 'Collected' },
      { value: 1, text: 'Delivered' },
    ],
  })}
  <div>${[textRow({ name: 'days', label: 'Days', value: '7' })]}</div>`)

/**
 * Numbers become strings. The 0 is kept, as only undefined, null and '' are dropped, and the
 * undefined endDate leaves the field's own '' standing.
 */
const address = { cusComId: 110, orderType: 0, pmId: '3', endDate: undefined }
const first = firstQuery(rows, address)
const record = { cusComId: 110, cusComName: 'Hotel A' }

const cases: [what: string, query: Query, sent: object, words: string[]][] = [
  [
    'nothing but what the fields begin with',
    firstQuery(rows),
    { cusComId: '', startDate: '', endDate: '', orderType: '', days: '7' },
    ['Days 7'],
  ],
  [
    'what the address says, also without a field',
    first,
    { cusComId: '110', startDate: '', endDate: '', orderType: '0', days: '7', pmId: '3' },
    ['list.given', 'Collected', 'Days 7'],
  ],
  [
    'a name that a record has told',
    named(rows, first, [{ cusComId: 111, cusComName: 'Hotel B' }, record]),
    { cusComId: '110', startDate: '', endDate: '', orderType: '0', days: '7', pmId: '3' },
    ['Hotel A', 'Collected', 'Days 7'],
  ],
  [
    'another customer, whom the name before doesn’t fit, and a period',
    changed(rows, named(rows, first, [record]), { cusComId: '111', endDate: '2024-05-31' }),
    { cusComId: '111', startDate: '', endDate: '2024-05-31', orderType: '0', days: '7', pmId: '3' },
    ['list.given', '– 2024-05-31', 'Collected', 'Days 7'],
  ],
  [
    'everything that has a field lifted',
    { ...first, cusComId: '', orderType: '', days: '' },
    { cusComId: '', startDate: '', endDate: '', orderType: '', days: '', pmId: '3' },
    [],
  ],
]
test.each(cases)('%s is sent and said', (_, query, values, texts) => {
  expect(sentOf(rows, query)).toEqual(values)
  expect(textsOf(rows, query)).toEqual(texts)
})

test('a period that calls take only as a whole isn’t sent, and says so, while one of its dates is missing', () => {
  const period = rowsIn(dateRangeRow({ isWhole: true }))
  const dates = { startDate: '2024-05-01', endDate: '2024-05-31' }
  expect(sentOf(period, dates)).toEqual(dates)
  for (const missing of [{ startDate: '' }, { endDate: '' }]) {
    // One blank date makes the row partial, and sentOf then drops both names, also the date that
    // is there.
    const half = { ...dates, ...missing }
    expect(sentOf(period, half)).toEqual({})
    expect(textsOf(period, half)).toEqual(['list.oneDate'])
  }
})

test('one day reads as one date', () => {
  const day = { startDate: '2024-05-01', endDate: '2024-05-01' }
  // Equal dates fold into one. \D* lets the label stand in front but can't run across another
  // date, so two dates would fail.
  expect(textsOf(rowsIn(dateRangeRow()), day)).toEqual([expect.stringMatching(/^\D*2024-05-01$/)])
})

test('filters that offer the same words name themselves', () => {
  const choices = ['Yes', 'No'].map((text, value) => ({ value, text }))
  const row = (name: string) => choiceRow({ name, label: `Is ${name}`, all: 'All', choices })
  const both = rowsIn(html`${row('paid')}${row('sent')}`)
  // The index is the value, so '0' reads Yes. Both rows offer that word, hence the label; the
  // blank one gives no text.
  expect(textsOf(both, { paid: '', sent: '0' })).toEqual(['Is sent Yes'])
})
