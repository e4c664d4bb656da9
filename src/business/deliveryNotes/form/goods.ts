// The goods of a delivery note that is being made: linen that was read, and what is added from the storage.
import { LineForm, numbered } from '#blocks/lineForm'
import { type ComProductId, productTitle } from '#business/products'
import type { StorageProduct } from '#business/storages/goods'
import { t } from '#runtime'
import { chooseFrom } from './choice'
import { ReadGoods, type ReadGoodsOptions } from './readGoods'

/** A line as it is typed. */
interface GoodsLine {
  productId: ComProductId
  productName: string
  spec: string
  color: string
  unit: string
  /** Pieces that were read. */
  qty: number
  realQty: string
  price: string
}

type Product = Pick<GoodsLine, 'productId' | 'productName'> &
  Partial<Omit<StorageProduct, 'systemQty'>>

export const goodsLine = (
  { productId, productName, spec, color, unit, salePrice }: Product,
  qty = 0,
): GoodsLine => ({
  productId,
  productName,
  qty,
  spec: spec ?? '',
  color: color ?? '',
  unit: unit ?? '',
  realQty: qty ? String(qty) : '',
  price: String(salePrice ?? 0),
})

interface GoodsLinesOptions {
  addText: string
  /** Asked before an added line goes, unless it is the usual question. */
  askDelete?: string
  /** Of the pieces that are known by their chips. */
  countTitle?: string
  /** Where more can be added from. */
  storageId: () => string | undefined
}

/** Lines with what was read, what is really sent, and at what price. */
export const goodsLines = ({
  addText,
  storageId,
  askDelete,
  countTitle = t('common.thScanQty'),
}: GoodsLinesOptions): LineForm<GoodsLine> =>
  new LineForm<GoodsLine>({
    title: productTitle,
    id: ({ productId }) => productId,
    askDelete,
    facts: [{ title: countTitle, kind: 'count', value: ({ qty }) => qty }],
    columns: [
      { name: 'realQty', title: t('common.thRealQty'), kind: 'count', required: true, min: 1 },
      { name: 'price', title: t('common.thPrice'), kind: 'amount', required: true },
    ],
    adding: {
      text: addText,
      choose: async () => (await chooseFrom(storageId())).map((product) => goodsLine(product)),
    },
    fields: (lines) =>
      numbered(
        'contractOrderDetailList',
        lines.map(({ productName, ...line }) => line),
      ),
  })

/** Linen is read, more can be added. What the user has typed for a product stays when more of it is read. */
export function goodsByChips({
  addText,
  storageId,
  askDelete,
  ...options
}: GoodsLinesOptions &
  Omit<ReadGoodsOptions<GoodsLine>, 'lines' | 'lineUp'>): ReadGoods<GoodsLine> {
  const lines = goodsLines({ addText, storageId, askDelete })
  return new ReadGoods({
    ...options,
    lines,
    onClear: () => lines.forgetTyped(),
    lineUp: (read) =>
      read.map((line) =>
        goodsLine({ ...line, productId: line.comProductId as ComProductId }, line.qty),
      ),
  })
}
