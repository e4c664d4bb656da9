import { ChipReader, ReadingPart } from '#blocks/reading'
import { amount, type Field, lines, part, picked, unseen } from '#blocks/recordScreen'
import { findProducts } from '#business/chips/reading'
import type { ProductInOrder, ProductInOrderDetail } from '#business/storages'
import { showProgress } from '#kit'
import { type Answer, t, UrlParam } from '#runtime'

/** What forms of receipts consist of. Where linen comes in by its chips, its one product is sent with the receipt itself. */
export type ReceiptForm = Omit<ProductInOrder, 'detailList'> &
  Omit<ProductInOrderDetail, 'qty' | 'sort'> & { storageName: string; chipIds: string }

/** Where a receipt can be seen that may be stored although no answer came: in the storage that it is for. */
export const receiptList =
  (screen = 'listProductInOrder') =>
  ({ storageId = '' }: { storageId?: string }): string =>
    `/html/storage/productInOrder/${screen}.html?storageId=${storageId}`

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

/** Whether new linen is booked in although no answer has said so: then none of its chips is without a storage. */
export async function recoverReceipt(sent: object | string): Promise<Answer | undefined> {
  const codes = new URLSearchParams(String(sent)).get('chipIds')
  if (!codes) return undefined
  // Who can't find out by this has to look.
  const found = findProducts(codes.split(','), { tellFailure: () => {} })
  const read = await showProgress(found, t('chips.txtFindingOut'))
  const isStored = read && read.refusal === undefined && !read.unbooked.length
  return isStored ? { state: 0, data: undefined } : undefined
}
