// New linen of one product comes into a storage of a washing company, and its chips become known.
import { pick } from '#blocks/form'
import { chosen, RecordForm, unseen } from '#blocks/recordScreen'
import {
  alreadyKnown,
  chipPart,
  priceField,
  type ReceiptForm,
  receiptNoteField,
  storageField,
} from '#business/storages/receiving'
import { initWindowReady, t } from '#runtime'

/**
 * Books chips in for one product that is chosen from a picker. The choice fills the unseen fields
 * along with the name that is shown, so id, spec, color and unit belong to the same product. If
 * the answer to the save reports chips that were known before, the saved text tells so.
 */
const text = (key: string) => t(`addProductInOrderByBle.${key}`)

initWindowReady({
  plusReady() {
    new RecordForm<ReceiptForm>({
      fields: [
        storageField(),
        chosen('productName', text('lblProductName'), {
          required: true,
          async open(form) {
            const [product] = await pick('product', { params: { useChannel: 0 } })
            const { productName, spec, color, unit, refSysProductId, price } = product
            // `||` also passes over an empty id, so such a choice falls back to its own
            // `productId`.
            const productId = product.refProductId || product.productId
            form.set({ productId, productName, spec, color, unit, refSysProductId, price })
          },
        }),
        unseen('productId'),
        unseen('refSysProductId'),
        unseen('color'),
        unseen('spec'),
        unseen('unit'),
        priceField(),
        chipPart(({ deviceId }) => ({ devName: deviceId })),
        receiptNoteField(),
      ],
      save: '/storage/productInOrder/ajax/saveProductInOrder',
      more: () => ({ propertyDef: '[]' }),
      savedText(saved) {
        // The test is for undefined and not for any falsy value, so a 0 would still be told.
        const known = alreadyKnown(saved)
        return known === undefined ? '' : text('msgHasInTip') + known
      },
    })
  },
})
