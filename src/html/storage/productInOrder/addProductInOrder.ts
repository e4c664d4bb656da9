// Linen that was bought is written down by hand: several products, with price and quantity.
import { pick } from '#blocks/form'
import { LineForm, numbered } from '#blocks/lineForm'
import { chosen, part, RecordForm, unseen } from '#blocks/recordScreen'
import { type ComProductId, nameNote, productTitle, type SysProductId } from '#business/products'
import { type ReceiptForm, receiptNoteField } from '#business/storages/receiving'
import { initWindowReady, t, UrlParam } from '#runtime'

/**
 * Lets the user choose several products, turns each into a line and saves the lines together as
 * one order for a storage. `chooseProducts` supplies new lines to the line form, whose two columns
 * edit price and quantity, and `numbered` turns the lines into fields under `detailList`. The
 * record form around them holds the storage and the note.
 */
const text = (key: string) => t(`addProductInOrder.${key}`)

/** As it is sent; numbers are as typed. */
interface Line {
  refSysProductId: SysProductId | ''
  /**
   * Filled from the `refProductId` of the chosen product, not from its `productId`.
   */
  productId: ComProductId | ''
  productName: string
  color: string
  spec: string
  unit: string
  price: string
  qty: string
}

async function chooseProducts(): Promise<Line[]> {
  const params = { storageId: UrlParam.param('storageId'), useChannel: 0 }
  const products = await pick('product', { isMultiple: true, params })
  // A price of 0 becomes the text "0" and a missing one becomes empty, because `??` replaces only
  // null and undefined. The quantity starts empty, as the choice of a product says nothing about
  // it.
  return products.map(
    ({ refSysProductId, refProductId, productName, color, spec, unit, price }) => ({
      refSysProductId,
      productId: refProductId,
      productName,
      color,
      spec,
      unit,
      price: String(price ?? ''),
      qty: '',
    }),
  )
}

initWindowReady({
  plusReady() {
    const products = new LineForm<Line>({
      columns: [
        { name: 'price', title: t('receiving.thPrice'), kind: 'amount' },
        { name: 'qty', title: t('common.thQty'), kind: 'count' },
      ],
      title: productTitle,
      // The company's own linen is also offered as the template that it was made from.
      id: (line) => [line.productName, nameNote(line)].join(' '),
      adding: {
        text: text('btnNewProduct'),
        choose: chooseProducts,
      },
      fields: (lines) => numbered('detailList', lines),
    })
    new RecordForm<ReceiptForm>({
      fields: [
        unseen('orderType', { preset: 0 }),
        unseen('sourceType', { preset: 0 }),
        unseen('storageId'),
        chosen('storageName', text('lblStorageName'), {
          required: true,
          async open(form) {
            // Id and name are set together: the name is what the user sees and the id is unseen,
            // so setting only one would leave them naming different storages.
            const [{ storageId, storageName }] = await pick('storage')
            form.set({ storageId, storageName })
          },
        }),
        part(products),
        receiptNoteField(),
      ],
      save: '/storage/productInOrder/ajax/saveManualOrder',
    })
  },
})
