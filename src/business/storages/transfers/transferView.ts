// One transfer, and its next step: the goods leave their storage, or arrive in the other.
import { lineTable } from '#blocks/record'
import { type Field, RecordView, text } from '#blocks/recordScreen'
import type { StorageTransferOrderInfo } from '#business/storages'
import { alert } from '#kit'
import { fireReloadList, isCode, type SaveOptions, save, t } from '#runtime'

const say = (key: string) => t(`showStorageTransferOrderInfo.${key}`)

interface TransferStep extends Pick<SaveOptions<unknown>, 'url' | 'type'> {
  /** The state in which it is to be taken. */
  from: StorageTransferOrderInfo['orderState']
  button: string
  question: string
  done: string
  /** What is sent besides the transfer's id. */
  fields?: object
  showsState?: boolean
}

const fields = (showsState?: boolean): Field<StorageTransferOrderInfo>[] => [
  text('outStorageName', say('lblOutStorageName')),
  text('inStorageName', say('lblInStorageName')),
  ...(showsState ? [text<StorageTransferOrderInfo>('orderStateName', say('lblOrderState'))] : []),
  {
    label: say('lblProducts'),
    look: 'wide',
    read: (_, { storageTransferOrderDetailList }) =>
      lineTable(storageTransferOrderDetailList ?? [], [
        { title: t('common.thProduct'), value: ({ productName }) => productName },
        { title: t('common.thQty'), kind: 'count', value: ({ qty }) => qty },
      ]),
  },
  text('note', t('common.lblNote')),
]

export function showTransfer(step: TransferStep): void {
  const { url, type, from, question, done, showsState } = step
  const view = new RecordView<StorageTransferOrderInfo>({
    fields: fields(showsState),
    load: '/storage/storageTransferOrderInfo/loadStorageTransferOrderInfo',
    actions: [
      {
        text: say(step.button),
        isMain: true,
        when: ({ orderState }) => isCode(orderState, from),
        async tap({ id }, button) {
          const data = { id, ...step.fields }
          const saved = await save({
            ...{ url, type, button, data },
            question: say(question),
            // Somebody else may have been faster.
            afterRefusal: () => view.load(),
          })
          if (!saved) return
          fireReloadList()
          await alert(say(done))
          await view.load()
        },
      },
    ],
  })
}
