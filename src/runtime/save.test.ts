import { beforeEach, expect, test, vi } from 'vitest'
import { ajax } from './ajax'
import { clearStorage } from './device'
import { updateLoginInfo } from './loginInfo'
import { type Repeats, type SaveOptions, save as saveWhatIsSeen } from './save'
import { enterAnew, mayBeStored, Submission, settle } from './submission'

vi.mock(import('./ajax'), async (original) => ({ ...(await original()), ajax: vi.fn() }))

/** Nothing of this is about what the user has seen. */
const save = (options: Omit<SaveOptions<unknown>, 'isAsSeen'>) =>
  saveWhatIsSeen({ isAsSeen: 'anyway', ...options })

const answers = (...states: number[]) => {
  for (const state of states) {
    vi.mocked(ajax).mockResolvedValueOnce({ state, data: undefined, message: `question ${state}` })
  }
}
const sent = () => vi.mocked(ajax).mock.calls.map(([{ url, data }]) => ({ url, data }))

const tap = (text: string) =>
  vi.waitFor(() => {
    const buttons = [...document.querySelectorAll<HTMLElement>('.weui-dialog button')]
    buttons.find((button) => button.textContent === text)!.click()
  })

beforeEach(() => {
  vi.mocked(ajax).mockReset()
  document.body.innerHTML =
    '<button id="btnSave"></button><form><input name="rows[0].qty" value="2"></form>'
})

test('what the user replies to a question goes out with the same form', async () => {
  answers(-3, 0)
  const saved = save({
    url: '/save',
    button: 'btnSave',
    form: 'form',
    questions: {
      '-3': [
        { text: 'allow', fields: { outFlag: 1 } },
        { text: 'leave them out', fields: { outFlag: 2 } },
        { text: 'cancel' },
      ],
    },
  })
  await tap('leave them out')
  expect(await saved).toMatchObject({ state: 0 })
  expect(sent().map(({ data }) => decodeURIComponent(String(data)))).toEqual([
    'rows[0].qty=2',
    'rows[0].qty=2&outFlag=2',
  ])
})

test('beside JSON the reply stands in the address, and the next question can depend on it', async () => {
  answers(-2, -1)
  const saved = save({
    url: '/save?confirmFlag=0',
    contentType: 'application/json',
    button: 'btnSave',
    data: [{ qty: 2 }],
    questions: ({ confirmFlag }) =>
      confirmFlag ? {} : { '-2': { confirmFlag: 1 }, '-1': { confirmFlag: 1 } },
  })
  await tap('确定')
  await vi.waitFor(() => expect(document.body.textContent).toContain('question -1'))
  await tap('确定')
  expect(await saved).toBeUndefined()
  const data = [{ qty: 2 }]
  expect(sent()).toEqual([
    { url: '/save?confirmFlag=0', data },
    { url: '/save?confirmFlag=1', data },
  ])
})

test('who gives up at a question sends nothing more, and the button is free again', async () => {
  answers(-2)
  const saved = save({ url: '/save', button: 'btnSave', data: { qty: 1 } })
  await tap('取消')
  expect(await saved).toBeUndefined()
  expect(sent()).toHaveLength(1)
  expect(document.getElementById('btnSave')).toHaveProperty('disabled', false)
})

/** The server means this very submission, or a thing that somebody else may have stored. */
const texts = {
  same: '此次提交已经保存成功，请勿重复提交！',
  repeat: '工单已经提交，请勿重复提交！',
}
const news = {
  ok: 'stored',
  no: 'refused',
  same: 'repeated',
  repeat: 'refused',
  lost: 'lost',
} as const

/** What becomes of the next tries, as the server or the network has it. Gives the ids of those that went out. */
function tries(...outcomes: (keyof typeof news)[]): number[] {
  const ids: number[] = []
  for (const outcome of outcomes) {
    vi.mocked(ajax).mockImplementationOnce(async ({ submission, tellFailure }) => {
      if (!(submission instanceof Submission)) return undefined
      submission.hear('sent')
      ids.push(submission.id)
      submission.hear(news[outcome])
      if (outcome === 'lost') tellFailure?.('no network')
      const message = { ...news, ...texts }[outcome]
      return outcome === 'lost'
        ? undefined
        : { state: outcome === 'ok' ? 0 : -1, data: undefined, message }
    })
  }
  return ids
}

/** What the user reads before the save goes on or ends; the answer to it gives up. */
async function readsAfter(saved: Promise<unknown>): Promise<string> {
  const message = vi.waitFor(() => {
    const dialog = document.querySelector('.weui-dialog')
    if (!dialog) throw new Error('nothing is said')
    return dialog
  })
  const first = await Promise.race([message, saved])
  if (!(first instanceof Element)) return first ? 'done' : 'nothing'
  const text = first.textContent ?? ''
  const buttons = [...first.querySelectorAll('button')]
  const stay = buttons.find((button) => button.textContent === 'save.btnStay') ?? buttons[0]!
  stay.click()
  await saved
  return /msgTryAgain|msgSaveAnother|btnLook/.exec(text)?.[0] ?? 'refused'
}

const found = async () => ({ state: 0, data: undefined })
const notFound = async () => undefined
const lookIn = '/list.html'
const [again, look, asked] = ['msgTryAgain', 'btnLook', 'msgSaveAnother']

