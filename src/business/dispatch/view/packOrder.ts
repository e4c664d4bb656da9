// What is seen of an order that packs were put on, whatever it is for.
import { lineTable } from '#blocks/record'
import { type Field, listRow, text } from '#blocks/recordScreen'
import {
  type AnyPackOrder,
  type PackOrder,
  sumByProduct,
  type WorkRepairOrderDetail,
} from '#business/dispatch'
import { html, nothing, type TemplateResult } from '#kit'
import { t } from '#runtime'

const label = (key: string) => t(`packOrder.${key}`)

/** Packs of one product are one row. */
export const productTable = (lines: WorkRepairOrderDetail[]): TemplateResult =>
  lineTable(
    sumByProduct(lines),
    [
      { title: t('common.thProduct'), value: ({ productName }) => productName },
      { title: t('common.thQty'), kind: 'count', sum: true, value: ({ qty }) => qty },
    ],
    { id: 'ulListBox' },
  )

export const packOrderFields = (): Field<AnyPackOrder>[] => [
  {
    name: 'cusComName',
    label: t('common.lblCusComName'),
    read: (_, { cusComName, cusDeptName }) => [cusComName, cusDeptName].filter(Boolean).join(' '),
  },
  text('id', label('lblId')),
  text('totalQty', label('lblTotalQty')),
  {
    name: 'createTime',
    label: label('lblCreateTime'),
    // Nobody asks for the seconds.
    read: ({ createTime }) => createTime?.slice(0, 16),
  },
  text('nickname', label('lblNickname')),
  {
    label: label('lblProducts'),
    look: 'wide',
    read: (_, { workOutOrderDetailList, workRepairOrderDetailList }) =>
      productTable(workOutOrderDetailList ?? workRepairOrderDetailList ?? []),
  },
]

export const packOrderName = ({ id, cusComName }: PackOrder): string =>
  `${cusComName} ${label('lblId')} ${id}`

/** A row of a list, with `more` below the number of its pieces. */
export function packOrderRow<Order extends PackOrder>(
  more: (order: Order) => unknown = () => nothing,
): (order: Order) => TemplateResult {
  const text = listRow(packOrderFields(), 'cusComName', 'id', 'createTime', 'nickname')
  return (order) =>
    html`${text(order)}
      <div class="side">
        <small>${label('lblTotalQty')}</small><br /><b class="amount">${order.totalQty}</b>
        <div>${more(order)}</div>
      </div>`
}
