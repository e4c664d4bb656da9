/*
 * Pins down how records are written as the text of a request, and that a value without a text of
 * its own throws.
 */
import { expect, test } from 'vitest'
import { formText, json2parameter, replaceFields } from './encoding'

test('a record becomes the fields of a form: lists, records within, and rows', () => {
  const record = {
    id: [1, 2],
    'staffId[]': ['a'],
    cus: { id: null },
    detailList: [{ qty: 1 }, { qty: 2, note: 'a&b' }],
    none: undefined,
  }
  // Decoded only for reading: in the text itself the `&` of `a&b` is escaped and separates
  // nothing. `null` gives an empty field, `undefined` none.
  expect(decodeURIComponent(formText(record))).toBe(
    'id[]=1&id[]=2&staffId[]=a&cus.id=&detailList[0].qty=1&detailList[1].qty=2&detailList[1].note=a&b',
  )
})

test.each([
  ['a date', () => formText({ day: new Date() })],
  ['a list of lists', () => formText({ codes: [['a']] })],
  ['a record in an address', () => json2parameter({ cus: { id: 1 } })],
])('%s is an error, and no “[object Object]”', (_, encode) => {
  expect(encode).toThrow(/can't be sent/)
})

test('fields are replaced by name, and follow the others', () => {
  const text = 'detailList%5B0%5D.qty=1&confirmFlag=0&note='
  // `note` goes although its new value is `undefined`: being named is enough.
  expect(replaceFields(text, { confirmFlag: 1, note: undefined })).toBe(
    'detailList%5B0%5D.qty=1&confirmFlag=1',
  )
})
