/*
 * Checks how Params reads the fields of a request from its address, a form and a JSON body. The
 * requests are real Request objects, so the platform's own parsing of addresses and forms takes
 * part. The tests share nothing but an address, whose page=2 shows that its fields are read
 * whatever the body holds.
 */
import { expect, test } from 'vitest'
import { Params } from './params'

const address = 'http://sandbox/save?page=2'

test('reads fields in the address and in a form alike, each by its own name', async () => {
  // Has a repeated name with and without brackets, a gap between commas and spaces around a text.
  const form = new URLSearchParams([
    ['id[]', '7'],
    ['id[]', '8'],
    ['photo', 'a'],
    ['photo', 'b'],
    ['chipIds', 'A,,B'],
    ['note', ' 两件 '],
  ])
  // The same fields twice, once in the address and once as a form body; both must read alike.
  const requests = [
    new Request(`${address}&${form}`),
    new Request(address, { method: 'POST', body: form }),
  ]
  for (const request of requests) {
    const params = await Params.of(request)
    expect(params.number('page')).toBe(2)
    // "id" and "id[]" are different names, so text('id') finds nothing.
    expect([params.list('id'), params.text('id')]).toEqual([['7', '8'], ''])
    expect([params.repeated('photo'), params.list('photo')]).toEqual([['a', 'b'], []])
    expect(params.split('chipIds')).toEqual(['A', 'B'])
    expect(params.text('note')).toBe('两件')
    expect([params.text('absent'), params.number('absent'), params.list('absent')]).toEqual([
      '',
      0,
      [],
    ])
  }
})

test('keeps JSON apart', async () => {
  const body = JSON.stringify({ id: 7, days: [1, 2], lines: [{ qty: 3 }], cus: { id: null } })
  // Capitals and a charset, as the type must be recognised in spite of both.
  const headers = { 'content-type': 'Application/JSON; charset=utf-8' }
  const params = await Params.of(new Request(address, { method: 'POST', body, headers }))
  expect([params.number('page'), params.text('id')]).toEqual([2, ''])
  const { json } = params
  // page belongs to the address and is absent from the JSON side.
  expect([json.text('page'), json.number('id'), json.list('days')]).toEqual(['', 7, ['1', '2']])
  // A null leaves no field at all, and so reads as an empty text.
  expect([json.text('lines[0].qty'), json.text('cus.id')]).toEqual(['3', ''])
})

test('puts the columns of a table together again', async () => {
  // The blank getCount holds its place; were it dropped, the 7 would slip to product 0.
  const form = 'productId=1&getCount=5&productId=0&getCount=&productId=3&getCount=7'
  const params = await Params.of(new Request(`${address}&${form}`))
  expect(params.rows('productId', 'getCount')).toEqual([
    { productId: '1', getCount: '5' },
    { productId: '0', getCount: '' },
    { productId: '3', getCount: '7' },
  ])
})
