// A value that doesn't fit beside its label goes beneath it: names, account numbers and codes are checked by eye. One that
// is longer still is told whole beneath its field.

/** What each field held when it was looked at, and on how wide a screen. */
const fitted = new WeakMap<HTMLInputElement, string>()

const rowOf = (field: Element) => field.closest<HTMLElement>('.row')!
const isCut = ({ scrollWidth, clientWidth }: HTMLInputElement) => scrollWidth > clientWidth

export function fitFields(fields: Iterable<HTMLInputElement>): void {
  const now = ({ value }: HTMLInputElement) => `${innerWidth} ${value}`
  const changed = [...fields].filter((each) => each.clientWidth && fitted.get(each) !== now(each))
  for (const field of changed) {
    fitted.set(field, now(field))
    rowOf(field).classList.remove('below')
    delete rowOf(field).dataset.whole
  }
  const cut = changed.filter(isCut)
  for (const field of cut) rowOf(field).classList.add('below')
  for (const field of cut.filter(isCut)) rowOf(field).dataset.whole = field.value
}
