import type { Target } from './elements'

/**
 * Calls back with a field's text once its user has paused for half a second, never with the half-entered
 * letters of an input method. Serves all fields that match, also those that come later.
 */
export function initInputEvent(target: Target, callback: (text: string) => void): void {
  const timers = new WeakMap<EventTarget, number>()
  const onInput = (event: Event) => {
    const field = event.target as HTMLInputElement
    if (typeof target === 'string' ? !field.matches(target) : field !== target) return
    clearTimeout(timers.get(field))
    if ((event as InputEvent).isComposing) return
    timers.set(
      field,
      window.setTimeout(() => callback(field.value), 500),
    )
  }
  document.addEventListener('input', onInput)
  document.addEventListener('compositionend', onInput)
}
