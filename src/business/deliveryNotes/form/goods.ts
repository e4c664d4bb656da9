// The goods of a delivery note that is being made: linen that is read by its chips, and what is added from the storage.
import { LineForm, numbered } from '#blocks/lineForm'
import { ReadingPart } from '#blocks/reading'
import { type Field, part } from '#blocks/recordScreen'
import {
  isKnown,
  lineList,
  lineText,
  ProductReader,
  type ProductReaderOptions,
  type ReadLine,
} from '#business/chips/reading'
import { type ComProductId, productTitle } from '#business/products'
import type { StorageProduct } from '#business/storages/goods'
import { t } from '#runtime'
import { chooseFrom } from './choice'
import type { NoteForm } from './noteForm'

/** A line as it is typed. */
export interface GoodsLine {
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
  { productId, productName, spec = '', color = '', unit = '', salePrice = 0 }: Product,
  qty = 0,
): GoodsLine => ({
  ...{ productId, productName, spec, color, unit, qty },
  realQty: qty ? String(qty) : '',
  price: String(salePrice),
})

interface GoodsLinesOptions {
  addText: string
  /** Where more can be added from. */
  storageId: () => string | undefined
}

/** Lines with what was read, what is really sent, and at what price. */
export const goodsLines = ({ addText, storageId }: GoodsLinesOptions): LineForm<GoodsLine> =>
  new LineForm<GoodsLine>({
    title: productTitle,
    facts: [{ title: t('common.thScanQty'), kind: 'count', value: ({ qty }) => qty }],
    columns: [
      { name: 'realQty', title: t('common.thRealQty'), kind: 'count', required: true, min: 1 },
      { name: 'price', title: t('common.thPrice'), kind: 'amount', required: true },
    ],
    adding: {
      text: addText,
      choose: async () => (await chooseFrom(storageId())).map((product) => goodsLine(product)),
      id: ({ productId }) => productId,
    },
    fields: (lines) =>
      numbered(
        'contractOrderDetailList',
        lines.map(({ productName, ...line }) => line),
      ),
  })

interface ReadGoodsOptions
  extends Omit<ProductReaderOptions, 'onChange' | 'noProducts'>,
    GoodsLinesOptions {
  /** Said when there is nothing to send. */
  noGoods: string
  /** Said when some of what was read isn't known as a product. */
  unknownGoods: string
  /** Of the button that books such pieces in. */
  bookInText: string
}

export class ReadGoods {
  readonly lines: LineForm<GoodsLine>
  private products: ProductReader | undefined

  constructor(private readonly options: ReadGoodsOptions) {
    this.lines = goodsLines(options)
  }

  /** The reader, then the lines. */
  get fields(): Field<NoteForm>[] {
    const reading = new ReadingPart<ProductReader>({
      make: (place, changed) => {
        const onChange = () => {
          this.take()
          changed()
        }
        const { noGoods: noProducts, ...options } = this.options
        this.products = new ProductReader(place, { ...options, noProducts, onChange })
        return this.products
      },
      check: () => this.fault,
      fields: ({ reader }) => ({ chipIds: reader.codes.join() }),
      view: () => lineList(this.unknown.map(this.unknownLine)),
    })
    return [part(reading), part(this.lines)]
  }

  /** After something else than the chips has changed what is known of them. */
  lookUp = (): unknown => this.products?.reader.lookUp()

  private get unknown(): ReadLine[] {
    return this.products?.lines.filter((line) => !isKnown(line)) ?? []
  }

  private get fault(): string | undefined {
    if (this.unknown.length) return this.options.unknownGoods
    return this.lines.lines.length ? undefined : this.options.noGoods
  }

  private unknownLine = (line: ReadLine) => ({
    text: lineText(line),
    isKnown: false,
    action: this.products?.read?.unbooked.length
      ? {
          text: this.options.bookInText,
          tap: (button: HTMLElement) => this.products!.bookIn(button),
        }
      : undefined,
  })

  /** What was read last stands in the place of what was read before. What the user has typed for a product stays. */
  private take(): void {
    const { products, lines } = this
    if (products?.read) {
      const { codes } = products.read
      const read = products.lines.filter(isKnown)
      lines.give(read.map(this.readLine), [codes, read])
    } else if (products?.reader.state === 'empty') lines.give([])
  }

  private readLine = (line: ReadLine): GoodsLine => {
    const read = goodsLine({ ...line, productId: line.comProductId as ComProductId }, line.qty)
    const before = this.lines.lines.find(({ productId }) => productId === read.productId)
    if (!before?.qty) return read
    const isCounted = before.realQty !== String(before.qty)
    return { ...read, price: before.price, realQty: isCounted ? before.realQty : read.realQty }
  }
}
