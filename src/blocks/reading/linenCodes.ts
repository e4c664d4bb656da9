// Which codes are those of chips in linen.
import { t } from '#runtime'

/** Chips in other things have shorter or longer codes. */
export const isLinen = (code: string) => code.length >= 12 && code.length <= 36

/** Shorter than this it is a word, or the number of a line. */
const HALF_A_CODE = 6

/** Digits in groups, as codes stand on labels. */
const groups = /\b[\dA-F]{2,8}(?:[ -][\dA-F]{2,8})+\b/g
const joined = (text: string) => text.replace(/[ -]/g, '')
const joinCode = (text: string) => (joined(text).length === 24 ? joined(text) : text)

/**
 * The codes in what somebody has typed or pasted, whatever stands between them; and why that can't be used, if so: no
 * piece may be left out unnoticed. Beside a code may stand words, dates and the numbers of orders.
 */
export function typedCodes(text = ''): { codes: string[]; fault?: string } {
  const codes = new Set<string>()
  const damaged: string[] = []
  for (const line of text.toUpperCase().split(/[\n,;，；、]/)) {
    const pieces = line.replace(groups, joinCode).match(/[A-Z\d]+/g) ?? []
    const numbers = pieces.filter((piece) => /^[\dA-F]+$/.test(piece))
    const whole = numbers.filter(isLinen)
    for (const code of whole) codes.add(code)
    const rest = whole.length
      ? numbers.filter((piece) => piece.length >= HALF_A_CODE && !isLinen(piece))
      : pieces.filter((piece) => /\d/.test(piece))
    if (rest.join('').length >= HALF_A_CODE) damaged.push(...rest)
  }
  const found = { codes: [...codes] }
  if (damaged.length)
    return { ...found, fault: t('reader.msgNoCode', { codes: damaged.join(' ') }) }
  return codes.size ? found : { ...found, fault: t('common.msgNotTag') }
}
