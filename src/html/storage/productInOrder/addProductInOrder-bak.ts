// New linen of one product, with its chip codes typed.
import { lines, picked, RecordForm } from '#blocks/recordScreen'
import {
  findNewLinen,
  noteField,
  priceField,
  type ReceiptForm,
  seenInList,
  storageField,
} from '#business/storages/receiving'
import { initWindowReady, t } from '#runtime'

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
        noteField(),
      ],
      save: '/storage/productInOrder/ajax/saveProductInOrder',
      // People put each code on a line of its own, or whatever they like between them.
      more: () => ({
        propertyDef: '[]',
        chipIds: form.values.chipIds?.match(/[a-z\d]+/gi)?.join(),
      }),
      savedText: '',
      repeats: seenInList(undefined, findNewLinen),
    })
  },
})
