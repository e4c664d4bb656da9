/*
 * Plays the native side of a handheld reader, to test the device that `initChipDevice` returns for
 * 'Pda'. Taps on the page's buttons become bridge calls, noted in `calls`, while tests invoke the
 * handlers in `reports` to send tags and results back. What the device then does shows in the
 * page, or in `events` through the option callbacks. `beforeEach` must have put the page and
 * bridge in place before `open` runs, because the constructor registers its handlers and calls
 * `reader.init` at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ChipDeviceOptions } from './chipDevice'
import { pass } from './fakeTime'
import { initChipDevice } from './initChipDevice'

/** The native part as the test plays it: calls are noted and answered, reports are made by hand. */
const calls: string[] = []
/**
 * Keyed by report name, so a device opened later replaces the handlers of the one before and
 * receives the reports from then on.
 */
const reports: Record<string, (argument: unknown) => unknown> = {}
const events: string[] = []
let page = 0
const id = (name: string) => name + page

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  calls.length = 0
  events.length = 0
  page++
  document.body.innerHTML = `<div class="row"><select id="${id('devList')}"></select></div>
    <button id="${id('read')}"></button><button id="${id('clear')}"></button>
    <output id="${id('qty')}"></output><input id="${id('codes')}" />`
  window.nativeBridge = {
    call: (method, _, answer) => {
      calls.push(method)
      // Answers before `call` returns, so a tap has set the device's state by the next line. The
      // code is a string here and a number in `ok`; the device compares both as text.
      answer?.({ code: '0', msg: '' })
    },
    register: (name, handler) => void (reports[name] = handler),
  }
})

afterEach(() => {
  vi.useRealTimers()
  window.nativeBridge = undefined
})

const element = <T extends HTMLElement>(name: string) => document.getElementById(id(name)) as T
const button = () => [element('read').getAttribute('status'), element('read').textContent]
const ok = { code: 0, msg: '' }

function open(options: ChipDeviceOptions = {}) {
  return initChipDevice(
    {
      tagId: id('codes'),
      countTagId: id('qty'),
      deviceBoxId: id('devList'),
      btnRead: id('read'),
      btnClear: id('clear'),
      onReceiveTag: (list) => events.push(`tags ${list.length}`),
      onReceiveComplete: (list) => events.push(`complete ${list.length}`),
      afterClear: () => events.push('cleared'),
      ...options,
    },
    'Pda',
  )!
}

test('the read button appears with the reader, and a reading ends in the code field', async () => {
  open()
  expect(element('read').hidden).toBe(true)
  expect(element('devList').parentElement!.hidden).toBe(true)
  expect(reports.onInit!(ok)).toBe(1)
  expect(button()).toEqual([null, '开始读取'])

  element('read').click()
  await pass(300)
  expect(button()).toEqual(['reading', '停止'])
  for (const data of ['e280aa', 'E280BB', 'E280AA']) expect(reports.onReadTag!({ data })).toBe(1)
  expect(reports.onReadTag!({ data: '' })).toBe(0)
  expect(element('qty').textContent).toBe('2')
  // Sends only the stop command. The code field is filled when `onStop` reports that the reader
  // has finished.
  element('read').click()
  reports.onStop!(ok)
  expect(element<HTMLInputElement>('codes').value).toBe('E280AA,E280BB')
  // The repeated E280AA still calls `onReceiveTag`, with the count unchanged at 2, whereas the
  // empty code returned 0 and left no event.
  expect(events).toEqual(['tags 1', 'tags 2', 'tags 2', 'complete 2'])
  element('clear').click()
  await pass(0)
  expect([element('qty').textContent, element<HTMLInputElement>('codes').value]).toEqual(['0', ''])
  expect(events[4]).toBe('cleared')
  expect(calls).toEqual(['reader.init', 'reader.startRead', 'reader.stopRead', 'reader.clear'])
})

// Clearing sends no stop, so `isWaitingTag` stays set although the button goes back to idle. The
// next tag finds the controls not reading and shows that state again.
test('a reading outlives a clear, which the next tag shows', () => {
  open()
  element('read').click()
  reports.onReadTag!({ data: 'E280AA' })
  element('clear').click()
  expect([...button(), element('qty').textContent]).toEqual([null, '开始读取', '0'])
  reports.onReadTag!({ data: 'E280AA' })
  expect([...button(), element('qty').textContent]).toEqual(['reading', '停止', '1'])
  expect(calls).not.toContain('reader.stopRead')
})

