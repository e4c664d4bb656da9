// An older way to send linen out: its chips are read, and what goes out is counted by hand.
import { ReadingPart } from '#blocks/reading'
import { part, RecordForm, unseen } from '#blocks/recordScreen'
import { ProductReader } from '#business/chips/reading'
import { customerChoice } from '#business/companies/customerChoice'
import {
  askBeforeOut,
  type NoteForm,
  outcomeText,
  remarkField,
  stockLines,
} from '#business/deliveryNotes/form'
import { initWindowReady, t, UrlParam } from '#runtime'

/**
 * Sends two separate things on one note: the codes of the chips that were read, and the lines of
 * goods that were counted by hand. Neither is worked out from the other here, and each is a part
 * of its own in the form.
 */
const text = (key: string) => t(`countedOut.${key}`)
const label = (key: string) => t(`addProductOutOrderByBle.${key}`)

initWindowReady({
  plusReady() {
    const noProducts = label('msgHasNoProduct')
    const linen = new ReadingPart<ProductReader>({
      make: (place, onChange) => new ProductReader(place, { onChange, noProducts }),
      // This asks for product lines and not for codes, so chips that were read but gave no line do
      // not pass.
      check: ({ lines }) => (lines.length ? undefined : noProducts),
      fields: ({ reader }) => ({ chipIds: reader.codes.join() }),
    })
    const counted = stockLines({
      addText: text('btnAddProduct'),
      tooMuch: text('msgQtyError'),
      // The storage comes from the page's address, as the form's own `storageId` is unseen and the
      // user has no field to choose another.
      storageId: () => UrlParam.param('storageId'),
    })
    new RecordForm<NoteForm>({
      fields: [
        unseen('storageId'),
        unseen('sourceType', { preset: 1 }),
        ...customerChoice<NoteForm>({ text: label }),
        part(linen),
        part(counted),
        remarkField(),
      ],
      save: '/company/contractOrderInfo/ajax/saveContractOrderInfo',
      questions: askBeforeOut(),
      more: () => ({ confirmOutFlag: '' }),
      savedText: outcomeText(text('msgSaved')),
    })
  },
})
