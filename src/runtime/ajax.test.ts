import { beforeEach, expect, test, vi } from 'vitest'
import { ajax, isOk, makeAjaxUrl } from './ajax'
import { FakeRequest } from './fakeRequest'
import { askAside } from './load'
import { getLoginInfo, saveLoginInfo } from './loginInfo'

const { sent } = FakeRequest
/**
 * Looked up anew at each call, because a repeat is a new request at the end of the list.
 */
const last = () => sent[sent.length - 1]!
const own = makeAjaxUrl('/sys/ajax/any')

beforeEach(() => {
  // Emptied in place: `sent` was taken from FakeRequest once, and a new array here would part the
  // two.
  sent.length = 0
  vi.stubGlobal('XMLHttpRequest', FakeRequest)
  saveLoginInfo({ staffId: 1, token: 'old' })
})

test('a lost request goes out twice more with its id; the next one to its address has another', async () => {
  const answer = ajax({ url: own })
  // Each broken connection sends the next try at once, within the handler. The counter goes to 1,
  // then 2, which is the limit, so the third request has to be answered.
  last().onerror()
  last().onerror()
  last().answer(200, { state: 0 })
  expect(await answer).toEqual({ state: 0 })
  ajax({ url: own })
  const ids = sent.map(({ headers }) => headers.traceId)
  expect(ids.slice(0, 3)).toEqual([ids[0], ids[0], ids[0]])
  expect(ids[3]).not.toBe(ids[0])
})

test('nobody waits for a hanging server a second time unasked', async () => {
  const tellFailure = vi.fn()
  const answer = ajax({ url: own, tellFailure })
  last().ontimeout()
  expect(await answer).toBeUndefined()
  expect(sent).toHaveLength(1)
  expect(tellFailure).toHaveBeenCalledOnce()
})

test.each([undefined, '系统错误：'])(
  'an answer that can’t be read is no good news (%s)',
  async (failure) => {
    const tellFailure = vi.fn()
    ajax({ url: own, tellFailure, failure })
    // The status is good but the body is no JSON, so this ends as a parse error. `failure` is used
    // from status 400 on, and the status text 'OK' is left out of the message; both rows therefore
    // expect the same words.
    Object.assign(last(), {
      status: 200,
      statusText: 'OK',
      responseText: '<h1>Sign in to our Wi-Fi</h1>',
    })
    last().onload()
    expect(tellFailure).toHaveBeenCalledWith('网络错误，请稍后重试！')
  },
)

// A state of 0 in a failed request turns into -1, so it can't pass for success, while 1 stays as
// it is. Above 500 a message without a state counts as no answer, unless it starts with a code:
// 070003 is read before the status is looked at.
test.each([
  [500, { state: -1, message: 'X' }, { state: -1, message: 'X' }],
  [500, { status: 500, message: 'X' }, { state: -1, message: 'X' }],
  [500, { state: 1, message: '已有账单，重新生成吗？' }, { state: 1 }],
  [400, { state: 0, message: 'X' }, { state: -1 }],
  [500, { message: '070003---请输入验证码' }, { state: '070003', message: '请输入验证码' }],
  [500, { message: '1<br/>2 <b>3</b>' }, { message: '1\n2 <b>3</b>' }],
  [500, { status: 500 }, undefined],
  [502, { state: -1, message: 'X' }, { state: -1, message: 'X' }],
  [502, { message: '070003---请输入验证码' }, { state: '070003' }],
  [504, { message: 'The upstream server is timing out' }, undefined],
  [502, '<h1>Bad Gateway</h1>', undefined],
])('a failed request (%s, %o) is an answer where it has one', async (status, body, told) => {
  const tellFailure = vi.fn()
  const answer = ajax({ url: own, tellFailure })
  last().answer(status, body)
  if (told) expect(await answer).toMatchObject(told)
  else expect(await answer).toBeUndefined()
  expect(tellFailure).toHaveBeenCalledTimes(told ? 0 : 1)
})

