/*
 * Puts dialogs, sheets, lists and toasts into the page's real document and checks what a user
 * would see, tap and get back. Questions appear only when their turn comes, so tests wait a moment
 * between asking and looking; sheets and lists are there at once. The tests share one document and
 * one stack of layers, which is emptied after each test.
 */
import { afterEach, expect, test } from 'vitest'
import {
  actionSheet,
  alert,
  ask,
  closeTop,
  confirm,
  openSheet,
  pickFromList,
  prompt,
  type Sheet,
  toast,
} from '#kit'

/**
 * Toasts aren't counted, as they lie outside the layers. The texts include the labels of buttons,
 * so they are compared by what they contain.
 */
const shown = () => [...document.querySelectorAll('.layer')].map((layer) => layer.textContent ?? '')
const button = (text: string) =>
  [...document.querySelectorAll<HTMLElement>('.layer button')].find(
    (one) => one.textContent?.trim() === text,
  )!
/** Dialogs wait for their turn, if only for a moment. */
const soon = () => new Promise((resolve) => setTimeout(resolve))

afterEach(async () => {
  // Closing one question lets the next in line appear, hence the wait before looking again. A
  // layer that goes on refusing to close would keep this loop running.
  while (closeTop()) await soon()
})

/**
 * Parsed as markup, this would leave an `img` and a `b` without a class. The dialog's own title is
 * a `b` too, but has a class, so the selector passes over it.
 */
const hostile = '<img src="x" onerror="document.title=\'caught\'"><b>name</b>'
test.each<[string, () => unknown]>([
  ['alert', () => alert([hostile], { title: hostile, ok: hostile })],
  ['ask', () => ask(hostile, [{ text: hostile, value: 1 }])],
  ['prompt', () => prompt(hostile, { value: hostile })],
  ['toast', () => toast(hostile)],
  ['actionSheet', () => actionSheet([{ value: 'a', text: hostile }], { title: hostile })],
  ['pickFromList', () => pickFromList([{ value: 1, text: hostile }])],
])('%s shows markup as text', async (_, open) => {
  open()
  await soon()
  expect(document.body.textContent).toContain(hostile)
  expect(document.querySelector('img, b:not([class])')).toBeNull()
})

test('alerts wait for each other, and one text is shown once', async () => {
  // Three calls make two questions: the second call gets the promise of the first, so one tap
  // settles both.
  const answers = Promise.all([alert('no connection'), alert('no connection'), alert('locked')])
  await soon()
  expect(shown()).toEqual([expect.stringContaining('no connection')])
  button('确定').click()
  await soon()
  expect(shown()).toEqual([expect.stringContaining('locked')])
  button('确定').click()
  await answers
  expect(shown()).toEqual([])
  // Once dismissed, the same text may come again.
  alert('no connection')
  await soon()
  expect(shown()).toHaveLength(1)
})

/**
 * Sent from the focused element, it bubbles up to the listener on the document as a real key
 * would.
 */
const pressEscape = (isComposing?: boolean) =>
  document.activeElement!.dispatchEvent(
    new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, isComposing }),
  )
test.each<[string, () => unknown, boolean]>([
  ['the main button', () => button('确定').click(), true],
  ['the other button', () => button('取消').click(), false],
  ['Escape', () => pressEscape(), false],
  ['the back key', closeTop, false],
])('confirm is answered by %s and gives the focus back', async (_, leave, expected) => {
  const field = document.body.appendChild(document.createElement('input'))
  field.focus()
  const answer = confirm('sure?')
  await soon()
  expect(document.activeElement).not.toBe(field)
  leave()
  expect(await answer).toBe(expected)
  // The focus has to be back by the time the answer arrives, so the layer is closed before the
  // promise resolves.
  expect(document.activeElement).toBe(field)
  field.remove()
})

test('prompt answers what was typed, or nothing when left', async () => {
  const typed = prompt('why?', { value: 'wet' })
  await soon()
  const input = document.querySelector<HTMLInputElement>('.layer input')!
  expect(document.activeElement).toBe(input)
  // It ends what an input method offers.
  pressEscape(true)
  // Setting `value` from a script fires no event, and the prompt learns of typing only through
  // `input`.
  input.value = 'torn'
  input.dispatchEvent(new Event('input'))
  button('确定').click()
  expect(await typed).toBe('torn')

  const left = prompt('why?', { value: 'wet' })
  await soon()
  closeTop()
  expect(await left).toBeUndefined()
})

test('a sheet stays open while its screen refuses to close', () => {
  let isDone = false
  const sheet = openSheet(document.createElement('p'), { onClose: () => isDone })
  document.querySelector<HTMLElement>('.layer .weui-mask')!.click()
  // True means that something was open, not that it has gone.
  expect(closeTop()).toBe(true)
  expect(shown()).toHaveLength(1)
  isDone = true
  closeTop()
  expect(shown()).toHaveLength(0)
  expect(closeTop()).toBe(false)
  sheet.close()
})

test('a second tap of the finger that closed a sheet presses nothing beneath it', async () => {
  const beneath = document.body.appendChild(document.createElement('button'))
  beneath.style.cssText = 'position: fixed; inset: 0'
  const hit = (clientX: number) => document.elementFromPoint(clientX, 200)
  const tap = (sheet: Sheet) => sheet.close()
  openSheet(document.createElement('p'), { buttons: [{ text: 'add', tap }] })
  const place = { clientX: 50, clientY: 200 }
  // A plain `click()` would carry no position. The cover is a circle of 40 pixels around the tap:
  // 50 lies within it, 150 is 100 pixels away and stays free.
  button('add').dispatchEvent(new MouseEvent('click', { ...place, bubbles: true }))
  expect(hit(50)).not.toBe(beneath)
  expect(hit(150)).toBe(beneath)
  await expect.poll(() => hit(50)).toBe(beneath)
  beneath.remove()
})

test('a long list is searched and answers the entry itself', async () => {
  const items = Array.from({ length: 300 }, (_, index) => ({
    value: index,
    text: `Hotel ${index}`,
  }))
  const answer = pickFromList(items)
  const input = document.querySelector<HTMLInputElement>('.layer input')!
  input.value = ' hotel 29'
  input.dispatchEvent(new Event('input'))
  // "Hotel 29" and "Hotel 290" to "Hotel 299" make 1 + 10 = 11; the leading space and the small
  // letter don't count.
  expect(document.querySelectorAll('.choice')).toHaveLength(11)
  button('Hotel 297').click()
  expect(await answer).toBe(items[297])
})
