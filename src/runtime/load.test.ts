/*
 * Checks what `load` and `loadRecord` hand back and what the user sees, with `ajax` giving
 * prepared answers in the order they were queued. Alerts and boxes are drawn into the document's
 * body, which is therefore emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { html, render } from '#kit'
import { ajax } from './ajax'
import { load, loadRecord } from './load'

vi.mock(import('./ajax'), async (original) => ({ ...(await original()), ajax: vi.fn() }))

const answer = (state: number, data?: unknown, message?: string) =>
  vi.mocked(ajax).mockResolvedValueOnce({ state, data, message })

beforeEach(() => {
  document.body.innerHTML = ''
})

test('whoever loads gets an answer that can be used, or nothing once the user has read why', async () => {
  answer(0, [1])
  expect((await load('/list', { id: 1 }))?.data).toEqual([1])
  answer(-1, undefined, '没有权限')
  // Not awaited yet: `load` finishes once the alert is closed, which happens below.
  const refused = load('/list')
  await vi.waitFor(() => expect(document.body.textContent).toContain('没有权限'))
  document.querySelector<HTMLElement>('.weui-dialog button')!.click()
  expect(await refused).toBeUndefined()
})

test('a box says why it shows no record and lets the user try again; what it shows already stays', async () => {
  const box = document.body.appendChild(document.createElement('main'))
  const show = async () => {
    const found = await loadRecord<{ name: string }>(box, '/record', {}, show)
    if (found) render(html`<p>${found.data.name}</p>`, box)
    return Boolean(found)
  }
  for (const [state, data, message, text] of [
    [-1, undefined, '已删除', '已删除'],
    [0, null, undefined, 'msgNoRecord'],
    [0, {}, undefined, 'msgNoRecord'],
  ] as const) {
    // The box counts as blank while it holds just a state box, so each reason replaces the one
    // before.
    answer(state, data, message)
    expect(await show()).toBe(false)
    expect(box.textContent).toContain(text)
  }
  // Queued before the click, because the button runs `show` again, which asks at once.
  answer(0, { name: '一号仓库' })
  box.querySelector('button')!.click()
  await vi.waitFor(() => expect(box.textContent).toBe('一号仓库'))

  let late = (_answer: unknown) => {}
  vi.mocked(ajax).mockReturnValueOnce(
    new Promise((resolve) => {
      late = resolve as typeof late
    }),
  )
  // This is the fifth load into the box and the next one the sixth, so its answer no longer counts
  // when it comes.
  const first = show()
  answer(0, { name: '二号仓库' })
  await show()
  late({ state: 0, data: { name: '迟到' } })
  expect(await first).toBe(false)
  answer(-1, undefined, '系统维护中')
  show()
  await vi.waitFor(() => expect(document.body.textContent).toContain('系统维护中'))
  expect(box.textContent).toBe('二号仓库')
})
