/** Digits and one point, also as Chinese keyboards write them. */
export function numberText(typed: string): string {
  const text = typed.normalize('NFKC').replace(/[。,、]/g, '.')
  const [whole = '', ...decimals] = text.replace(/[^\d.]/g, '').split('.')
  const number = [whole, ...(decimals.length ? [decimals.join('')] : [])].join('.')
  // A point alone is no number.
  return number === '.' ? '0.' : number
}

/**
 * What a number field makes of the keys, for its `input` and its `compositionend`. Nothing while the keyboard composes: it
 * puts its text in as a whole at the end, beside whatever the field was given meanwhile.
 */
export const typedNumber = (event: Event): string | undefined =>
  (event as InputEvent).isComposing
    ? undefined
    : numberText((event.target as HTMLInputElement).value)
