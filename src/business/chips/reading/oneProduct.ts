// Linen that has to be of one product. The server tells which it is; where it doesn't know, or is wrong, the user can.

import { alert, type nothing, type TemplateResult } from '#kit'
import { t } from '#runtime'
import { isKnown, type ReadLine, type ReadProducts } from './findProducts'
import { type LineAction, lineList, lineText } from './lineList'
import { type KnownAs, type ProductReader, pickProduct } from './productReader'

interface OneProductOptions {
  /** Users may say which product it is. */
  canChoose?: boolean
  /** The only line tells how many pieces there are, too. */
  counts?: boolean
}

/** What to say of a reading that should be of one product. */
export const warnOfOneProduct = ({ notStorageQty, lines }: ReadProducts) => [
  notStorageQty > 0 ? t('addWorkOrderInfo.msgNotStorage') : undefined,
  lines.length ? undefined : t('addWorkOrderInfo.msgNotInStorage'),
]

export class OneProduct {
  /** The codes whose unknown pieces were booked in as the others. */
  private completed: string[] | undefined

  constructor(
    private readonly products: ProductReader,
    private readonly options: OneProductOptions = {},
  ) {}

  /** More than one product was read, and nobody has said that it is one. */
  get isMixed(): boolean {
    return !this.products.named && this.products.lines.length > 1
  }

  /** What all of it is; nothing while that isn't known. */
  get product(): KnownAs | undefined {
    const line = this.products.read?.lines[0]
    if (!line || this.isMixed) return undefined
    const { comProductId: productId, productName } = line
    return this.products.named ?? { productId, productName, sysProductId: '' }
  }

  /** The server knew no product for it. */
  get isNew(): boolean {
    const [line, ...more] = this.products.read?.lines ?? []
    return !!line && !more.length && !isKnown(line)
  }

  view(): TemplateResult | typeof nothing {
    const { options, products } = this
    const { lines, named } = products
    if (named) {
      const action = this.choose('btnChosen')
      return lineList([{ text: named.productName, isKnown: true, action }])
    }
    if (lines.length !== 1) {
      return lineList(
        lines.map((line, index) => ({
          text: lineText(line, lines),
          isKnown: isKnown(line),
          action: index < 2 && !isKnown(line) ? this.bookAsOther : undefined,
        })),
      )
    }
    const line = lines[0]!
    const counts = options.counts || this.completed === products.reader.codes
    const text = counts ? lineText(line, lines) : line.productName
    const action = this.choose(isKnown(line) ? 'btnChange' : 'btnChoose')
    return lineList([{ text, isKnown: isKnown(line), action }])
  }

  private choose(caption: string): LineAction | undefined {
    const tap = async () => {
      const { codes } = this.products.reader
      const { refProductId: productId, refSysProductId, productName } = await pickProduct()
      if (this.products.reader.codes !== codes) return
      this.products.name({ productId, sysProductId: refSysProductId, productName })
    }
    return this.options.canChoose && this.products.read
      ? { text: t(`chips.${caption}`), tap }
      : undefined
  }

  /** Books the unknown pieces in as what the others are. */
  private get bookAsOther(): LineAction | undefined {
    const tap = async (button: HTMLElement) => {
      const { codes, lines = [] } = this.products.read ?? {}
      if (lines.length > 2) return alert(t('chips.msgSeveralProducts'))
      const other: ReadLine | undefined = lines.find(isKnown)
      if (!other) return alert(t('chips.msgNoProduct'))
      this.completed = codes
      await this.products.bookAs(button, { productId: other.comProductId })
    }
    return this.products.read?.unbooked.length ? { text: t('chips.btnSame'), tap } : undefined
  }
}
