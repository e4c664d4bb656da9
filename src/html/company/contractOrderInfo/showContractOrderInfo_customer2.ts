// A delivery note, for the washing company that gets the goods: it books them into a storage, by their chips or all at once.
import { RecordView } from '#blocks/recordScreen'
import { canBookIn } from '#business/deliveryNotes'
import { type ReceivedNote, receivedFields, receivedNote } from '#business/deliveryNotes/view'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'
import { bookingSheet } from './bookingSheet'
import { readBooking } from './readBooking'

const text = (key: string) => t(`receivedNote.${key}`)

initWindowReady({
  plusReady() {
    // The sender may have taken the note back.
    const show = () => view.loadOrLeave()
    const read = readBooking(show)
    const all = bookingSheet({
      title: text('dlgAll'),
      url: '/storage/productInOrder/ajax/saveAllFromContractOrder',
      question: text('askAll'),
      show,
    })
    const when = (_: unknown, note: ReceivedNote) => canBookIn(note)
    const view = new RecordView<ReceivedNote>({
      ...receivedNote,
      fields: [
        ...receivedFields(text('lblBookedQty')),
        {
          label: text('lblLog'),
          look: 'wide',
          read: (_, { logList }) =>
            logList?.length &&
            html`${logList.map(
              ({ createTime, note }) => html`<p><small>${createTime}</small><br />${note}</p>`,
            )}`,
        },
      ],
      actions: [
        { text: text('btnAll'), id: 'btnBookAll', when, tap: all.open },
        {
          text: text('btnScan'),
          id: 'btnBookRead',
          isMain: true,
          when,
          tap: (_, _button, note) => read(note),
        },
      ],
    })
  },
})
