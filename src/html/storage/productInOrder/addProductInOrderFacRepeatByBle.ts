// Linen comes into a maker's storage again. The server tells what it is; where it doesn't know, the user can.
import { ReadingPart } from '#blocks/reading'
import { part, picked, RecordForm } from '#blocks/recordScreen'
import { OneProduct, ProductReader, warnOfOneProduct } from '#business/chips/reading'
import { alreadyKnown, type ReceiptForm, receiptNoteField } from '#business/storages/receiving'
import { alert, nothing } from '#kit'
import { initWindowReady, t } from '#runtime'

// Reads chips, settles on the one product that they belong to and books them into a chosen
// storage. The reader holds the codes, while `OneProduct` works on the same reader, holds the
// product and draws the view. Both are made in `make`, and `fields` later joins codes and product
// for the save.
initWindowReady({
  plusReady() {
    // Stays undefined until `make` has run, which is why `fields` and `view` each have a fallback.
    let kind: OneProduct | undefined
    const linen = new ReadingPart({
      make(place, onChange) {
        const noProducts = t('chips.msgNoProduct')
        const products = new ProductReader(place, {
          onChange,
          noProducts,
          warn: warnOfOneProduct,
        })
        kind = new OneProduct(products, { canChoose: true, counts: true })
        return products
      },
      fields: ({ reader }) => {
        const { sysProductId, productName } = kind?.product ?? {}
        // The call names products by their templates.
        const template = sysProductId ? { productId: sysProductId } : {}
        // With the codes A and B and a `sysProductId` of 7 this gives the `chipIds` "A,B" and the
        // `productId` 7. Without a `sysProductId` the key `productId` is left out altogether, not
        // sent as empty.
        return { chipIds: reader.codes.join(), ...template, productName }
      },
      view: () => kind?.view() ?? nothing,
    })
    new RecordForm<ReceiptForm>({
      fields: [
        picked('storageId', t('addProductInOrderByBle.lblStorageName'), {
          from: 'storage',
          shows: 'storageName',
          required: true,
        }),
        part(linen),
        receiptNoteField(),
      ],
      save: '/storage/productInOrder/ajax/saveProductInOrderFac',
      savedText(saved) {
        const count = alreadyKnown(saved)
        return count === undefined ? '' : t('receiving.msgKnown', { count })
      },
      tellRefusal: (message) => alert(t('receiving.msgRefused') + message),
    })
  },
})
