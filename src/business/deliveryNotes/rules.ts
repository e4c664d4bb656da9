// What may be done with a delivery note, by whom and when. The server decides in the end; screens offer what has a chance.
import type { ContractInfo } from '#business/contracts'
import { getLoginStaffId, isCode, isWasher, isZero, t } from '#runtime'
import type { ContractOrderInfo } from './note'

type With<Field extends keyof ContractOrderInfo> = Pick<ContractOrderInfo, Field>

export const isByHand = ({ sourceType }: With<'sourceType'>): boolean => isZero(sourceType)

// Those who issue it

/** The note that this one has become a part of. Only that one is billed and received, or it would happen twice. */
export const mergedInto = ({ mergeToOrderId }: With<'mergeToOrderId'>): number | undefined =>
  Number(mergeToOrderId) || undefined

type Progress = With<'orderState' | 'orderType'>

/** On the list of a storage. */
export const canDelete = (note: Progress): boolean =>
  !isCode(note.orderState, 4) && !isCode(note.orderType, 2)

/** For a customer or another storage, and nobody has taken it out yet. */
const isWaiting = (note: Progress): boolean => isZero(note.orderState) && !(note.orderType >= 2)

export const canMerge = (note: Progress & With<'mergeToOrderId'>): boolean =>
  isWaiting(note) && !mergedInto(note)

/** On the list of all storages, where nobody takes back what is on its way. */
export const canDeleteUnsent = isWaiting

/** Why these, each of which can be merged, can't become one note before they leave; nothing when they can. */
export function whyNotMerged(
  notes: With<'sourceType' | 'cusComId' | 'cusDeptId'>[],
): string | undefined {
  const owners = new Set(notes.map((note) => `${note.cusComId}/${Number(note.cusDeptId) || 0}`))
  if (notes.some(isByHand)) return t('deliveryNotes.msgByHand')
  if (owners.size > 1) return t('listProductOutOrder.msgNotSameCus')
  return notes.length < 2 ? t('listProductOutOrder.msgNeedMoreOrder') : undefined
}

/** Drivers of a washing company claim what they take out. */
export const canClaim = (note: With<'staffId' | 'orderState'>): boolean =>
  isWasher() && (!Number(note.staffId) || isZero(note.orderState))

export const canHandBack = (note: With<'staffId' | 'orderState'>): boolean =>
  isCode(note.orderState, 1) && isCode(note.staffId, Number(getLoginStaffId()))

/** Whether there is a sheet for the customer to sign. */
export const hasSheet = ({ orderState }: With<'orderState'>): boolean =>
  isWasher() && !isZero(orderState)

/** Whether a work order can be made for the washing fee. */
export const canBill = (note: With<'orderState' | 'feeFlag' | 'mergeToOrderId'>): boolean =>
  !mergedInto(note) && hasSheet(note) && !isCode(note.feeFlag, 1)

export const canRevoke = (
  { contractState }: With<'contractState'>,
  contract: ContractInfo | undefined,
): boolean => !!contract && (isCode(contractState, 1) || isCode(contractState, 3))

// Those who receive it

/** What a hotel can do about its receipt: sign it, or look at what was signed. */
export function receiptOf(
  note: Progress & With<'mergeToOrderId'>,
  contract: Pick<ContractInfo, 'contractState'> | undefined,
): 'toSign' | 'signed' | undefined {
  const { orderType, orderState } = note
  if (mergedInto(note) || isCode(orderType, 1) || isCode(orderState, 4)) return undefined
  if (!isCode(contract?.contractState, 3)) return 'toSign'
  return isCode(orderType, 3) ? undefined : 'signed'
}

/** A washing company books what a maker sent into a storage, all at once or bit by bit. */
export const canBookIn = (
  note: With<'orderState' | 'totalQty' | 'receivedQty' | 'mergeToOrderId'>,
): boolean =>
  !mergedInto(note) &&
  !isCode(note.orderState, 3) &&
  !isCode(note.orderState, 4) &&
  Number(note.totalQty) > (Number(note.receivedQty) || 0)
