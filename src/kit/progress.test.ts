/*
 * Checks when the waiting overlay covers the page and what may lie above it. Each test holds
 * promises that it ends by hand, and asks the document what a tap in the middle of the screen
 * would meet. The overlay goes a moment after the last work ends, so tests wait before they look.
 */
import { afterEach, expect, test } from 'vitest'
import { closeTop, confirm, hideProgress, openSheet, showProgress } from '#kit'

const soon = () => new Promise((resolve) => setTimeout(resolve, 20))
const overlay = () => document.getElementById('dlgProgress')!
/** What a tap in the middle of the screen would meet. */
const met = (selector: string) =>
  document.elementFromPoint(innerWidth / 2, innerHeight / 2)!.closest(selector) !== null

/** Work that the test ends. */
function work() {
  let end = () => {}
  let fail = (_reason: Error) => {}
  const done = new Promise<void>((resolve, reject) => {
    end = resolve
    fail = reject
  })
  return { done, end, fail }
}

afterEach(async () => {
  while (closeTop()) await soon()
})

test('the page is covered until the last work has ended, be it by a fault', async () => {
  const [load, upload] = [work(), work()]
  const loaded = showProgress(load.done, 'loading')
  showProgress(upload.done, '<b>photo</b>')
  // The same promise again changes the text and adds no second work, so a single `end` is enough.
  showProgress(upload.done, '<b>photo</b> 50%')
  expect(overlay().textContent).toBe('<b>photo</b> 50%')
  upload.end()
  await soon()
  expect(overlay().textContent).toBe('loading')
  expect(met('#dlgProgress')).toBe(true)
  load.fail(new Error('a fault of the screen'))
  await expect(loaded).rejects.toThrow('a fault of the screen')
  await soon()
  expect(met('#dlgProgress')).toBe(false)
})

test('between two steps in a row the overlay doesn’t go', async () => {
  const [first, second] = [work(), work()]
  const changes: string[] = []
  showProgress(first.done)
  const watch = new MutationObserver((records) => {
    for (const { type, target } of records) changes.push(`${type} ${(target as Element).tagName}`)
  })
  watch.observe(document.body, { childList: true })
  watch.observe(overlay(), { attributes: true })
  first.end()
  await first.done
  // The first work is already off the list, but the redraw waits for a timer. This call comes
  // before it, so the overlay is never hidden in between.
  showProgress(second.done)
  await soon()
  expect(changes).toEqual([])
  watch.disconnect()
  // Nobody waits for it any more, and it may never end.
  hideProgress(second.done)
  await soon()
  expect(met('#dlgProgress')).toBe(false)
})

test('the overlay covers an open sheet, but never a question, whichever came first', async () => {
  const [save, lookUp] = [work(), work()]
  // Tall enough for the sheet to reach the middle of the screen, where `met` looks.
  const tall = document.createElement('div')
  tall.style.height = '800px'
  openSheet(tall)
  showProgress(save.done)
  expect(met('#dlgProgress')).toBe(true)
  const answer = confirm('go on?')
  // For a moment after it appears nothing of it can be tapped.
  await expect.poll(() => met('[role=alertdialog]')).toBe(true)
  save.end()
  await soon()
  // This time the question is already open, and the overlay has to stay beneath it.
  showProgress(lookUp.done)
  expect(met('[role=alertdialog]')).toBe(true)
  closeTop()
  await answer
  expect(met('#dlgProgress')).toBe(true)
  lookUp.end()
  await soon()
  expect(met('.sheet')).toBe(true)
})