test.each<[name: string, Repeats, lost: string, repeated: string, refused: string, other: string]>([
  ['harmless', 'harmless', again, 'done', 'refused', 'done'],
  ['counts', 'counts', again, 'done', 'refused', asked],
  ['find, found', { find: found }, again, 'done', 'done', 'done'],
  ['find, not found', { find: notFound }, again, 'refused', 'refused', 'done'],
  ['lookIn', { lookIn }, look, look, look, asked],
  ['both, found', { find: found, lookIn }, 'done', 'done', 'done', 'done'],
  ['both, not found', { find: notFound, lookIn }, look, look, look, asked],
])('what a repeated save does: %s', async (name, repeats, lost, repeated, refused, other) => {
  const saveTo = (url: string, qty = 1) =>
    readsAfter(save({ url: `/${name}/${url}`, button: 'btnSave', data: { qty }, repeats }))
  const ids = tries('lost', 'repeat')
  expect(await saveTo('a')).toBe(lost)
  if (lost !== 'done') {
    expect(await saveTo('a')).toBe(repeated)
    expect(ids[1]).toBe(ids[0])
  }
  vi.mocked(ajax).mockReset()
  tries('lost', 'no')
  await saveTo('b')
  if (lost !== 'done') expect(await saveTo('b')).toBe(refused)
  vi.mocked(ajax).mockReset()
  tries('lost', 'ok')
  await saveTo('c')
  expect(await saveTo('c', 2)).toBe(other)
  // Only after a lost answer it can be the user's own that is stored.
  vi.mocked(ajax).mockReset()
  tries('same', 'lost', 'same')
  expect(await saveTo('d')).toBe(refused)
  // What was stored can have come to nothing since, and only a search tells.
  const same = name === 'both, not found' ? look : 'done'
  if (lost !== 'done') await saveTo('e')
  expect(await saveTo('e')).toBe(same)
})

test.each([
  { reply: 'save.btnSameAgain', isNew: false },
  { reply: 'save.btnSaveAnother', isNew: true },
])(
  'the same entered anew over its own list asks which one it is: $reply',
  async ({ reply, isNew }) => {
    const ids = tries('lost', 'lost', 'lost', 'ok')
    const add = (qty = 7) =>
      save({
        url: `/over/${reply}`,
        button: 'btnSave',
        data: { qty },
        repeats: { lookIn: location.pathname },
      })
    expect(await readsAfter(add())).toBe(look)
    // Who stays in the form tries again, and isn't asked.
    expect(await readsAfter(add())).toBe(look)
    // Going on with other content says nothing of the same once more.
    const other = add(8)
    await tap('save.btnSaveAnother')
    await tap('save.btnStay')
    await other
    enterAnew()
    const saved = add()
    await tap(reply)
    expect(await saved).toMatchObject({ state: 0 })
    expect(ids[1]).toBe(ids[0])
    expect(ids[3] !== ids[1]).toBe(isNew)
  },
)

test('another page asks which one it is, also with photos taken anew and after another sign-in', async () => {
  const ids = tries('lost', 'lost', 'ok')
  const url = '/photographed'
  const add = (images: string) =>
    save({ url, button: 'btnSave', data: { qty: 7, images }, repeats: { lookIn } })
  expect(await readsAfter(add('first.png'))).toBe(look)
  const second = add('second.png')
  await tap('save.btnSaveAnother')
  await tap('save.btnStay')
  await second
  clearStorage()
  const kept = { ...localStorage }
  // This page is done with both; the next one finds what the device has kept.
  settle(url)
  Object.assign(localStorage, kept)
  const third = add('third.png')
  await tap('save.btnSaveAnother')
  expect(await third).toMatchObject({ state: 0 })
  expect(new Set(ids).size).toBe(3)
})

test('what is there for its answer is a new request each time, which no repeat passes for', async () => {
  const ids = tries('lost', 'same', 'ok')
  for (const text of ['refused', 'refused', 'done']) {
    const saved = save({ url: '/login', button: 'btnSave', data: {}, repeats: 'asks' })
    expect(await readsAfter(saved)).toBe(text)
  }
  expect(new Set(ids).size).toBe(3)
})

test('an answer that was asked for says nothing of what was sent before it and may be stored', async () => {
  tries('lost', 'ok')
  await readsAfter(save({ url: '/kept', button: 'btnSave', data: { qty: 8 } }))
  await save({ url: '/ask', button: 'btnSave', data: {}, repeats: 'asks' })
  expect(mayBeStored()).toBe(true)
})

test('what a search surely doesn’t find goes out as a new request', async () => {
  const repeats = { find: async () => false as const }
  const ids = tries('lost', 'repeat', 'ok')
  for (const text of [again, 'refused', 'done']) {
    const saved = save({ url: '/pack', button: 'btnSave', data: { qty: 6 }, repeats })
    expect(await readsAfter(saved)).toBe(text)
  }
  expect(ids[1]).toBe(ids[0])
  expect(ids[2]).not.toBe(ids[0])
})

test('a repeat of what was stored is none of the questions that refusals can be', async () => {
  tries('lost', 'same')
  const questions = { '-1': { confirmFlag: 1 } }
  const add = () => save({ url: '/save', button: 'btnSave', data: { qty: 4 }, questions })
  expect(await readsAfter(add())).toBe(again)
  expect(await add()).toMatchObject({ state: 0 })
  expect(sent()).toHaveLength(2)
})

test('a page that is somebody else’s by now asks nothing in their name', async () => {
  updateLoginInfo({ staffId: 1 })
  localStorage.setItem('loginInfo', JSON.stringify({ staffId: 2 }))
  const data = vi.fn()
  const saved = save({ url: '/save', button: 'btnSave', data })
  await tap('save.btnStay')
  expect(await saved).toBeUndefined()
  expect(data).not.toHaveBeenCalled()
  updateLoginInfo({ staffId: 2 })
})
