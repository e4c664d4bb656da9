import type { Field } from '#blocks/recordScreen'
import { type ContractOrderInfo, mergedInto } from '#business/deliveryNotes'
import { t } from '#runtime'

/** Which note this one has become a part of: nothing can be done with the part any more. */
export const mergedField = <T extends Pick<ContractOrderInfo, 'mergeToOrderId'>>(): Field<T> => ({
  label: t('deliveryNotes.lblMergedInto'),
  read: (_, note) => mergedInto(note),
})
