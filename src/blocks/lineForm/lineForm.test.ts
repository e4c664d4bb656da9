/*
 * Drives a form of lines through its page as a user would: a helper mounts it with a count and a
 * price per line, and the tests add, type and read totals through the DOM. Readings go in directly
 * by `give`, and what the form holds is compared after each step. Each call of the helper replaces
 * the page, so a second form can take over the first one's draft as after a reload.
 */
import { expect, test, vi } from 'vitest'
import { render } from '#kit'
import { LineForm, numbered } from '.'

interface Line {
  id: number
  stock: number
  qty: string
  price: string
}

const line = (id: number, qty = '', price = '0.1') => ({ id, stock: 10, qty, price })

function openLines() {
  document.body.innerHTML = '<main></main>'
  const main = document.querySelector('main')!
  // The chooser returns this when the button is clicked, so `add` has to fill it first.
  let offered: Line[] = []
  const lines = new LineForm<Line>({
    title: ({ id }) => `${id}`,
    id: ({ id }) => id,
    facts: [{ title: '小计', kind: 'amount', sum: true, value: (one) => +one.qty * +one.price }],
    columns: [
      { name: 'qty', title: '数量', kind: 'count', limit: { of: ({ stock }) => stock, text: '!' } },
      { name: 'price', title: '单价', kind: 'amount' },
    ],
    adding: { text: '新增', choose: async () => offered },
    fields: (all) =>
      numbered(
        'list',
        all.map(({ id, qty }) => ({ id, qty })),
      ),
  })
  const draw = () => render(lines.view(), main)
  lines.begin(draw)
  draw()
  const add = async (...more: Line[]) => {
    offered = more
    main.querySelector<HTMLElement>('#btnAddLine')!.click()
    await vi.waitFor(() => expect(main.textContent).toContain(more[more.length - 1]!.id))
  }
  const type = (index: number, text: string) => {
    const field = main.querySelectorAll('li')[index]!.querySelector('input')!
    field.focus()
    field.value = text
    // Setting `value` from a script fires no events, so both are sent by hand.
    for (const kind of ['input', 'change']) field.dispatchEvent(new Event(kind))
    field.blur()
  }
  const total = () => main.querySelector('.entry-total b')!.textContent
  return { lines, add, type, total }
}

test('keys lead from number to number; what is chosen again is known anew, and keeps its count', async () => {
  const { lines, add, type } = openLines()
  await add(line(1), line(2))
  const fields = [...document.querySelectorAll<HTMLInputElement>('li input')]
  const press = (key: string) =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }))
  fields[0]!.focus()
  // Fields run count, price, count, price. Enter on the last row's count, 2, goes to the first
  // row's price, 1.
  for (const [key, next] of [
    ['Tab', 1],
    ['Tab', 2],
    ['Enter', 1],
  ] as const) {
    press(key)
    expect(fields.indexOf(document.activeElement as HTMLInputElement)).toBe(next)
  }
  type(0, '6')
  await add({ ...line(1, '', '0.3'), stock: 4 }, line(3))
  expect(lines.lines[0]).toMatchObject({ stock: 4, qty: '6', price: '0.3' })
})

test('subtotals and total follow every edit; what the storage does not hold is refused', async () => {
  const { lines, type, total } = openLines()
  lines.give([line(1, '1'), line(2, '2', '0.2')])
  // 1 × 0.1 + 2 × 0.2 = 0.50; with a count of 3 the total becomes 0.70.
  expect(total()).toBe('0.50')
  type(0, '3')
  expect(total()).toBe('0.70')
  // The limit itself, a stock of 10, is accepted; 11 empties the count.
  type(0, '10')
  expect(lines.lines[0]!.qty).toBe('10')
  type(0, '11')
  expect(lines.lines[0]!.qty).toBe('')
  await vi.waitFor(() => document.querySelector<HTMLElement>('[role=alertdialog] button')!.click())
})

test('what was typed and added outlasts a reading, and the page; a count, until another one is found', async () => {
  const { lines, add, type } = openLines()
  lines.give([line(1, '5'), line(2, '5')], 'first')
  expect(lines.draft).toBeUndefined()
  type(0, '4')
  lines.give([line(1, '5'), line(2, '5')], 'more')
  expect(lines.draft).toBeDefined()
  await add(line(2), line(3))
  type(2, '1')
  const later = openLines()
  const counts = () => later.lines.lines.map(({ id, qty }) => `${id}: ${qty}`)
  later.lines.restore(lines.draft!)
  expect(counts()).toEqual(['1: 4', '2: 5', '3: 1'])
  // Something among it couldn't be used, so all of it is read again, with a piece of what was added by hand.
  later.lines.give([], 'none')
  expect(counts()).toEqual(['3: 1'])
  later.lines.give([line(1, '5'), line(3, '2'), line(2, '6')], 'second')
  expect(counts()).toEqual(['1: 4', '3: 2', '2: 6'])
  later.lines.give([line(1, '8'), line(3, '2')], 'third')
  expect(counts()).toEqual(['1: 8', '3: 2'])

  later.type(0, '7')
  later.lines.give([], 'none')
  later.lines.forgetTyped()
  later.lines.give([line(1, '8')], 'third')
  expect(later.lines.fields).toEqual({
    'list[0].id': 1,
    'list[0].qty': '8',
    'list[1].id': 3,
    'list[1].qty': '',
  })
})
