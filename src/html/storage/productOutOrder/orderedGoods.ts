// What a customer has ordered, line by line, with what is sent of it now.
import { LineForm, numbered } from '#blocks/lineForm'
import type { ReadLine } from '#business/chips/reading'
import { productTitle } from '#business/products'
import type { FacOrderDetail } from '#business/supplyOrders'
import { t } from '#runtime'

interface OrderedLine {
  /** The line of the order, or the product that was read besides. */
  id: string
  /** Orders name products by their templates; what was read besides goes by the maker's own product. */
  productId: number | string
  productName: string
  spec: string
  color: string
  /** Pieces ordered, and those of them that haven't been sent before. */
  qty: number
  toSend: number
  /** 0 until any were read. */
  scanCount: number
  /** As it is filled in, or typed. */
  realQty: string
}

type Known = Pick<OrderedLine, 'id' | 'productId' | 'productName'> & Partial<OrderedLine>

const lineOf = ({ spec = '', color = '', ...known }: Known): OrderedLine => ({
  qty: 0,
  toSend: 0,
  scanCount: 0,
  realQty: '',
  spec,
  color,
  ...known,
})

export class OrderedGoods {
  readonly form = new LineForm<OrderedLine>({
    title: productTitle,
    id: ({ id }) => id,
    facts: [
      { title: t('makerOut.thOrdered'), kind: 'count', value: ({ qty }) => qty },
      { title: t('makerOut.thToSend'), kind: 'count', value: ({ toSend }) => toSend },
      { title: t('common.thScanQty'), kind: 'count', value: ({ scanCount }) => scanCount },
    ],
    columns: [{ name: 'realQty', title: t('common.thRealQty'), kind: 'count', min: 1 }],
    deletesAll: true,
    askDelete: t('makerOut.askDelete'),
    fields: (lines) =>
      numbered(
        'contractOrderDetailList',
        lines.map(({ productId, productName, scanCount, realQty }) => ({
          productId,
          productName,
          scanCount: scanCount || '',
          realQty,
        })),
      ),
  })
  private readonly ordered: OrderedLine[]

  /** What goes out beyond the order is asked for: the wrong bag may lie under the reader. Empty when nothing does. */
  readonly question = (): string => {
    const excess = this.form.lines.flatMap(({ productName, toSend, realQty }) => {
      const count = Number(realQty) - toSend
      return count > 0 ? `${productName} ${count}` : []
    })
    return excess.length ? t('makerOut.askExcess', { excess: excess.join('，') }) : ''
  }

  constructor(details: FacOrderDetail[]) {
    this.ordered = details.map(({ productId, productName, spec, color, qty, outedQty }, index) =>
      lineOf({
        id: `${index} ${productId}`,
        productId,
        productName,
        spec,
        color,
        qty,
        toSend: qty - (outedQty ?? 0),
      }),
    )
    this.form.give(this.ordered, [])
  }

  /** Several products of the maker can be what one line asks for: their pieces count together. */
  lineUp = (read: ReadLine[]): OrderedLine[] => {
    const counts = new Map<OrderedLine, number>(this.ordered.map((line) => [line, 0]))
    for (const { comProductId, refSysProductId, productName, spec, color, qty } of read) {
      const line =
        this.ordered.find(({ productId }) => String(productId) === String(refSysProductId)) ??
        lineOf({
          id: `besides ${comProductId}`,
          productId: comProductId,
          productName,
          spec,
          color,
        })
      counts.set(line, (counts.get(line) ?? 0) + qty)
    }
    const before = this.form.lines
    return [...counts].flatMap(([line, scanCount]) => {
      const known = before.find(({ id }) => id === line.id)
      // The user has deleted it, and none of it is here.
      if (!known && !scanCount) return []
      // What was sent stays after a clear, until the next reading tells anew.
      const realQty = scanCount ? String(scanCount) : read.length ? '' : known!.realQty
      return { ...line, scanCount, realQty }
    })
  }
}
