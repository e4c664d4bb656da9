// Codes of delivery notes in words, and names that the server wraps in markup.
import { t } from '#runtime'
import type { ContractOrderInfo } from './note'
import { isByHand } from './rules'

/** What the goods leave for, as choices for a query. */
export const noteTypes = () =>
  [0, 1, 2, 3].map((value) => ({ value, text: t(`deliveryNotes.optOrderType${value}`) }))

/** How far a note has come, in the order in which it goes. */
export const noteStates = () =>
  [0, 1, 3, 2, 4].map((value) => ({ value, text: t(`listProductOutOrder.opt${value}`) }))

export const sourceText = (note: Pick<ContractOrderInfo, 'sourceType'>): string =>
  t(isByHand(note) ? 'deliveryNotes.txtByHand' : 'deliveryNotes.txtByDevice')

/** Some names of products come with markup, of which only the text counts. Line breaks stay. */
export function plainText(markup: string | null | undefined): string {
  if (!markup?.includes('<') && !markup?.includes('&')) return markup ?? ''
  const { body } = new DOMParser().parseFromString(markup, 'text/html')
  for (const element of body.querySelectorAll('br, p, div, li')) element.after('\n')
  for (const element of body.querySelectorAll('script, style')) element.remove()
  return body.textContent.trim().replace(/\s*\n\s*/g, '\n')
}
