// What is typed into fields for numbers. A browser's own number fields aren't used: they drop the point of a Chinese keyboard,
// which makes 2050 of 20。50, and the mouse wheel changes what stands there.
//
//   <input inputmode="decimal" />                         an amount; "numeric" for a count
//   <input inputmode="decimal" data-digits />             nobody checks it: only digits and one point get in
//   <input inputmode=${signedKeyboard()} data-signed />   it can be less than nothing

const NUMBERS = '[inputmode=numeric], [inputmode=decimal], [data-signed]'

/**
 * A number as the server reads it, also where a Chinese keyboard has written it. What isn't one stays, for a check to name;
 * where nobody checks the number, only digits and one point are left.
 */
export function numberText(typed: string, unchecked?: 'count' | 'amount'): string {
  const text = typed
    .normalize('NFKC')
    .replace(/,(?=(\d{3},)*\d{3}(\.|$))/g, '')
    // Until its three digits have been typed, the comma of a thousand looks like any other: a check names what stays. Prices
    // have no thousands, and who types one there has missed the point.
    .replace(unchecked === 'amount' ? /[。,、]/g : /[。、]/g, '.')
  if (!unchecked) return text
  const first = text.indexOf('.')
  return text.replace(/\D/g, (mark, place) => (place === first ? mark : '')).replace(/^\./, '0.')
}

/** The keyboard for numbers has no minus on an iPhone. */
export const signedKeyboard = (): string =>
  /iPhone|iPad/.test(navigator.userAgent) ? 'text' : 'decimal'

function takeNumber(event: Event): void {
  const field = event.target as HTMLInputElement
  const { value, selectionStart } = field
  // Keyboards that compose put their text in as a whole at the end, beside whatever the field was given meanwhile. All hear of it
  // then once more.
  if (!field.matches(NUMBERS) || (event as InputEvent).isComposing) return
  // So that a check can tell it from what the server has given.
  field.dataset.typed = value
  const kind = field.inputMode === 'numeric' ? 'count' : 'amount'
  const unchecked = field.matches('[data-digits]') ? kind : undefined
  const read = (typed: string) => numberText(typed, unchecked)
  if (read(value) === value && event.type === 'input') return
  event.stopImmediatePropagation()
  field.value = read(value)
  const caret = read(value.slice(0, selectionStart!)).length
  field.setSelectionRange(caret, caret)
  field.dispatchEvent(new Event('input', { bubbles: true }))
}

/** Before anybody else hears of it. */
export function watchNumbers(): void {
  for (const type of ['input', 'compositionend']) document.addEventListener(type, takeNumber, true)
}
