/** What a number field makes of the keys: digits and one point, also as Chinese keyboards write them. */
export function numberText(typed: string): string {
  const text = typed.normalize('NFKC').replace(/[。,、]/g, '.')
  const [whole = '', ...decimals] = text.replace(/[^\d.]/g, '').split('.')
  const number = [whole, ...(decimals.length ? [decimals.join('')] : [])].join('.')
  // A point alone is no number.
  return number === '.' ? '0.' : number
}
