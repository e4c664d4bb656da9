/*
 * Pins down which addresses get the saved login token and what rows a table yields, the markup
 * being put into the live document because `readTable` asks for computed styles.
 */
import { expect, test } from 'vitest'
import { saveLoginInfo } from '#runtime'
import { withToken } from './files'
import { readTable } from './spreadsheet'

test('the login token travels to the own server only, and only once', () => {
  saveLoginInfo({ token: 'a&b' })
  const own = location.origin
  // Pairs of address and expected result. In the last one the own origin is only user information
  // before the @, so the host is example.com.
  const cases = [
    [`${own}/report/export`, `${own}/report/export?token=a%26b`],
    [`${own}/report/export?id=1`, `${own}/report/export?id=1&token=a%26b`],
    [`${own}/report/export?token=old`, `${own}/report/export?token=old`],
    [`${own}/report/export?mytoken=1`, `${own}/report/export?mytoken=1&token=a%26b`],
    ['https://example.com/file.pdf', 'https://example.com/file.pdf'],
    [`${own}@example.com/file.pdf`, `${own}@example.com/file.pdf`],
  ]
  for (const [address, expected] of cases) expect(withToken(address!)).toBe(expected)
})

test('a table becomes a sheet as it is shown, with numbers as numbers', () => {
  document.body.innerHTML = `<table>
    <tr><th rowspan="2">品类</th><th colspan="2">六月</th><th style="display:none">id</th></tr>
    <tr><th>数量</th><th>金额</th></tr>
    <tr><td>床单<br>加厚</td><td>1,234</td><td>-0.50</td><td style="display:none">7</td></tr>
    <tr><td>¥12.00</td><td>98.5%</td><td><input value="3"></td></tr>
    <tr hidden><td>x</td></tr>
    <tr><td>007</td><td>13800001001</td><td>E28068940001</td></tr>
  </table>`
  const { data } = readTable(document.querySelector('table')!)
  // Keeps value, format, column span and row span in that order, without the missing ones, so the
  // 2 of 品类 is a row span and that of 六月 a column span. A place that a merged cell covers is null
  // and becomes [].
  const plain = data.map((row) =>
    row.map((cell) => {
      const { value, format, columnSpan, rowSpan } = (cell ?? {}) as Record<string, unknown>
      return [value, format, columnSpan, rowSpan].filter((part) => part !== undefined)
    }),
  )
  // 007 stays text for its leading zero, 13800001001 because its 11 digits exceed the limit of 10.
  expect(plain).toEqual([
    [['品类', 2], ['六月', 2], []],
    [[], ['数量'], ['金额']],
    [['床单\n加厚'], [1234, '#,##0'], [-0.5, '0.00']],
    [
      [12, '"¥"0.00'],
      [0.985, '0.0%'],
      [3, '0'],
    ],
    [['007'], ['13800001001'], ['E28068940001']],
  ])
})
