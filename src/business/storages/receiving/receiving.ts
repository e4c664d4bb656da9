import { ChipReader, ReadingPart } from '#blocks/reading'
import { amount, type Field, type FieldOptions, lines, part, picked } from '#blocks/recordScreen'
import type { ProductInOrder, ProductInOrderDetail } from '#business/storages'
import { type Answer, type Repeats, t } from '#runtime'

/** What forms of receipts consist of. Where linen comes in by its chips, its one product is sent with the receipt itself. */
export type ReceiptForm = Omit<ProductInOrder, 'detailList'> &
  Omit<ProductInOrderDetail, 'qty' | 'sort'> & { storageName: string; chipIds: string }

export const storageField = (options: FieldOptions<ReceiptForm>): Field<ReceiptForm> =>
  picked('storageId', t('addProductInOrderByBle.lblStorageName'), {
    ...options,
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
      make: (place, onChange) => new ChipReader(place, { onChange, givesUpOnLeaving: true }),
      fields: (reader) => ({ chipIds: reader.codes.join(), ...more?.(reader) }),
    }),
  )

/** How many chips the receipt leaves out because they were registered before; nothing when the server doesn't say. */
export const alreadyKnown = ({ extra }: Answer): number | undefined => extra?.existsCodeList?.length

/**
 * Whether a receipt is stored can be seen in the list of its storage. Its chips don't tell: they may have been known
 * before.
 */
export const seenInList =
  (screen = 'listProductInOrder') =>
  ({ storageId = '' }: { storageId?: string }): Repeats => ({
    lookIn: `/html/storage/productInOrder/${screen}.html?storageId=${storageId}`,
  })
