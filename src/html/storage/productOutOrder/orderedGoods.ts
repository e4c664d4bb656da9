// What a customer has ordered, line by line, with what is sent of it now.
import type { Facts } from '#blocks/decision'
import { LineForm, numbered } from '#blocks/lineForm'
import type { ReadLine } from '#business/chips/reading'
import { productTitle } from '#business/products'
import type { FacOrderDetail, FacOrderInfo } from '#business/supplyOrders'
import { t } from '#runtime'

/** Servers give the lines in any order: each is known by its product, and by which one of these it is. */
const idOf = (line: FacOrderDetail, all: FacOrderDetail[]): string => {
  const alike = all.filter(({ productId }) => productId === line.productId)
  return `${line.productId} ${alike.indexOf(line)}`
}

const toSend = ({ qty, outedQty }: FacOrderDetail): number => qty - (outedQty ?? 0)

type Order = Pick<FacOrderInfo, 'facOrderDetailList'>

interface OrderedLine {
  /** The line of the order, or the product that was read besides. */
  id: string
  /** Orders name products by their templates; what was read besides goes by the maker's own product. */
  productId: number | string
  productName: string
  spec: string
  color: string
  /** 0 until any were read. */
  scanCount: number
  /** As it is filled in, or typed. */
  realQty: string
}

type Known = Pick<OrderedLine, 'id' | 'productId' | 'productName'> & Partial<OrderedLine>

const lineOf = ({ spec = '', color = '', ...known }: Known): OrderedLine => ({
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
      {
        title: t('makerOut.thOrdered'),
        kind: 'count',
        value: (line) => this.orderedOf(line)?.qty ?? 0,
      },
      { title: t('makerOut.thToSend'), kind: 'count', value: (line) => this.toSend(line) },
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
  /** As the reading has them. */
  private found: OrderedLine[] = []

  private orderedOf = ({ id }: OrderedLine): FacOrderDetail | undefined =>
    this.order.facOrderDetailList?.find((line, _, all) => idOf(line, all) === id)

  /** Pieces ordered that haven't been sent before. */
  toSend(line: OrderedLine): number {
    const ordered = this.orderedOf(line)
    return ordered ? toSend(ordered) : 0
  }

  /** What the maker sends by: a colleague may send the same. */
  readonly stillToSend = (): Facts =>
    (this.order.facOrderDetailList ?? []).map((line) => [
      `${line.productName} ${t('makerOut.thToSend')}`,
      toSend(line),
    ])

  /** The order can be exchanged for what it has become. */
  constructor(public order: Order) {
    const lines = order.facOrderDetailList ?? []
    this.ordered = lines.map((line) => {
      const { productId, productName, spec, color } = line
      return lineOf({ id: idOf(line, lines), productId, productName, spec, color })
    })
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
    const isLineOf = (line: OrderedLine) => (each: OrderedLine) => each.id === line.id
    const { lines } = this.form
    this.found = [...counts].flatMap(([line, scanCount]) => {
      // The user has deleted it, and none of it is here.
      if (!scanCount && !lines.some(isLineOf(line))) return []
      // What was sent stays after a clear, until the next reading tells anew.
      const before = read.length ? undefined : this.found.find(isLineOf(line))
      return {
        ...line,
        scanCount,
        realQty: scanCount ? String(scanCount) : (before?.realQty ?? ''),
      }
    })
    return this.found
  }
}
