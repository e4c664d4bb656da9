// Goods that are counted by hand: as many as the storage holds.
import { type LineColumn, LineForm, numbered } from '#blocks/lineForm'
import { productTitle } from '#business/products'
import type { StorageProduct } from '#business/storages/goods'
import { t } from '#runtime'
import { chooseFrom } from './choice'

/** As it is typed. */
interface StockLine extends Omit<StorageProduct, 'salePrice'> {
  qty: string
  price: string
}

interface StockLinesOptions {
  addText: string
  /** Said when more is typed than there is. */
  tooMuch: string
  storageId: () => string | undefined
  hasPrice?: boolean
}

export function stockLines({ addText, tooMuch, storageId, hasPrice }: StockLinesOptions) {
  const price: LineColumn<StockLine> = {
    name: 'price',
    title: t('common.thPrice'),
    kind: 'amount',
    required: true,
    min: 0.01,
  }
  return new LineForm<StockLine>({
    title: productTitle,
    id: ({ productId }) => productId,
    facts: [{ title: t('common.thInvQty'), kind: 'count', value: ({ systemQty }) => systemQty }],
    columns: [
      {
        name: 'qty',
        title: t('common.thQty'),
        kind: 'count',
        required: true,
        min: 1,
        limit: { of: ({ systemQty }) => systemQty, text: tooMuch },
      },
      ...(hasPrice ? [price] : []),
    ],
    adding: {
      text: addText,
      choose: async () =>
        (await chooseFrom(storageId())).map(({ salePrice, ...product }) => ({
          ...product,
          qty: '',
          // A price that nobody has named is to be entered.
          price: salePrice ? String(salePrice) : '',
        })),
    },
    fields: (lines) => ({
      ...numbered(
        'contractOrderDetailList',
        lines.map(({ productId, color, spec, unit, qty, price }) => ({
          productId,
          color,
          spec,
          unit,
          qty,
          ...(hasPrice && { price }),
        })),
      ),
      productName: lines.map(({ productName }) => productName),
    }),
  })
}
