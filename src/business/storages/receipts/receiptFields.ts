/*
 * Describes how one goods receipt is read, field by field. Most values come straight from the
 * receipt, but its source is joined from customer and department, leaving out whichever is empty,
 * and its products become a table.
 */
import { lineTable } from '#blocks/record'
import { type Field, text, toggle } from '#blocks/recordScreen'
import { productTitle } from '#business/products'
import type { ProductInOrder } from '#business/storages'
import { t } from '#runtime'

const label = (key: string) => t(`showProductInOrder.${key}`)

/** Whom the goods came from. */
export const sourceOf = ({ cusComName, cusDeptName }: Partial<ProductInOrder>): string =>
  [cusComName, cusDeptName].filter(Boolean).join(' ')

export const receiptFields = (): Field<ProductInOrder>[] => [
  text('orderTypeName', label('lblOrderType')),
  { name: 'cusComName', label: label('lblSource'), read: (_, receipt) => sourceOf(receipt) },
  text('totalCount', label('lblTotalCount')),
  text('nickname', label('lblNickname')),
  text('createTime', label('lblCreateTime')),
  toggle('genWorkOrderFlag', label('lblGenWorkOrder')),
  text('note', t('common.lblNote')),
  {
    label: label('lblProducts'),
    look: 'wide',
    // Sorting works in place, so it is done on a copy to leave the receipt's own list as it was. A
    // missing list gives no lines, and a missing sort counts as 0: 2, none, 1 becomes none, 1, 2.
    read: (_, { detailList }) =>
      lineTable(
        [...(detailList ?? [])].sort((a, b) => (a.sort ?? 0) - (b.sort ?? 0)),
        [
          { title: t('common.thProduct'), value: productTitle },
          { title: label('thQty'), kind: 'count', value: ({ qty }) => qty },
        ],
      ),
  },
]
