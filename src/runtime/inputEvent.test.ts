/*
 * Steps a fake clock through typing and composing to show when the callback gets a field's text.
 */
import { expect, test, vi } from 'vitest'
import { initInputEvent } from './inputEvent'

test('fields are watched each for itself, and input methods may finish their word', () => {
  vi.useFakeTimers()
  const heard: string[] = []
  // Registered before the inputs exist; the listeners sit on the document and match at each event.
  initInputEvent('.watched', (text) => heard.push(text))
  document.body.innerHTML = '<input class="watched"><input class="watched"><input>'
  const [first, second, other] = [...document.querySelectorAll('input')]
  const type = (field: HTMLInputElement, value: string, isComposing = false) => {
    field.value = value
    field.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing }))
  }
  type(first!, 'a')
  type(first!, 'ab')
  type(second!, '1')
  type(other!, 'x')
  vi.advanceTimersByTime(500)
  expect(heard).toEqual(['ab', '1'])

  type(first!, '上')
  type(first!, '上h', true)
  // The composing event cancelled the timer that 上 had started, so even 900 ms bring no call.
  vi.advanceTimersByTime(900)
  type(first!, '上海', true)
  first!.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }))
  vi.advanceTimersByTime(500)
  expect(heard).toEqual(['ab', '1', '上海'])
  vi.useRealTimers()
})
