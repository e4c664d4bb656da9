// Fields whose text is replaced by what is typed next, as a count is. Who goes there finds all of it selected; only a
// tap after typing sets the caret.

/** The field that was tapped with nothing typed yet. */
let tapped: EventTarget | undefined

const isSelected = ({ value, selectionStart, selectionEnd }: HTMLInputElement): boolean =>
  selectionStart === 0 && selectionEnd === value.length

/** For a field's `focus`, `mousedown` and `mouseup`, or for those of its surroundings. */
export function selectWhole(event: Event): void {
  const field = event.target
  if (!(field instanceof HTMLInputElement)) return
  if (event.type === 'mousedown') {
    tapped = field !== document.activeElement || isSelected(field) ? field : undefined
    return
  }
  if (event.type === 'mouseup') {
    if (field !== tapped) return
    // The browser would now set the caret.
    event.preventDefault()
  }
  field.select()
}
