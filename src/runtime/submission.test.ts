import { beforeEach, expect, test } from 'vitest'
import { changeOf, doubtfulBefore, mayBeStored, settle, submissionOf } from './submission'

const [A, B] = ['/saveA', '/saveB']
beforeEach(() => [A, B].forEach(settle))

test('a submission keeps its id until it is stored, whatever else is sent meanwhile', () => {
  const first = submissionOf(A, { qty: 1, gps: '120,30' })
  first.send()
  first.lose()
  const others = [submissionOf(A, { qty: 2 }), submissionOf(B, { qty: 1 })]
  for (const other of others) {
    other.send()
    other.store()
  }
  const again = submissionOf(A, { qty: 1, gps: '120.1,30' })
  again.send()
  // Not even a refusal tells that the first try wasn't stored.
  again.refuse('稍后再试')
  expect(submissionOf(A, { qty: 1 }).id).toBe(first.id)
  expect(mayBeStored()).toBe(true)
  again.store()
  expect(mayBeStored()).toBe(false)
  const ids = [first, ...others, submissionOf(A, { qty: 1 })].map(({ id }) => id)
  expect(new Set(ids).size).toBe(4)
})

test('a change that another one may have undone since is made anew', () => {
  const stop = changeOf(A, 'state=2')
  stop.send()
  stop.lose()
  expect(changeOf(A, 'state=2').id).toBe(stop.id)
  const letIn = changeOf(A, 'state=1')
  letIn.send()
  letIn.store()
  expect(changeOf(A, 'state=2').id).toBeGreaterThan(letIn.id)
})

test('a signed request is the same one when it is signed anew', () => {
  const sign = (tm: number) => submissionOf(`${A}?tm=${tm}&comId=1&sign=${tm}`, 'E2801,E2802')
  const first = sign(1)
  first.send()
  first.lose()
  expect(sign(2)).toBe(first)
  settle(`${A}?tm=3&comId=1&sign=3`)
  expect(mayBeStored()).toBe(false)
})

test.each([
  ['此次提交已经保存成功，请勿重复提交！', 'doubtful'],
  ['客户名称重复', 'open'],
])('after the refusal “%s” it is %s', (message, state) => {
  const submission = submissionOf(A, 'name=1', '/list?storageId=1')
  submission.send()
  submission.refuse(message)
  expect(submission.state).toBe(state)
  // It can be seen where it went, not where the next one goes.
  const before = doubtfulBefore(submissionOf(A, 'name=2', '/list?storageId=2'))
  expect(before.map(({ seenIn }) => seenIn)).toEqual(
    state === 'doubtful' ? ['/list?storageId=1'] : [],
  )
})

test('another window’s ids are not used again', () => {
  const ahead = Date.now() + 60_000
  localStorage.setItem('latestRequestId', String(ahead))
  expect(submissionOf(A, 'qty=1').id).toBeGreaterThan(ahead)
  localStorage.clear()
})
