/*
 * Holds what the forms for delivery notes share: their type, the remark, and the answers that set
 * confirmOutFlag.
 */
import { type Field, lines } from '#blocks/recordScreen'
import type { ContractOrderInfo } from '#business/deliveryNotes'
import { t } from '#runtime'

/**
 * The goods are left out because the line forms send them themselves.
 */
export type NoteForm = Omit<ContractOrderInfo, 'contractOrderDetailList' | 'logList'> & {
  confirmOutFlag: string
}

export const remarkField = (): Field<NoteForm> => lines('note', t('common.lblNote'), { max: 200 })

/** Some pieces need the user's word before they go out. */
export const askBeforeOut = () => ({
  '-3': [
    { text: t('addProductOutOrderByBle.txtAllow'), fields: { confirmOutFlag: 1 } },
    { text: t('addProductOutOrderByBle.txtDisAllow'), fields: { confirmOutFlag: 2 } },
    { text: t('addProductOutOrderByBle.txtCancel') },
  ],
})
