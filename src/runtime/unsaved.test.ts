/*
 * Checks what holds a user on a page: how long a pending save does so, and what is found again
 * after a reload. Both cases share the module's state, so the first settles its save before it
 * ends.
 */
import { expect, test, vi } from 'vitest'
import { keepWithPage } from './pageHistory'
import { isSaving, mayLoseContent, Unsaved, whileSaving } from './unsaved'

test('a save holds its user until its answer, but not for long; whoever leaves then is asked', async () => {
  vi.useFakeTimers()
  let answer = () => {}
  const saved = whileSaving(new Promise<void>((resolve) => (answer = resolve)))
  vi.advanceTimersByTime(9_000)
  expect(isSaving()).toBe(true)
  // Eleven seconds exceed the patience of ten: the save moves from `saves` to `silent`, which
  // holds nobody but still makes leaving a question.
  vi.advanceTimersByTime(2_000)
  expect(isSaving()).toBe(false)
  vi.useRealTimers()
  const leaves = mayLoseContent()
  const buttons = await vi.waitFor(() => {
    expect(document.querySelector('[role=alertdialog]')!.textContent).toContain('save.msgLeave')
    return [...document.querySelectorAll<HTMLElement>('[role=alertdialog] button')]
  })
  buttons.find((button) => button.textContent === '取消')!.click()
  expect(await leaves).toBe(false)
  answer()
  await saved
  expect(await mayLoseContent()).toBe(true)
})

test('what was given up after the page was loaded again doesn’t come back with the next time', async () => {
  keepWithPage('unsaved', '12 pieces')
  let content: string | undefined
  const unsaved = new Unsaved(() => content)
  content = unsaved.kept
  expect(content).toBe('12 pieces')
  content = undefined
  // Storing waits for a 300 ms timer and a microtask, so the result has to be polled.
  unsaved.keep()
  await vi.waitFor(() => expect(unsaved.kept).toBeUndefined())
})