test('what is asked by the way ends no login when it is refused', async () => {
  const answer = askAside(own)
  // A 403 from the own server isn't read as an answer, whatever its message says, hence the
  // undefined below.
  last().answer(403, { message: '没有权限' })
  expect(await answer).toBeUndefined()
  expect(getLoginInfo().token).toBe('old')
})

test('what is loaded needs no state beside it; a save has to be told how it went', async () => {
  // Without a submission a missing state is filled in as 0. With `nothing` it stays missing, and
  // `isOk` takes that for no success.
  const answers = [ajax({ url: own }), ajax({ url: own, submission: 'nothing' })]
  for (const request of sent) request.answer(200, { data: [1] })
  expect((await Promise.all(answers)).map(isOk)).toEqual([true, false])
})

test('answers mean the same however they are written', async () => {
  // Digits become numbers for some names, while '01' and the bank account stay text. Months count
  // from 0, so 4 is May, and the dates are made in local time, as the expected texts are. The
  // outer `time` stays a number, and the empty `list` is dropped.
  const written = {
    state: 0,
    data: {
      deptId: '601',
      getCnt: '12',
      oweCount: '3',
      salePrice: '3.50',
      comType: '01',
      bankAccount: '622848001234',
      order_date: new Date(2026, 4, 31).getTime(),
      pay_time: String(new Date(2026, 4, 31, 8, 30).getTime()),
      createTime: '2026-05-31 08:30:00',
      end_time: '20260531083000',
    },
    time: 1_780_000_000_000,
    list: null,
  }
  const answer = ajax({ url: own })
  last().answer(200, written)
  expect(await answer).toEqual({
    state: 0,
    data: {
      ...written.data,
      deptId: 601,
      getCnt: 12,
      oweCount: 3,
      salePrice: 3.5,
      order_date: '2026-05-31 00:00:00',
      pay_time: '2026-05-31 08:30:00',
    },
    time: written.time,
  })
})

test.each([{ partnerid: '1900000109', extdata: null }, '{"partnerid":"1900000109"}'])(
  'a payment request stays as the server has signed it (%o)',
  async (payJson) => {
    const answer = ajax({ url: own })
    last().answer(200, { state: 0, extra: { payJson } })
    // Digits stay text and null stays null here, unlike in the test before: a changed value would
    // no longer fit the signature.
    expect((await answer)!.extra.payJson).toStrictEqual(payJson)
  },
)

test('the login token goes to the own server only', () => {
  ajax({ url: own })
  ajax({ url: 'https://elsewhere.example/sys/ajax/any' })
  expect(sent.map(({ headers }) => headers.token)).toEqual(['old', undefined])
})

test('a request that met a renewed token goes out again instead of ending the login', async () => {
  const late = ajax({ url: own })
  ajax({ url: own })
  // The third argument is the token that comes back with the answer. It is stored at once, so the
  // 401 below finds 'new' in the login but 'old' in its own headers, and sends again.
  last().answer(200, { state: 0 }, 'new')
  sent[0]!.answer(401, {})
  expect(last().headers.token).toBe('new')
  last().answer(200, { state: 0 })
  expect(await late).toEqual({ state: 0 })
  expect(getLoginInfo()).toEqual({ staffId: 1, token: 'new' })
})

test('a late answer doesn’t give its token to whoever has signed in since', () => {
  ajax({ url: own })
  // The request remembers staffId 1 from when it was sent; the login now has 2, so the token that
  // comes back is dropped.
  saveLoginInfo({ staffId: 2, token: 'theirs' })
  last().answer(200, { state: 0 }, 'mine')
  expect(getLoginInfo().token).toBe('theirs')
})

test('whoever waits for a request goes on, also when the handling of its failure fails', async () => {
  const error = () => {
    throw new Error('a fault of the screen')
  }
  const answer = ajax({ url: own, error })
  // The handler's error comes out of `ontimeout` itself, yet the promise has been resolved on the
  // way; otherwise the next line would wait for ever.
  expect(() => last().ontimeout()).toThrow('a fault of the screen')
  expect(await answer).toBeUndefined()
})
