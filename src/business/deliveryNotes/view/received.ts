// A note as its receiver knows it, with the receipt that is to be signed.
import { type Field, text } from '#blocks/recordScreen'
import type { ContractInfo } from '#business/contracts'
import type { ContractOrderInfo } from '#business/deliveryNotes'
import { type Answer, t } from '#runtime'
import { goodsField } from './goodsField'
import { mergedField } from './mergedField'

export interface ReceivedNote extends ContractOrderInfo {
  /** The receipt; absent until somebody has drawn it up. */
  contractInfo?: ContractInfo
}

/** How it is loaded. */
export const receivedNote = {
  load: '/company/contractOrderInfo/ajax/loadContractOrderInfoForCustomer',
  take: ({ data, extra }: Answer): ReceivedNote => ({ ...data, contractInfo: extra?.contractInfo }),
}

const label = (key: string) => t(`receivedNote.${key}`)

/** `receivedText` names how much has arrived, where that is to be seen. */
export const receivedFields = (receivedText?: string): Field<ReceivedNote>[] => [
  text('comName', label('lblComName')),
  text('orderDate', label('lblOrderDate')),
  text('totalQty', label('lblTotalQty')),
  text('orderStateName', label('lblOrderState')),
  mergedField(),
  ...(receivedText ? [text<ReceivedNote>('receivedQty', receivedText)] : []),
  text('note', t('common.lblNote')),
  goodsField(label('lblGoods'), label('thOrdered')),
]
