/*
 * Drives `RecordForm` through a real page and compares what its form would submit with what the
 * record held. `openForm` gives the page a fresh `main`, sets the mocked `loadRecord` answer and
 * waits until the form is drawn; the tests then click, dispatch events or call `set`, and read the
 * result through `sent`. The page and the mocked answer are shared by the tests, so a new answer
 * has to be in place before the form loads. Some checks measure widths and offsets, so they need
 * an environment that really lays out the page.
 */
import { expect, test, vi } from 'vitest'
import { isCode, loadRecord } from '#runtime'
import {
  amount,
  area,
  choice,
  count,
  date,
  type Field,
  lines,
  picked,
  pictures,
  RecordForm,
  radio,
  text,
  ticks,
  toggle,
  unseen,
} from '.'

// Only the loading is replaced; merging, validation and texts stay the real ones, so the tests
// cover them too.
vi.mock(import('#runtime'), async (original) => ({
  ...(await original()),
  loadRecord: vi.fn(),
}))

interface Hotel {
  id: number
  name: string
  note: string
  rooms: number
  terms: { price: number; payType: number }
  dayAmount: number
  level: string
  kind: number
  state: number
  services: string
  isOpen: 0 | 1
  since: string
  comId: number
  comName: string
  photos: string
  district: string
  region: string
}

const offered = [
  { value: 1, text: '一' },
  { value: 2, text: '二' },
]

/**
 * A function, since fields carry state: `pictures` keeps its button and its addresses in a
 * closure, which two forms mustn't share.
 */
const fields = (): Field<Hotel>[] => [
  unseen('id'),
  text('name', '名称', { required: true }),
  lines('note', '备注'),
  count('rooms', '房间数', { max: 500 }),
  amount('terms.price', '价格'),
  radio('terms.payType', '付款', offered, { preset: 1 }),
  amount('dayAmount', '每天', {
    required: true,
    // With the preset 1 this field starts hidden, and so it isn't required until 2 is chosen.
    when: (values) => isCode(values['terms.payType'], 2),
  }),
  choice('level', '等级', async () => offered),
  choice('kind', '种类', offered, { always: true }),
  radio(
    'state',
    '状态',
    [0, 1].map((value) => ({ value, text: `${value}` })),
  ),
  ticks('services', '服务', offered),
  toggle('isOpen', '营业'),
  date('since', '开业'),
  picked('comId', '公司', { from: 'company', shows: 'comName', required: true }),
  pictures('photos', '照片'),
]

/** What would be sent. */
const sent = () => Object.fromEntries(new FormData(document.querySelector('form')!))

/**
 * `state: 0` belongs to the answer around the record, not to the record's own field `state`.
 * Without a record the call resolves to undefined.
 */
const answerWith = (record?: object) =>
  vi.mocked(loadRecord).mockResolvedValue(record && { state: 0, data: record })

/**
 * Without a record there is no `load`, so the form adds one and presets apply. The constructor
 * doesn't wait for its own loading, hence the wait for the save button, which is drawn after the
 * fields.
 */
async function openForm(record?: object, table = fields()) {
  document.body.innerHTML = '<main></main>'
  answerWith(record)
  const form = new RecordForm({
    fields: table,
    load: record && '/load',
    save: '/save',
    list: '/list',
  })
  // The table of regions takes its time on a busy machine.
  await vi.waitFor(() => expect(document.querySelector('#btnSave')).not.toBeNull(), 10_000)
  return form
}

test('a record that is opened and not touched is sent as it was, codes that nobody offers included', async () => {
  await openForm({
    id: 7,
    name: '<b>云舍</b>',
    note: '一\r\n二',
    rooms: 20,
    terms: { price: 2.5, payType: 2 },
    dayAmount: null,
    level: '9',
    kind: 2,
    services: '2,8',
    isOpen: true,
    since: '2024-05-31',
    comId: 3,
    comName: '清波',
    photos: '/a.jpg,/b.jpg',
  })
  // Neither level 9 nor service 8 is among `offered`, yet both survive. `toEqual` also fails on
  // any extra name that is sent.
  expect(sent()).toEqual({
    id: '7',
    name: '<b>云舍</b>',
    note: '一\n二',
    rooms: '20',
    'terms.price': '2.5',
    'terms.payType': '2',
    // The server leaves out what is 0.
    dayAmount: '0',
    level: '9',
    kind: '2',
    state: '0',
    services: '2,8',
    isOpen: '1',
    since: '2024-05-31',
    comId: '3',
    comName: '清波',
    photos: '/a.jpg,/b.jpg',
  })
})

