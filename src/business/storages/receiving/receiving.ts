import { ChipReader, ReadingPart } from '#blocks/reading'
import { amount, type Field, lines, part, picked, unseen } from '#blocks/recordScreen'
import { findProducts, type ReadLine } from '#business/chips/reading'
import type { ProductInOrder, ProductInOrderDetail } from '#business/storages'
import { showProgress } from '#kit'
import { type Answer, type Repeats, t, UrlParam } from '#runtime'

/** What forms of receipts consist of. Where linen comes in by its chips, its one product is sent with the receipt itself. */
export type ReceiptForm = Omit<ProductInOrder, 'detailList'> &
  Omit<ProductInOrderDetail, 'qty' | 'sort'> & { storageName: string; chipIds: string }

/** Who comes from a storage's own list needn't choose it. */
export const storageField = (): Field<ReceiptForm> =>
  UrlParam.param('storageId')
    ? unseen('storageId')
    : picked('storageId', t('addProductInOrderByBle.lblStorageName'), {
        from: 'storage',
        shows: 'storageName',
      })

export const priceField = (): Field<ReceiptForm> =>
  amount('price', t('addProductInOrderByBle.lblPrice'), { required: true, preset: 0 })

export const noteField = (): Field<ReceiptForm> => lines('note', t('common.lblNote'), { max: 200 })

/** The chips of new linen: nobody has to be asked what they are. */
export const chipPart = (more?: (reader: ChipReader) => object): Field<ReceiptForm> =>
  part(
    new ReadingPart({
      make: (place, onChange) => new ChipReader(place, { onChange }),
      fields: (reader) => ({ chipIds: reader.codes.join(), ...more?.(reader) }),
    }),
  )

/** How many chips the receipt leaves out because they were registered before; nothing when the server doesn't say. */
export const alreadyKnown = ({ extra }: Answer): number | undefined => extra?.existsCodeList?.length

/** Whether a receipt is stored can be seen in the list of its storage. New linen tells by its chips, too. */
export const seenInList =
  (screen = 'listProductInOrder', find?: typeof findNewLinen) =>
  ({ storageId = '' }: { storageId?: string }): Repeats => ({
    find,
    lookIn: `/html/storage/productInOrder/${screen}.html?storageId=${storageId}`,
  })

/** Its receipt is stored when all its chips lie in a storage, as the product that was chosen. */
export async function findNewLinen(sent: object | string): Promise<Answer | undefined> {
  const { chipIds, productId, productName } = Object.fromEntries(new URLSearchParams(String(sent)))
  if (!chipIds) return undefined
  // Who can't find out by this has to look.
  const found = findProducts(chipIds.split(','), { tellFailure: () => {} })
  const read = await showProgress(found, t('chips.txtFindingOut'))
  if (!read || read.refusal !== undefined || read.unbooked.length) return undefined
  // Makers name a product by its template.
  const isChosen = ({ comProductId, refSysProductId, productName: name }: ReadLine) =>
    name === productName && [comProductId, refSysProductId].map(String).includes(productId!)
  return read.lines.every(isChosen) ? { state: 0, data: undefined } : undefined
}
