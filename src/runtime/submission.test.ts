/*
 * Checks when a repeated request keeps its id and when it gets a new one. The tests take a
 * submission by address and content, tell it through `hear` how a try went, then ask for the same
 * again and compare ids or objects. Open submissions outlive a single test, so both addresses are
 * settled before each one.
 */
import { beforeEach, expect, test } from 'vitest'
import { clearStorage } from './device'
import {
  changeOf,
  doubtfulBefore,
  mayBeStored,
  rememberChange,
  settle,
  submissionOf,
} from './submission'

const [A, B] = ['/saveA', '/saveB']
beforeEach(() => [A, B].forEach(settle))

test('a submission keeps its id until it is stored, whatever else is sent meanwhile', () => {
  const first = submissionOf(A, { qty: 1, gps: '120,30' })
  first.hear('sent')
  first.hear('lost')
  const others = [submissionOf(A, { qty: 2 }), submissionOf(B, { qty: 1 })]
  for (const other of others) {
    other.hear('sent')
    other.hear('stored')
  }
  // Only the position differs from the first try, which doesn't make it another submission.
  const again = submissionOf(A, { qty: 1, gps: '120.1,30' })
  again.hear('sent')
  // Not even a refusal tells that the first try wasn't stored.
  again.hear('refused')
  expect(submissionOf(A, { qty: 1 }).id).toBe(first.id)
  expect(mayBeStored()).toBe(true)
  again.hear('stored')
  expect(mayBeStored()).toBe(false)
  // Four different ids: the first, the two sent in between, and a new one for the first content,
  // since that has been stored by now.
  const ids = [first, ...others, submissionOf(A, { qty: 1 })].map(({ id }) => id)
  expect(new Set(ids).size).toBe(4)
})

// A refusal frees the id only if no earlier try was lost, whereas `asked` frees it even after a
// loss.
test.each([
  { answers: ['refused'], keepsId: false },
  { answers: ['asked'], keepsId: false },
  { answers: ['repeated'], keepsId: true },
  { answers: ['lost'], keepsId: true },
  { answers: ['lost', 'refused'], keepsId: true },
  { answers: ['lost', 'asked'], keepsId: false },
] as const)(
  'after $answers the next try has the same request id: $keepsId',
  ({ answers, keepsId }) => {
    const first = submissionOf(A, { qty: 3 })
    const { id } = first
    for (const answer of answers) first.hear(answer)
    expect(submissionOf(A, { qty: 3 }).id === id).toBe(keepsId)
    // The object already held follows the same rule: where the id isn't kept, it carries a new one
    // itself.
    expect(first.id === id).toBe(keepsId)
  },
)

test('a change that another one may have undone since is made anew', () => {
  const stop = changeOf(A, 'state=2')
  stop.hear('lost')
  // Whoever has to sign in again first has undone nothing.
  submissionOf(B, 'login').hear('stored')
  expect(changeOf(A, 'state=2')).toBe(stop)
  expect(mayBeStored()).toBe(true)
  rememberChange()
  // It says nothing of what is typed by now, but stays a doubt.
  expect([mayBeStored(), stop.state]).toEqual([false, 'doubtful'])
  // Also when the login has ended since.
  clearStorage()
  // The content is the same as before, yet the id must be a later one, because `rememberChange`
  // came after the lost try.
  const anew = changeOf(A, 'state=2')
  expect(anew.id).toBeGreaterThan(stop.id)
  // What was looked at before the last try says nothing of it.
  rememberChange()
  anew.hear('sent')
  anew.hear('lost')
  expect(mayBeStored()).toBe(true)
  expect(changeOf(A, 'state=2')).toBe(anew)
})

test('a signed request is the same one when it is signed anew', () => {
  // `tm` and `sign` change with each signing and are left out of the comparison; `comId` stays the
  // same.
  const sign = (tm: number) => submissionOf(`${A}?tm=${tm}&comId=1&sign=${tm}`, 'E2801,E2802')
  const first = sign(1)
  first.hear('sent')
  first.hear('lost')
  expect(sign(2)).toBe(first)
  // A third signature, never sent, still settles the doubt, as addresses are compared without it.
  settle(`${A}?tm=3&comId=1&sign=3`)
  expect(mayBeStored()).toBe(false)
})

test('after a lost answer, a page knows where its first try can be seen, not where the next one goes', () => {
  // The third argument is where the result can be seen. The lost try named storage 1 and the next
  // one names storage 2, so the doubt must point to storage 1.
  submissionOf(A, 'name=1', '/list?storageId=1').hear('lost')
  const before = doubtfulBefore(submissionOf(A, 'name=2', '/list?storageId=2'))
  expect(before.map(({ lookIn }) => lookIn)).toEqual(['/list?storageId=1'])
})

test('another window’s ids are not used again', () => {
  // A minute ahead of the clock, as if another window had stored it: the next id has to be at
  // least `ahead + 1`, not the current time.
  const ahead = Date.now() + 60_000
  localStorage.setItem('latestRequestId', String(ahead))
  expect(submissionOf(A, 'qty=1').id).toBeGreaterThan(ahead)
  // Otherwise later ids would go on counting from the stamp in the future.
  localStorage.clear()
})