test('a new record begins with its presets; a field that depends on another comes and goes with it', async () => {
  const { values } = await openForm()
  const begun = { 'terms.payType': '1', isOpen: '0', level: '', kind: '1' }
  expect(sent()).toMatchObject(begun)
  expect(values).toMatchObject(begun)
  const day = document.querySelector<HTMLInputElement>('#dayAmount')!
  const look = () => [day.closest<HTMLElement>('.row')!.hidden, day.hasAttribute('require')]
  expect(look()).toEqual([true, false])
  // A click fires `change`, which enters the code and redraws at once, so nothing has to be
  // awaited.
  document.querySelector<HTMLInputElement>('[name="terms.payType"][value="2"]')!.click()
  expect(look()).toEqual([false, true])
})

test('a form says that it is loading until its choices are there', async () => {
  let offer = (_: typeof offered) => {}
  const choices = new Promise<typeof offered>((resolve) => {
    offer = resolve
  })
  // Not awaited yet: the save button can't appear before `offer` is called, so waiting here would
  // run into the timeout.
  const opened = openForm({ level: 1 }, [choice('level', '等级', () => choices)])
  const state = () => document.querySelector('main .state-box')
  await vi.waitFor(() => expect(state()).not.toBeNull())
  offer(offered)
  await opened
  expect(state()).toBeNull()
})

test('ticks and switches are told by their codes, and others by the form', async () => {
  const form = await openForm({ services: '8', isOpen: 0, level: 1 })
  // Service 8 has no box, so ticking 1 and 2 adds them behind it: `8,1,2`.
  for (const box of document.querySelectorAll<HTMLInputElement>('[type=checkbox]')) box.click()
  form.set({ level: '2' })
  expect(sent()).toMatchObject({ services: '8,1,2', isOpen: '1', level: '2' })
  expect(form.values).toMatchObject({ services: '8,1,2', isOpen: '1', level: '2' })
  // Nobody takes for chosen what isn't, not even where one always holds.
  form.set({ kind: '' })
  expect(sent()).toMatchObject({ kind: '' })
})

test('a value that would be cut off beside its label stands beneath it', async () => {
  const form = await openForm({ name: '杭州市西湖区云栖山居国际大酒店有限公司', comName: '清波' })
  const isBelow = (name: string) => {
    const field = document.querySelector<HTMLInputElement>(`#${name}`)!
    // Checked on every call, so wherever the field stands, its text must fit.
    expect(field.scrollWidth).toBeLessThanOrEqual(field.clientWidth)
    return (
      field.offsetTop > (field.closest('.row')!.firstElementChild as HTMLElement).offsetTop + 20
    )
  }
  expect([isBelow('name'), isBelow('comName')]).toEqual([true, false])
  form.set({ name: '云栖', comName: '杭州市西湖区清波国际大酒店有限公司' })
  expect([isBelow('name'), isBelow('comName')]).toEqual([false, true])
  // Too long for any phone: it is told whole.
  const long = '杭州市西湖区云栖山居国际大酒店有限公司'.repeat(3)
  form.set({ name: long })
  const row = document.querySelector('#name')!.closest('.row')!
  expect(getComputedStyle(row, '::after').content).toBe(`"${long}"`)
})

test('a record that is loaded again keeps what was entered, and nothing else of the old one', async () => {
  const old = { name: '云舍', rooms: 20, services: '1', comId: 3, comName: '清波', photos: '/1,/2' }
  await openForm(old)
  const enter = (name: string, value: string) => {
    const field = document.querySelector<HTMLInputElement>(`[name=${name}]`)!
    field.value = value
    // Setting `value` by script fires nothing; the form listens on its own element, so the event
    // has to bubble.
    field.dispatchEvent(new Event('change', { bubbles: true }))
  }
  enter('rooms', '21')
  enter('services', '2')
  // The first one was removed here, and another added there.
  enter('photos', '/2,/mine')
  answerWith({
    ...old,
    name: '云舍酒店',
    rooms: 30,
    comId: 4,
    comName: '钱江',
    photos: '/1,/2,/theirs',
  })
  window.dispatchEvent(new Event('reloadList'))
  await vi.waitFor(() => expect(sent().name).toBe('云舍酒店'))
  // Rooms were entered, so 21 wins over 30; the untouched company takes code and name together.
  // For photos the changes are replayed on the new list: `/1` goes, `/theirs` stays, `/mine` is
  // added.
  expect(sent()).toMatchObject({
    rooms: '21',
    services: '2',
    comId: '4',
    comName: '钱江',
    photos: '/2,/theirs,/mine',
  })
})

test.each([{ district: '330110' }, { region: '浙江省杭州市余杭区' }])(
  'a region of which only %o is stored is completed',
  async (record) => {
    // A table with this one field, so that the comparison covers just the code and the name it
    // shows.
    await openForm(record, [area('district', '地区', { shows: 'region' })])
    expect(sent()).toEqual({ district: '330110', region: '浙江省杭州市余杭区' })
  },
)
