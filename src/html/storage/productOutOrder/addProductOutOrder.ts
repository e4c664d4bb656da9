// Goods leave a storage for a customer and are counted by hand.
import { part, picked, RecordForm, unseen } from '#blocks/recordScreen'
import { customerChoice } from '#business/companies/customerChoice'
import { notesOf } from '#business/deliveryNotes'
import { type NoteForm, remarkField, stockLines } from '#business/deliveryNotes/form'
import { initWindowReady, t, turnTo } from '#runtime'

/**
 * Puts counted lines of stock into a form, saves them as one note and then turns to the notes of
 * the chosen storage. Lines and form need each other: the form takes the lines as a part, and the
 * lines ask the form for its storage.
 */
const text = (key: string) => t(`addProductOutOrder.${key}`)

initWindowReady({
  plusReady() {
    const goods = stockLines({
      addText: text('btnAddProduct'),
      tooMuch: text('msgQtyError'),
      // This has to be a function: `form` is a constant declared further down, and reading it at
      // this point would throw. It also gives the storage chosen at the time of the call.
      storageId: () => form.values.storageId,
      hasPrice: true,
    })
    const form: RecordForm<NoteForm> = new RecordForm<NoteForm>({
      fields: [
        unseen('sourceType', { preset: 0 }),
        picked('storageId', text('lblStorageName'), {
          from: 'storage',
          shows: 'storageName',
          required: true,
        }),
        ...customerChoice<NoteForm>({ text, required: true }),
        part(goods),
        remarkField(),
      ],
      save: '/company/contractOrderInfo/ajax/saveManualContractOrderInfo',
      // The list that was left may be another storage's.
      goOn: () => turnTo(notesOf(form.values.storageId)),
    })
  },
})
