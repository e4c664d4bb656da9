/*
 * Runs `save` from the tap to its last word, with a fake in place of XMLHttpRequest and real
 * dialogs in the document. A test first queues with `outcomes` what its requests will meet, then
 * starts the save, and answers the dialogs either by caption with `tap` or by their last button
 * with `readsOf`. What went out is then read from `sent`, which the tests share and which is
 * emptied before each. Two requests with the same `traceId` header are the same submission.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { FakeRequest } from './fakeRequest'
import { updateLoginInfo } from './loginInfo'
import { type SaveOptions, type Stores, save } from './save'
import { mayBeStored, submissionOf } from './submission'

const { sent } = FakeRequest

/** A state of the server, its words in a refusal, a failed request that refuses, or no answer. */
type Outcome = number | 'lost' | keyof typeof words | 'failed'

/**
 * Each text takes another path in `save`. `same` is a success even without an earlier try, `twice`
 * stays a refusal but adds that it may be stored, and `there` would pass for stored only while the
 * same submission is in doubt.
 */
const words = {
  same: '此次提交已经保存成功，请勿重复提交！',
  twice: '请勿重复提交！',
  there: '该名称已经保存，请换一个！',
}

/** What becomes of the next requests. */
function outcomes(...all: Outcome[]): void {
  class Request extends FakeRequest {
    override send = (body: unknown) => {
      this.body = body
      sent.push(this)
      // Requests take their outcomes in order, so a reply that sends the content again uses up the
      // second one.
      const outcome = all.shift()
      // The answer comes after `send` has returned, as a real one does.
      queueMicrotask(() => {
        if (outcome === 'lost') this.ontimeout()
        else if (outcome === 'failed') this.answer(500, { state: -1, message: 'answer -1' })
        else if (typeof outcome === 'string') {
          this.answer(200, { state: -1, message: words[outcome] })
        } else this.answer(200, { state: outcome, message: `answer ${outcome}` })
      })
    }
  }
  // A later call replaces the class together with its queue, so outcomes left over don't reach the
  // next save.
  vi.stubGlobal('XMLHttpRequest', Request)
}

const tap = (text: string) =>
  vi.waitFor(() => {
    const buttons = [...document.querySelectorAll<HTMLElement>('.weui-dialog button')]
    // While the button isn't there yet the `!` lets this throw, and `waitFor` tries again until
    // the dialog has opened.
    buttons.find((button) => button.textContent === text)!.click()
  })

/** Answers every dialog by its last button, and gives what was read there until the save has ended, and how it did. */
async function readsOf(saving: Promise<unknown>): Promise<string> {
  const read: string[] = []
  let isOver = false
  const ended = saving.then((answer) => {
    isOver = true
    return answer ? 'done' : 'not done'
  })
  while (!isOver) {
    // The mark keeps a dialog that stays in the document after its click from being read and
    // clicked twice.
    const dialog = document.querySelector('.weui-dialog:not([data-read])')
    if (dialog) {
      dialog.setAttribute('data-read', '')
      // Where no pattern fits, an empty string is noted, so that the dialog still counts: it gives
      // the leading comma in ", not done".
      read.push(
        /msg\w+|answer -?\d|此次提交|请勿重复|名称已经保存/.exec(dialog.textContent ?? '')?.[0] ??
          '',
      )
      // A refusal and this hint can share one dialog, and the pattern above finds only the first:
      // "answer -1" and the hint are noted as two reads.
      if (dialog.textContent?.includes('msgMayBeStored')) read.push('msgMayBeStored')
      ;[...dialog.querySelectorAll('button')].at(-1)!.click()
    }
    // A timer, not just a resolved promise, lets the save, its answer and the next dialog get
    // their turn.
    await new Promise((goOn) => setTimeout(goOn))
  }
  return [...read, await ended].join(', ')
}

beforeEach(() => {
  // Emptied in place, because the fake requests push to this very array.
  sent.length = 0
  document.body.innerHTML =
    '<button id="btnSave"></button><form><input name="rows[0].qty" value="2"></form>'
})

test('what the user replies to a question goes out with the same form, as a new submission', async () => {
  outcomes(-3, 0)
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
  expect(sent.map(({ body }) => decodeURIComponent(String(body)))).toEqual([
    'rows[0].qty=2',
    'rows[0].qty=2&outFlag=2',
  ])
  // The question ended the first submission, so the content with its reply gets an id of its own.
  expect(sent[1]!.headers.traceId).not.toBe(sent[0]!.headers.traceId)
})

test('beside JSON the reply stands in the address, and the next question can depend on it', async () => {
  outcomes(-2, -1)
  const saved = save({
    url: '/save?confirmFlag=0',
    contentType: 'application/json',
    button: 'btnSave',
    data: [{ qty: 2 }],
    // With nothing replied yet, -2 asks; once `confirmFlag` is 1 nothing does, so the -1 that
    // follows is told as a refusal.
    questions: ({ confirmFlag }) =>
      confirmFlag ? {} : { '-2': { confirmFlag: 1 }, '-1': { confirmFlag: 1 } },
  })
  await tap('确定')
  await vi.waitFor(() => expect(document.body.textContent).toContain('answer -1'))
  // This closes the alert of the refusal; the tap before it agreed to the question.
  await tap('确定')
  expect(await saved).toBeUndefined()
  expect(sent.map(({ url, body }) => [url.slice(url.indexOf('/save')), body])).toEqual([
    ['/save?confirmFlag=0', '[{"qty":2}]'],
    ['/save?confirmFlag=1', '[{"qty":2}]'],
  ])
})

