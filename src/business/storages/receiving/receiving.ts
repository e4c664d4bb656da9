import { ChipReader, ReadingPart } from '#blocks/reading'
import { amount, type Field, lines, part, picked } from '#blocks/recordScreen'
import type { ProductInOrder, ProductInOrderDetail } from '#business/storages'
import { type Answer, t, UrlParam } from '#runtime'

/** What forms of receipts consist of. Where linen comes in by its chips, its one product is sent with the receipt itself. */
export type ReceiptForm = Omit<ProductInOrder, 'detailList'> &
  Omit<ProductInOrderDetail, 'qty' | 'sort'> & { storageName: string; chipIds: string }

/** A storage's own list names it in the address. */
export const storageField = (): Field<ReceiptForm> =>
  picked('storageId', t('addProductInOrderByBle.lblStorageName'), {
    when: () => !UrlParam.param('storageId'),
    from: 'storage',
    shows: 'storageName',
  })

export const priceField = (): Field<ReceiptForm> =>
  amount('price', t('addProductInOrderByBle.lblPrice'), { required: true, preset: 0 })

export const receiptNoteField = (): Field<ReceiptForm> =>
  lines('note', t('common.lblNote'), { max: 200 })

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
