/*
 * Drives a form of stored lines through its real fields and buttons, then loads it again with what
 * others have changed meanwhile. The expected texts pin down who wins: typed values, deletions and
 * added lines stay, all else follows the server. Finally the draft is restored into a second form.
 */
import { expect, test, vi } from 'vitest'
import { render } from '#kit'
import { StoredLineForm } from '.'

interface Room {
  id: number | string
  name: string
  price: string
}

const room = (id: number, name: string, price: string): Room => ({ id, name, price })

function openRooms(stored: Room[]) {
  document.body.innerHTML = '<main></main>'
  const main = document.querySelector('main')!
  const rooms = new StoredLineForm<Room>({
    title: { name: 'name', label: () => '名称' },
    id: ({ id }) => id,
    columns: [{ name: 'price', title: '价格', kind: 'amount' }],
    adding: { text: '新增', choose: async () => [{ id: 'new', name: '', price: '' }] },
    deletesAll: true,
    askDelete: false,
    fields: () => ({}),
  })
  const load = (now: Room[]) => {
    rooms.load(now)
    rooms.take()
  }
  // Comes before `begin`, so this load draws nothing by itself and the first `draw` is called by
  // hand.
  load(stored)
  const draw = () => render(rooms.view(), main)
  rooms.begin(draw)
  draw()
  // `index` counts the lines in view, without deleted ones; the name's field comes before the
  // price's.
  const type = (index: number, ...texts: string[]) => {
    const fields = main.querySelectorAll('li')[index]!.querySelectorAll('input')
    for (const [at, text] of texts.entries()) {
      fields[at]!.value = text
      fields[at]!.dispatchEvent(new Event('input'))
    }
  }
  const add = () => main.querySelector<HTMLElement>('#btnAddLine')!.click()
  const remove = (index: number) =>
    main.querySelectorAll('li')[index]!.querySelector('button')!.click()
  const held = () =>
    rooms.all.map(({ line: { name, price }, state }) => [name, price, state].join(' '))
  return { rooms, load, type, add, remove, held }
}

test('loaded again, lines are as others have left them, but for what was done here', async () => {
  const before = [
    room(1, '单人房', '80'),
    room(2, '双人房', '90'),
    room(3, '三人房', '100'),
    room(4, '套房', '300'),
    room(5, '榻榻米房', '200'),
  ]
  const { rooms, load, type, add, remove, held } = openRooms(before)
  expect(rooms.draft).toBeUndefined()
  // The name is typed as it stood, so it is no edit: the reload still brings the new name beside
  // 88.
  type(0, '单人房', '88')
  type(4, '榻榻米房', '222')
  remove(2)
  add()
  // `choose` answers later. Five stored, less one deleted, plus one added.
  await vi.waitFor(() => expect(rooms.lines).toHaveLength(5))
  type(4, '家庭房', '400')
  const now = [
    room(1, '大单人房', '99'),
    room(2, '双人房', '95'),
    room(3, '三人房', '111'),
    room(6, '亲子房', '350'),
  ]
  const merged = [
    '大单人房 88 kept',
    '双人房 95 kept',
    '三人房 111 deleted',
    '亲子房 350 kept',
    // Somebody has deleted it, and something was typed here.
    '榻榻米房 222 added',
    '家庭房 400 added',
  ]
  load(now)
  expect(held()).toEqual(merged)
  // A line added again by the first load must neither vanish nor double with the second.
  load(now)
  expect(held()).toEqual(merged)

  // Room 1 is missing here, but its draft holds a typed 88, so it returns as added, behind the
  // lines found.
  const later = openRooms(now.slice(1))
  later.rooms.restore(structuredClone(rooms.draft!))
  expect(later.held()).toEqual([...merged.slice(1, 4), '大单人房 88 added', ...merged.slice(4)])
})
