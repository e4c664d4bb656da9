// Goods that are counted by hand: as many as the storage holds.
import { type LineColumn, LineForm, numbered } from '#blocks/lineForm'
import { type StockLine, stockCounts } from '#business/storages/goods'
import { t } from '#runtime'
import { chooseFrom } from './choice'

/** As it is typed. */
interface PricedLine extends StockLine {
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
  const price: LineColumn<PricedLine> = {
    name: 'price',
    title: t('common.thPrice'),
    kind: 'amount',
    required: true,
    min: 0.01,
  }
  const counts = stockCounts<PricedLine>(tooMuch)
  return new LineForm<PricedLine>({
    ...counts,
    columns: [...counts.columns, ...(hasPrice ? [price] : [])],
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
