import type { Deletion } from '#blocks/list'
import type { ContractOrderInfo } from '#business/deliveryNotes'
import { t } from '#runtime'

/** The server may ask once more before it deletes a note. `can` says which ones a list offers it for. */
export const noteDeletion = (
  can?: (note: ContractOrderInfo) => boolean,
): Deletion<ContractOrderInfo> => ({
  url: '/company/contractOrderInfo/ajax/updateState',
  data: ({ id }) => ({ id, confirmFlag: 0 }),
  done: t('common.msgDeleteSuccess'),
  can,
})
