import { expect, test } from 'vitest'
import { Params } from './params'

const address = 'http://sandbox/save?page=2'

test('reads fields alike, however a client sends them', async () => {
  const form = new URLSearchParams([
    ['id[]', '7'],
    ['id[]', '8'],
    ['chipIds', 'A,,B'],
    ['note', ' 两件 '],
  ])
  const json = JSON.stringify({ id: [7, 8], chipIds: 'A,,B', note: '两件', more: { deep: 1 } })
  const requests = [
    new Request(`${address}&${form}`),
    new Request(address, { method: 'POST', body: form }),
    new Request(address, {
      method: 'POST',
      body: json,
      headers: { 'content-type': 'Application/JSON; charset=utf-8' },
    }),
  ]
  for (const request of requests) {
    const params = await Params.of(request)
    expect(params.number('page')).toBe(2)
    expect(params.list('id')).toEqual(['7', '8'])
    expect(params.split('chipIds')).toEqual(['A', 'B'])
    expect(params.text('note')).toBe('两件')
    expect([params.text('absent'), params.number('absent'), params.list('absent')]).toEqual([
      '',
      0,
      [],
    ])
  }
})

test('puts the columns of a table together again', async () => {
  const form = 'productId=1&getCount=5&productId=0&getCount=&productId=3&getCount=7'
  const params = await Params.of(new Request(`${address}&${form}`))
  expect(params.rows('productId', 'getCount')).toEqual([
    { productId: '1', getCount: '5' },
    { productId: '0', getCount: '' },
    { productId: '3', getCount: '7' },
  ])
})
