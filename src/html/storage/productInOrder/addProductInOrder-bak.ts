// New linen of one product, with its chip codes typed.
import { typedCodes } from '#blocks/reading'
import { lines, picked, RecordForm } from '#blocks/recordScreen'
import {
  priceField,
  type ReceiptForm,
  receiptNoteField,
  storageField,
} from '#business/storages/receiving'
import { initWindowReady, t } from '#runtime'

// Builds a form in which chip codes are typed as text. `typedCodes` parses that text for two
// callers: the check takes its fault, and the save takes its codes.
initWindowReady({
  plusReady() {
    const form: RecordForm<ReceiptForm> = new RecordForm<ReceiptForm>({
      fields: [
        storageField(),
        picked('productId', t('addProductInOrderByBle.lblProductName'), {
          from: 'product',
          shows: 'productName',
          required: true,
        }),
        priceField(),
        lines('chipIds', t('receiving.lblChips'), { required: true }),
        receiptNoteField(),
      ],
      save: '/storage/productInOrder/ajax/saveProductInOrder',
      check: ({ chipIds }) => typedCodes(chipIds).fault,
      // The text is parsed again from the form's present values, so the codes sent come from the
      // same parser as the check. They are joined with commas.
      more: () => ({ propertyDef: '[]', chipIds: typedCodes(form.values.chipIds).codes.join() }),
      savedText: '',
    })
  },
})
