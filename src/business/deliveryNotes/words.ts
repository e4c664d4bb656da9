// Codes of delivery notes in words.
import { isCode, t } from '#runtime'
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

/** Whether what it delivers counts for the washing fee. */
export const feeText = ({ feeFlag }: Pick<ContractOrderInfo, 'feeFlag'>): string =>
  t(isCode(feeFlag, 1) ? 'common.txtYes' : 'common.txtNo')
