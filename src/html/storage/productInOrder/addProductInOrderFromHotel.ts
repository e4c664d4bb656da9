// Linen that a customer gives back comes into a storage, if wanted with a work order that collects it.
import { ReadingPart } from '#blocks/reading'
import { part, RecordForm, toggle } from '#blocks/recordScreen'
import { ProductReader, readLines } from '#business/chips/reading'
import { customerChoice } from '#business/companies/customerChoice'
import { type ReceiptForm, receiptNoteField, storageField } from '#business/storages/receiving'
import { initWindowReady, t } from '#runtime'

/**
 * Reads the chips that come back and saves them with a storage, a customer and a switch for the
 * work order. The reading is tested in two places: the reader can refuse a result by its
 * `notStorageQty`, and the part's check wants at least one code.
 */
const text = (key: string) => t(`addProductInOrderFromHotel.${key}`)

initWindowReady({
  plusReady() {
    const linen = new ReadingPart({
      make: (place, onChange) =>
        new ProductReader(place, {
          onChange,
          noProducts: text('msgNoTag'),
          // One such piece is enough for a refusal; 0 gives undefined, which means none.
          refuse: ({ notStorageQty }) => (notStorageQty > 0 ? text('msgHasUnknownTag') : undefined),
        }),
      // Gives the same text as `noProducts` above, so an empty reading is explained alike in both
      // places.
      check: ({ reader }) => (reader.codes.length ? undefined : text('msgNoTag')),
      fields: ({ reader }) => ({ chipIds: reader.codes.join(), devName: reader.deviceId }),
      view: (products) => readLines(products),
    })
    new RecordForm<ReceiptForm>({
      fields: [
        storageField(),
        ...customerChoice<ReceiptForm>({ text }),
        part(linen),
        toggle('genWorkOrderFlag', text('lblMakeWorkOrder')),
        receiptNoteField(),
      ],
      save: '/storage/productInOrder/ajax/saveProductInOrderFromHotel',
    })
  },
})
