// The notes of all companies, for administrators of the platform: they can delete every one.
import {
  driverOf,
  noteDeletion,
  noteRow,
  sentNotes,
  sentNotesQuery,
} from '#business/deliveryNotes/list'
import { fact, initWindowReady, t } from '#runtime'

/**
 * Lists notes regardless of company, with the issuing company, the customer and the driver in each
 * row. Deletion is the usual one without a condition per note, but with a question of its own.
 */
const text = (key: string) => t(`listContractOrderInfo.${key}`)

initWindowReady({
  plusReady() {
    // Used twice on purpose: the list and the pickers of its search have to cover the same
    // companies, or the search would offer others than the list holds.
    const ofEverybody = { comId: -1 }
    sentNotes({
      params: ofEverybody,
      query: sentNotesQuery({ whose: ofEverybody }),
      row: (note) =>
        noteRow(note, {
          title: fact(text('lblOrderId'), note.id),
          lines: [
            [text('lblComName'), note.comName],
            [t('common.lblCusComName'), note.cusComName],
            [text('lblOrderDate'), note.orderDate],
            [text('lblCreateTime'), note.createTime],
            [text('lblOrderStateName'), note.orderStateName],
            [text('lblDriver'), driverOf(note)],
            [text('lblTotalQty'), note.totalQty],
          ],
          goods: note.contractOrderDetailList,
        }),
      deletion: {
        ...noteDeletion(),
        question: text('msgConfirmDelete'),
      },
    })
  },
})
