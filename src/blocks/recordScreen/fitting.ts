// A value that doesn't fit beside its label goes beneath it: names, account numbers and codes are checked by eye.

/** What each field held when it was looked at. */
const fitted = new WeakMap<HTMLInputElement, string>()

const rowOf = (field: Element) => field.closest('.row')!.classList

export function fitFields(fields: Iterable<HTMLInputElement>): void {
  const changed = [...fields].filter((each) => each.clientWidth && fitted.get(each) !== each.value)
  for (const field of changed) {
    fitted.set(field, field.value)
    rowOf(field).remove('below')
  }
  const cut = changed.filter(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth)
  for (const field of cut) rowOf(field).add('below')
}
