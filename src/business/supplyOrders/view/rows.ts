// What is told of an order, row by row. Each screen shows those that its people need.
import { type Column, lineTable, phoneLink } from '#blocks/record'
import { type Field, section } from '#blocks/recordScreen'
import { isUnpaid } from '#business/payments'
import { productTitle } from '#business/products'
import { amountsOf, type FacOrderDetail } from '#business/supplyOrders'
import { html } from '#kit'
import { money, t } from '#runtime'
import { isRental, isSigned, type ShownOrder } from './shownOrder'

const text = (key: string) => t(`showFacOrder.${key}`)

type Read = (order: ShownOrder) => unknown

const row = (label: string, read: Read): Field<ShownOrder> => ({
  label,
  read: (_, order) => read(order),
})

const moneyRow = (label: string, read: Read): Field<ShownOrder> =>
  row(label, (order) => html`<span class="amount">${money(read(order))}</span>`)

const byInstalments = (field: Field<ShownOrder>): Field<ShownOrder> => ({
  ...field,
  read: (values, order) => (Number(order.monthCount) > 0 ? field.read!(values, order) : undefined),
})

interface Goods {
  /** What a piece costs with its part of the interest, its price in the list, or no amounts at all. */
  price?: 'realPrice' | 'price'
}

const goods = ({ price }: Goods = {}): Field<ShownOrder> => ({
  label: text('lblGoods'),
  look: 'wide',
  read: (_, order) => {
    const amounts: Column<FacOrderDetail>[] = price
      ? [{ title: t('common.thPrice'), kind: 'amount', value: (line) => line[price] ?? line.price }]
      : []
    const washing: Column<FacOrderDetail>[] =
      price && isRental(order)
        ? [
            {
              title: text('thWashingPrice'),
              kind: 'amount',
              value: ({ washingPrice }) => washingPrice,
            },
          ]
        : []
    return lineTable(order.facOrderDetailList ?? [], [
      { title: t('common.thProduct'), value: productTitle },
      ...amounts,
      { title: t('common.thQty'), kind: 'count', value: ({ qty }) => qty },
      ...washing,
    ])
  },
})

/** How many instalments are paid of how many; before that, and for a single payment, the state in words. */
const progress = (order: ShownOrder) =>
  isUnpaid(order) ? order.payStateName : `${order.repayMonthCount ?? 0} / ${order.monthCount}`

export const orderRows = {
  id: (label = text('lblId')) => row(label, ({ id }) => id),
  signTime: () => row(text('lblSignTime'), (order) => isSigned(order) && order.signTime),
  buyer: (label = t('common.lblCusComName')) => row(label, ({ cusComName }) => cusComName),
  payType: () => row(text('lblPayType'), ({ payTypeName }) => payTypeName),
  useChip: () => row(text('lblUseChip'), ({ useChipName }) => useChipName),
  createTime: () => row(text('lblCreateTime'), ({ createTime }) => createTime),
  goods,
  totalQty: () => row(text('lblTotalQty'), ({ totalQty }) => totalQty),
  amounts: () => [
    moneyRow(text('lblChipAmount'), (order) => amountsOf(order).chipAmount),
    moneyRow(text('lblProductAmount'), (order) => amountsOf(order).productAmount),
    moneyRow(text('lblTotalAmount'), ({ totalAmount }) => totalAmount),
  ],
  /** Of what is paid month by month. */
  instalments: () =>
    [
      moneyRow(text('lblFirstAmount'), (order) => amountsOf(order).firstAmount),
      moneyRow(text('lblCreditAmount'), ({ creditAmount }) => creditAmount),
      row(text('lblMonthCount'), ({ monthCount }) => monthCount),
      row(text('lblPayState'), progress),
    ].map(byInstalments),
  money: moneyRow,
  contact: () => [
    section<ShownOrder>(''),
    row(text('lblLinkName'), ({ linkName }) => linkName),
    row(text('lblLinkTel'), ({ linkTel }) => phoneLink(linkTel)),
    row(text('lblLinkAddress'), ({ linkAddress }) => linkAddress),
    // A rental's can be as long as a contract.
    { ...row(text('lblNote'), ({ note }) => note), look: 'wide' as const },
  ],
}
