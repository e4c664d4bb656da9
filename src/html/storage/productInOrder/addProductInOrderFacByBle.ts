// A linen maker books in what it has made, one batch after the other.
import { picked, RecordForm, unseen } from '#blocks/recordScreen'
import {
  alreadyKnown,
  chipPart,
  priceField,
  type ReceiptForm,
  receiptNoteField,
} from '#business/storages/receiving'
import { alert } from '#kit'
import { initWindowReady, t } from '#runtime'

/**
 * Saves chips for one product template, then lets the answer decide how to go on. If
 * `alreadyKnown` gives undefined, the form reports success and goes on with `same`; if it gives a
 * count, the text names that count and no next step is given.
 */
const text = (key: string) => t(`addProductInOrderByBle.${key}`)

initWindowReady({
  plusReady() {
    new RecordForm<ReceiptForm>({
      fields: [
        unseen('storageId'),
        picked('productId', text('lblProductName'), {
          from: 'template',
          shows: 'productName',
          required: true,
        }),
        priceField(),
        chipPart(),
        receiptNoteField(),
      ],
      save: '/storage/productInOrder/ajax/saveProductInOrderFac',
      savedText(saved) {
        const count = alreadyKnown(saved)
        return count === undefined ? t('common.msgSaveSuccess') : t('receiving.msgKnown', { count })
      },
      // This is the same test as in `savedText`. The two have to change together, or the message
      // and the next step would disagree.
      next: (saved) => (alreadyKnown(saved) === undefined ? 'same' : undefined),
      tellRefusal: (message) => alert(t('receiving.msgRefused') + message),
    })
  },
})
