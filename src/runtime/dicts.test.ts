import { beforeEach, expect, test, vi } from 'vitest'
import { html, render } from '#kit'
import { ajax } from './ajax'
import { loadDicts, loadDictsForShow, pageDictValues, translateDict } from './dicts'
import { getJSON } from './forms'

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
  expect(getJSON(form())).toEqual({ pay: '', back: '2', levels: 'b' })
  const [pay, back] = [...document.querySelectorAll('select')]
  expect([...pay!.options].map((option) => option.text)).toEqual(['', '现金', '<b>转账</b>'])
  expect([pay!.hasAttribute('require'), back!.hasAttribute('require')]).toEqual([true, false])
  expect(document.querySelectorAll('input[type="radio"]:disabled')).toHaveLength(2)

  await loadDicts({ pay: 1, back: 1, levels: 'a' })
  expect(asked()).toEqual({ parentKeys: [] })
  expect(getJSON(form())).toEqual({ pay: '1', back: '1', levels: 'a' })
  expect(document.querySelector('.checked')!.textContent!.trim()).toBe('高')
})

test('what the user has chosen outlives further dictionaries', async () => {
  await loadDicts()
  document.querySelector('select')!.value = '2'
  for (const box of document.querySelectorAll<HTMLInputElement>('input[type="checkbox"]'))
    box.click()
  await loadDictsForShow()
  expect(asked()).toEqual({ parentKeys: ['state'] })
  expect(getJSON(form())).toEqual({ pay: '2', back: '2', levels: 'a' })
})

test('without dictionaries the screen is told why and goes on', async () => {
  answer(-1, '字典不存在')
  const next = vi.fn()
  await loadDicts(null, next)
  expect(next).toHaveBeenCalledTimes(1)
  await vi.waitFor(() => expect(document.body.textContent).toContain('字典不存在'))
  vi.mocked(ajax).mockResolvedValue(undefined)
  await loadDicts(null, next)
  expect(next).toHaveBeenCalledTimes(2)
})

test('codes give way to names as text, also in rows that are drawn again', async () => {
  await loadDicts()
  const list = document.body.appendChild(document.createElement('div'))
  const draw = (codes: unknown[]) => {
    render(
      codes.map((code) => html`<span dictKey="kind"> ${code} </span>`),
      list,
    )
    translateDict()
    translateDict()
    return [...list.children].map((row) => row.textContent!.trim())
  }
  expect(draw([1, '2', 9])).toEqual(['现金', '<b>转账</b>', '9'])
  expect(draw(['2', '2'])).toEqual(['<b>转账</b>', '<b>转账</b>'])
  expect(draw([1, null, 1])).toEqual(['现金', '', '现金'])
})
