// One transfer, and its next step: the goods leave their storage, or arrive in the other.
import { lineTable } from '#blocks/record'
import { type Field, RecordView, text } from '#blocks/recordScreen'
import type { StorageTransferOrderInfo } from '#business/storages'
import { alert } from '#kit'
import { isCode, type SaveOptions, save, t } from '#runtime'

const label = (key: string) => t(`showStorageTransferOrderInfo.${key}`)

/**
 * `url`, `type` and `question` are handed on to `save` as they are; the other members are used up
 * by the screen itself.
 */
interface TransferStep extends Pick<SaveOptions<unknown>, 'url' | 'type' | 'question'> {
  /** The state in which it is to be taken. */
  from: StorageTransferOrderInfo['orderState']
  text: string
  done: string
  /** What is sent besides the transfer's id. */
  fields?: object
}

/**
 * A function rather than a constant, so the words are looked up when a screen asks for the step.
 * For transfer 7 the data sent is `{ id: 7, orderState: 1 }`.
 */
export const sendingOut = (): TransferStep => ({
  from: 0,
  text: label('btnSendOut'),
  question: label('msgConfirmOut'),
  done: label('msgOut'),
  url: '/storage/storageTransferOrderInfo/updateOrderState',
  type: 'get',
  fields: { orderState: 1 },
})

/**
 * It has no `fields`, so the id is all that is sent, and no `type`, which leaves that choice to
 * `save`.
 */
export const bookingIn = (): TransferStep => ({
  from: 1,
  text: label('btnBookIn'),
  question: label('msgConfirmIn'),
  done: label('msgIn'),
  url: '/storage/productInOrder/ajax/saveFromTransferOrder',
})

const transferFields = (showsState: boolean): Field<StorageTransferOrderInfo>[] => [
  text('outStorageName', label('lblOutStorageName')),
  text('inStorageName', label('lblInStorageName')),
  ...(showsState ? [text<StorageTransferOrderInfo>('orderStateName', label('lblOrderState'))] : []),
  {
    label: label('lblProducts'),
    look: 'wide',
    read: (_, { storageTransferOrderDetailList }) =>
      lineTable(storageTransferOrderDetailList ?? [], [
        { title: t('common.thProduct'), value: ({ productName }) => productName },
        { title: t('common.thQty'), kind: 'count', value: ({ qty }) => qty },
      ]),
  },
  text('note', t('common.lblNote')),
]

/**
 * Rest destructuring leaves in `change` just what `save` needs, so the button's words and the
 * expected state aren't passed to it.
 */
export function showTransfer(
  { from, text, done, fields, ...change }: TransferStep,
  { showsState = false } = {},
): void {
  const view = new RecordView<StorageTransferOrderInfo>({
    fields: transferFields(showsState),
    load: '/storage/storageTransferOrderInfo/loadStorageTransferOrderInfo',
    actions: [
      {
        text,
        isMain: true,
        // A record without a state counts as 0: it can be sent out, but not booked in.
        when: ({ orderState }) => isCode(orderState ?? 0, from),
        async tap({ id }, button) {
          const data = { id, ...fields }
          // `button` and `afterRefusal` come after the spread, so a step can't replace them.
          const saved = await save({ ...change, data, button, afterRefusal: view.loadOrLeave })
          if (!saved) return
          await alert(done)
          // Loaded only after the message is closed. The new state then decides whether the button
          // stays: a step from 0 isn't offered at state 1.
          await view.load()
        },
      },
    ],
  })
}
