/*
 * Builds choices and names from two small dictionaries, with the network call replaced by a mock
 * that gives prepared answers. What has been loaded stays in a module-wide object, so it is
 * emptied before each test; otherwise later tests would ask for nothing. The tests look both at
 * what was asked for and at what the page then shows.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { html, render } from '#kit'
import { ajax } from './ajax'
import { dictName, loadDicts, loadDictsForShow, pageDictValues, translateDict } from './dicts'
import { toJSON } from './forms'

// Only the call itself is replaced. The dictionary code still needs the module's other exports,
// such as the reading of an answer's state.
vi.mock(import('./ajax'), async (original) => ({ ...(await original()), ajax: vi.fn() }))

const dictionaries = {
  kind: [
    { dictValue: '1', dictName: '现金' },
    { dictValue: '2', dictName: '<b>转账</b>' },
  ],
  level: [
    { dictValue: 'a', dictName: '高' },
    { dictValue: 'b', dictName: '低' },
  ],
}

const answer = (state: number, message?: string) =>
  vi.mocked(ajax).mockResolvedValue({ state, message, data: dictionaries })

const asked = () => vi.mocked(ajax).mock.lastCall![0].data

const form = () => document.querySelector('form')!

beforeEach(() => {
  // The keys are deleted one by one because the dictionary code holds this very object.
  for (const key of Object.keys(pageDictValues)) delete pageDictValues[key]
  answer(0)
  document.body.innerHTML = `<form>
    <div role="dict" dictKey="kind" type="select" property="pay" defaultName="" require></div>
    <div role="dict" dictKey="kind" type="select" property="back" defaultValue="2"></div>
    <div role="dict" dictKey="level" type="checkbox" property="levels" defaultValue="b"></div>
    <div role="dict" dictKey="level" type="radio" property="level" disabled></div>
  </form><span dictKey="state">0</span>`
})

test('choices are built from their dictionaries with their defaults, then take the record', async () => {
  await loadDicts()
  expect(asked()).toEqual({ parentKeys: ['kind', 'level'] })
  // The empty defaultName gives the first select an empty option, so it starts with nothing
  // chosen. The radio buttons are disabled and none is ticked, so level is missing.
  expect(toJSON(form())).toEqual({ pay: '', back: '2', levels: 'b' })
  const [pay, back] = [...document.querySelectorAll('select')]
  expect([...pay!.options].map((option) => option.text)).toEqual(['', '现金', '<b>转账</b>'])
  expect([pay!.hasAttribute('require'), back!.hasAttribute('require')]).toEqual([true, false])
  expect(document.querySelectorAll('input[type="radio"]:disabled')).toHaveLength(2)

  await loadDicts({ pay: 1, back: 1, levels: 'a' })
  expect(asked()).toEqual({ parentKeys: [] })
  expect(toJSON(form())).toEqual({ pay: '1', back: '1', levels: 'a' })
  expect(document.querySelector('.checked')!.textContent!.trim()).toBe('高')
})

test('what the user has chosen outlives further dictionaries', async () => {
  await loadDicts()
  document.querySelector('select')!.value = '2'
  // Clicking both boxes turns each over: b was ticked by default, so now only a is.
  for (const box of document.querySelectorAll<HTMLInputElement>('input[type="checkbox"]'))
    box.click()
  await loadDictsForShow()
  expect(asked()).toEqual({ parentKeys: ['state'] })
  // The choices have been built anew by now. They take what was chosen before, not the defaults,
  // or levels would be b again.
  expect(toJSON(form())).toEqual({ pay: '2', back: '2', levels: 'a' })
})

test('without dictionaries the screen is told why and goes on', async () => {
  answer(-1, '字典不存在')
  const next = vi.fn()
  await loadDicts(null, next)
  expect(next).toHaveBeenCalledTimes(1)
  await vi.waitFor(() => expect(document.body.textContent).toContain('字典不存在'))
  // No answer at all, as opposed to a refusal with a message; the callback has to run in both
  // cases.
  vi.mocked(ajax).mockResolvedValue(undefined)
  await loadDicts(null, next)
  expect(next).toHaveBeenCalledTimes(2)
})

test('what templates draw shows names as soon as they are there, all loaded at once', async () => {
  const rows = document.body.appendChild(document.createElement('div'))
  const draw = (codes: unknown[]) => {
    const row = (code: unknown) =>
      html`<p>${dictName('kind', code)}</p><p>${dictName('level', 'a')}</p>`
    render(codes.map(row), rows)
    return [...rows.children].map(({ textContent }) => textContent)
  }
  // Forgets the calls of earlier tests, which would spoil the count below, but keeps the prepared
  // answer for the second request.
  vi.mocked(ajax).mockClear()
  vi.mocked(ajax).mockResolvedValueOnce(undefined)
  expect(draw([1, 9])).toEqual(['1', 'a', '9', 'a'])
  // Lets the failed request finish first. While it is under way, a new drawing would join it
  // instead of asking again.
  await new Promise((done) => setTimeout(done))
  // The connection was lost.
  expect(draw([1, 9])).toEqual(['1', 'a', '9', 'a'])
  await vi.waitFor(() => expect(rows.textContent).toBe('现金高9高'))
  expect(draw([2])).toEqual(['<b>转账</b>', '高'])
  // One request for each of the first two drawings, although each needs two dictionaries in
  // several places. The third finds them loaded and shows names at once.
  expect(ajax).toHaveBeenCalledTimes(2)
  expect(asked()).toEqual({ parentKeys: ['kind', 'level'] })
})

test('codes in the markup give way to names as text', async () => {
  await loadDicts()
  document.body.innerHTML = `<span dictKey="kind"> 2 </span><span dictKey="kind">9</span>
    <span dictKey="level"></span><span dictKey="kind" type="select">1</span>`
  translateDict()
  // A second run changes nothing, as a name already put in place isn't found among the codes.
  translateDict()
  const texts = [...document.querySelectorAll('span')].map(({ textContent }) => textContent)
  // An unknown code stays as it is, and so does the element with a type, which is a place for
  // choices.
  expect(texts).toEqual(['<b>转账</b>', '9', '', '1'])
})