// The list is emptied before the call goes out, and the answer changes nothing. If emptying waited
// for the answer, E280BB would be lost here.
test('a clear that is answered late leaves what was read since', () => {
  let answerClear = () => {}
  const { call } = window.nativeBridge!
  window.nativeBridge!.call = (method, argument, answer) => {
    if (method === 'reader.clear') answerClear = () => answer?.({ code: '0', msg: '' })
    else call(method, argument, answer)
  }
  open()
  reports.onReadTag!({ data: 'E280AA' })
  element('clear').click()
  reports.onReadTag!({ data: 'E280BB' })
  answerClear()
  reports.onStop!(ok)
  expect(element<HTMLInputElement>('codes').value).toBe('E280BB')
})

// The tags alone start these readings, without a tap. `saved` takes AA and BB out of AA, BB, CC,
// which leaves 1, and since the reading goes on they stay known as saved. So AA is passed over and
// DD is added. `onStop` ends that, as does a `saved` call outside a reading.
test('what is read with the handheld’s own key during a save stays, and what was saved doesn’t come back', () => {
  const states: string[] = []
  const device = open({ onStateChange: (state) => states.push(state) })
  const see = (...codes: string[]) => codes.map((data) => reports.onReadTag!({ data }))
  see('E280AA', 'E280BB')
  reports.onStop!(ok)
  // The save is under way.
  see('E280BB', 'E280CC')
  device.saved(['E280AA', 'E280BB'])
  expect([element('qty').textContent, states.pop()]).toEqual(['1', 'reading'])
  see('E280AA', 'E280DD')
  reports.onStop!(ok)
  expect(element<HTMLInputElement>('codes').value).toBe('E280CC,E280DD')
  // Once it has forgotten them, they can be read again.
  device.saved(['E280CC', 'E280DD'])
  see('E280AA')
  expect(element('qty').textContent).toBe('1')
})

// Each device has a `CodeList` of its own, and the second `open` takes over the reports, so E28011
// arrives in a list that never held E280EE.
test('what a screen has read stays there', () => {
  const first = open()
  reports.onReadTag!({ data: 'E280EE' })
  reports.onStop!(ok)
  first.closeConnection()
  const next = open()
  reports.onReadTag!({ data: 'E28011' })
  expect(next.list.codes).toEqual(['E28011'])
})

// After the save the list is empty and the repeated tag isn't added, so `onReceiveTag` is skipped
// and no 'tags 0' follows.
test('pieces that are saved while they are still being read don’t pass for a cleared reader', () => {
  const device = open()
  reports.onReadTag!({ data: 'E280AA' })
  device.saved(['E280AA'])
  reports.onReadTag!({ data: 'E280AA' })
  expect(events).toEqual(['tags 1'])
})

// The last column is the limit in seconds that comes out: an option other than 0 wins, then the
// stored text, then 10. A stored 3 is raised to 5, while -1 and 'x' both fail the test for more
// than 0 and set no timer.
test.each<[string, ChipDeviceOptions, string | null, number]>([
  ['nothing is set', {}, null, 10],
  ['a short time is stored', {}, '3', 5],
  ['the option is 0', { readTimeout: 0 }, '7', 7],
  ['the option is given', { readTimeout: 20 }, '7', 20],
  ['it is switched off', {}, '-1', Number.POSITIVE_INFINITY],
  ['what is stored is no number', {}, 'x', Number.POSITIVE_INFINITY],
])('a reading without tags ends by itself: %s', async (_, options, stored, seconds) => {
  if (stored) localStorage.setItem('deviceReadTimeout', stored)
  open(options)
  element('read').click()
  // The check runs once a second and stops only when more than the limit has passed: with 10, the
  // tick at 10 s does nothing and the one at 11 s stops. Endless cases are watched for 101 s.
  await pass(Math.min(seconds, 100) * 1000)
  expect(calls).not.toContain('reader.stopRead')
  await pass(1000)
  expect(calls.includes('reader.stopRead')).toBe(seconds < 100)
})

// A refusal by `onBeforeRead` comes before any command, so `calls` still holds only the init. A
// failure reported later ends the reading and shows the reader's own message.
test('a refused start and a reading that fails put the button back', async () => {
  let may = false
  open({ onBeforeRead: () => may })
  element('read').click()
  expect(button()).toEqual([null, '开始读取'])
  expect(calls).toEqual(['reader.init'])
  may = true
  element('read').click()
  await pass(0)
  reports.onReadComplete!({ code: 3, msg: '电量不足' })
  expect(button()).toEqual([null, '开始读取'])
  expect(document.querySelector('.toast')?.textContent).toContain('电量不足')
})

// An empty type is not replaced by the default, which applies to undefined alone.
test('the setting names the reader exactly', () => {
  for (const type of ['a100', '', 'constructor']) expect(initChipDevice({}, type)).toBeNull()
  for (const type of ['A100', 'A100N']) expect(initChipDevice({}, type)).not.toBeNull()
})