test('a failed request refuses, also where an answer of its state asks something', async () => {
  outcomes('failed')
  const questions = { '-1': { confirmFlag: 1 } }
  const saved = save({ url: '/save', button: 'btnSave', data: { qty: 1 }, questions })
  expect(await readsOf(saved)).toBe('answer -1, not done')
  // Had the -1 been asked, the last button would have agreed and sent a second request.
  expect(sent).toHaveLength(1)
})

test('who gives up at a question sends nothing more, and the button is free again', async () => {
  outcomes(-2)
  const saved = save({ url: '/save', button: 'btnSave', data: { qty: 1 } })
  await tap('取消')
  expect(await saved).toBeUndefined()
  expect(sent).toHaveLength(1)
  expect(document.getElementById('btnSave')).toHaveProperty('disabled', false)
})

/** One tap after the other: how much is saved, what becomes of it, what the user reads. */
type Tap = [qty: number, outcome: Outcome, reads: string]

/** `ids` tells which of the requests are the same submission. */
test.each<[name: string, stores: Stores, taps: Tap[], ids: string]>([
  [
    'no answer, and the same again',
    'addition',
    [
      [1, 'lost', 'msgTryAgain, not done'],
      [1, 'same', '此次提交, done'],
      [1, 0, 'done'],
    ],
    'aab',
  ],
  [
    'a refusal says nothing of the try before it',
    'addition',
    [
      [1, 'lost', 'msgTryAgain, not done'],
      [1, -1, 'answer -1, msgMayBeStored, not done'],
      [1, 1, 'answer 1, msgMayBeStored, not done'],
      [1, 'same', '此次提交, done'],
    ],
    'aaaa',
  ],
  [
    'a refusal ends the id',
    'addition',
    [
      [1, -1, 'answer -1, not done'],
      [1, 0, 'done'],
    ],
    'ab',
  ],
  [
    'that something can’t be done twice doesn’t say that it was done',
    'addition',
    [
      [1, 'lost', 'msgTryAgain, not done'],
      [1, 'twice', '请勿重复, msgMayBeStored, not done'],
      [1, 'same', '此次提交, done'],
    ],
    'aaa',
  ],
  [
    'who has tried once, and whose browser has repeated it',
    'addition',
    [
      [1, 'same', '此次提交, done'],
      [1, 'twice', '请勿重复, msgMayBeStored, not done'],
      [1, 'there', '名称已经保存, not done'],
    ],
    'abc',
  ],
  [
    'other content would be added, which is asked first',
    'addition',
    [
      [1, 'lost', 'msgTryAgain, not done'],
      [2, -1, 'msgSaveAnother, answer -1, msgMayBeStored, not done'],
      [2, 0, 'msgSaveAnother, done'],
    ],
    'abc',
  ],
  [
    'of two changes the last one holds, and the first can be made anew',
    'change',
    [
      [1, 'lost', 'msgTryAgain, not done'],
      [2, 0, 'done'],
      [1, 0, 'done'],
    ],
    'abc',
  ],
  [
    'where only the answer is wanted, each try is a new request',
    'nothing',
    [
      [1, 'lost', ', not done'],
      [1, 'same', '此次提交, not done'],
      [1, 0, 'done'],
    ],
    'abc',
  ],
])('%s', async (name, stores, taps, ids) => {
  for (const [qty, outcome, reads] of taps) {
    outcomes(outcome)
    // The name in the address keeps the doubts of one row away from the others, while the taps
    // within a row build on each other.
    const saving = save({ url: `/${name}`, button: 'btnSave', data: { qty }, stores })
    expect(await readsOf(saving)).toBe(reads)
  }
  const all = sent.map(({ headers }) => headers.traceId)
  // Letters go by first appearance: ids x, x, y have the indexes 0, 0, 1 and give "aab".
  const marks = all.map((id) => 'abc'[[...new Set(all)].indexOf(id)])
  expect(marks.join('')).toBe(ids)
  // However a row ends, no doubt may be left that would make the next addition there ask first.
  expect(mayBeStored(`/${name}`)).toBe(false)
})

test('the same content is known by what is stored of it, not by its place and time', async () => {
  outcomes('lost')
  // `tm` and `sign` differ with each call, as `gps` does in the data, and must not make it other
  // content; a `qty` that is added must.
  const url = (tm: number) => `/signed?tm=${tm}&comId=1&sign=${tm}`
  const options: SaveOptions<unknown> = { url: url(1), button: 'btnSave', data: { gps: '1,2' } }
  await readsOf(save(options))
  expect(submissionOf(url(2), { gps: '3,4' })).toMatchObject({ isInDoubt: true })
  expect(submissionOf(url(2), { gps: '3,4', qty: 1 })).toMatchObject({ isInDoubt: false })
})

test('a page that is somebody else’s by now asks nothing in their name', async () => {
  updateLoginInfo({ staffId: 1 })
  // Written past `updateLoginInfo`, as another tab would do it, so the page still holds person 1
  // while the storage says 2.
  localStorage.setItem('loginInfo', JSON.stringify({ staffId: 2 }))
  const data = vi.fn()
  const saved = save({ url: '/save', button: 'btnSave', data })
  await tap('save.btnStay')
  expect(await saved).toBeUndefined()
  // The check comes before the content is put together, so not even `data` is asked.
  expect(data).not.toHaveBeenCalled()
  updateLoginInfo({ staffId: 2 })
})
