// The lock of a button whose request is under way: it keeps a second tap from sending the same again.
import { find, type Target } from './elements'

/** A button is named by its id, with or without "#", or given itself. */
export const findButton = (button: Target) =>
  find(typeof button === 'string' && !button.includes('#') ? `#${button}` : button)

export function disableButton(button: Target, isShowLoading = true): void {
  const element = findButton(button)
  if (!element || !isButtonEnabled(element)) return
  element.setAttribute('submiting', '1')
  element.setAttribute('defValue', element.textContent || (element as HTMLInputElement).value || '')
  if (isShowLoading) setLoading(element, true)
}

export function enableButton(button: Target): void {
  const element = findButton(button)
  const text = element?.getAttribute('defValue')
  if (!element || isButtonEnabled(element)) return
  element.removeAttribute('submiting')
  setLoading(element, false)
  if (element instanceof HTMLInputElement) element.value = text!
  // Writing the same text again would only lose an icon that stands beside it.
  else if (element.textContent !== text && !isDrawn(element)) element.textContent = text!
}

/** A template keeps its places in an element by comments; it has drawn the text that belongs there now. */
const isDrawn = (element: HTMLElement): boolean =>
  [...element.childNodes].some((node) => node.nodeType === Node.COMMENT_NODE)

export const isButtonEnabled = (button: Target): boolean =>
  !findButton(button)?.getAttribute('submiting')

/** Does it, unless the button is still held by what was begun with it before; holds the button meanwhile. */
export async function whileLocked<T>(
  button: Target,
  work: () => Promise<T>,
): Promise<T | undefined> {
  if (!isButtonEnabled(button)) return undefined
  disableButton(button)
  try {
    return await work()
  } finally {
    enableButton(button)
  }
}

function setLoading(element: HTMLElement, isLoading: boolean): void {
  element.setAttribute('aria-busy', String(isLoading))
  ;(element as HTMLButtonElement).disabled = isLoading
}
