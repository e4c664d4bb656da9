// What is needed where screens are used by keys, or with a keyboard over their lower half.

/** Fields whose value is chosen open by a tap, and by the keys that press a button. */
function openChosen(event: KeyboardEvent): void {
  const field = event.target as Element
  if (!field.matches('input[readonly]') || ![' ', 'Enter'].includes(event.key)) return
  // Enter would send the form.
  event.preventDefault()
  ;(field as HTMLElement).click()
}

/**
 * The browser brings the next field into sight, and doesn't know of the bars that lie over the lower edge. It scrolls before
 * anybody hears of the new field, so the style has to know of them by then.
 */
function measureBars({ target }: FocusEvent): void {
  const layerOf = (element: Element) => element.closest('.layer')
  const height = [...document.querySelectorAll<HTMLElement>('.actions, .bottom-bar')]
    .filter((bar) => layerOf(bar) === layerOf(target as Element))
    .reduce((sum, { offsetHeight }) => sum + offsetHeight, 8)
  document.documentElement.style.setProperty('--over-bars', `${height}px`)
  // Of these it only looks after the line in which one writes.
  if (target instanceof HTMLTextAreaElement) target.scrollIntoView({ block: 'nearest' })
}

export function watchKeyboard(): void {
  document.addEventListener('keydown', openChosen)
  document.addEventListener('focusin', measureBars)
}
