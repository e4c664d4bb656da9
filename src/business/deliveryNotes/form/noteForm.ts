// Forms that make delivery notes: what they consist of besides the customer and the goods.
import { pick } from '#blocks/form'
import { chosen, type Field, type FieldOptions, lines, unseen } from '#blocks/recordScreen'
import type { ContractOrderInfo } from '#business/deliveryNotes'
import { t } from '#runtime'

export type NoteForm = Omit<ContractOrderInfo, 'contractOrderDetailList' | 'logList'> & {
  confirmOutFlag: string
}

interface StorageFieldOptions extends Pick<FieldOptions<NoteForm>, 'required' | 'when'> {
  form: () => { values: { storageId?: string }; set(values: Record<string, string>): void }
  /** Another storage was chosen. */
  changed?: () => unknown
}

/** The storage that the goods leave. */
export const storageFields = (
  label: string,
  { form, changed, ...options }: StorageFieldOptions,
): Field<NoteForm>[] => [
  unseen('storageId'),
  chosen('storageName', label, {
    ...options,
    async open() {
      const [{ storageId, storageName }] = await pick('storage')
      form().set({ storageId: String(storageId), storageName })
      changed?.()
    },
    clear() {
      form().set({ storageId: '', storageName: '' })
      changed?.()
    },
  }),
]

export const remarkField = (): Field<NoteForm> => lines('note', t('common.lblNote'), { max: 200 })

/** Some pieces need the user's word before they go out. */
export const askBeforeOut = () => ({
  '-3': [
    { text: t('addProductOutOrderByBle.txtAllow'), fields: { confirmOutFlag: 1 } },
    { text: t('addProductOutOrderByBle.txtDisAllow'), fields: { confirmOutFlag: 2 } },
    { text: t('addProductOutOrderByBle.txtCancel') },
  ],
})
