// Which codes are those of chips in linen.
import { t } from '#runtime'

/** Chips in other things have shorter or longer codes. */
export const isLinen = (code: string) => code.length >= 12 && code.length <= 36

/** Shorter than this it is a word, or the number of a line. */
const HALF_A_CODE = 6

/** The codes in what somebody has typed or pasted, whatever stands between them; and why that can't be used, if so. */
export function typedCodes(text = ''): { codes: string[]; fault?: string } {
  const pieces = [...new Set(text.match(/[a-z\d]+/gi))]
  const codes = pieces.filter(isLinen)
  const damaged = pieces.filter((piece) => piece.length >= HALF_A_CODE && !isLinen(piece))
  if (damaged.length) return { codes, fault: t('reader.msgNoCode', { codes: damaged.join(' ') }) }
  return codes.length ? { codes } : { codes, fault: t('common.msgNotTag') }
}
