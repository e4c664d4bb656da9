/*
 * Describes the fields of a send list. Number and dates can be typed, while customer, count and
 * state are fixed. The goods are a table worked out from the lines, and appear only when the
 * record is shown.
 */
import { lineTable } from '#blocks/record'
import { date, type Field, text, unseen } from '#blocks/recordScreen'
import type { ContractSendOrderInfo } from '#business/deliveryNotes'
import { productTitle } from '#business/products'
import { t } from '#runtime'

const label = (key: string) => t(`sendList.${key}`)

/** What isn't typed is the server's to say. */
export const sendListFields = (): Field<ContractSendOrderInfo>[] => [
  unseen('id', { on: ['edit'] }),
  text('orderNo', label('lblOrderNo')),
  text('cusComName', label('lblCustomer'), { fixed: true }),
  unseen('cusComId', { on: ['edit'] }),
  date('deliveryDate', label('lblDeliveryDate')),
  date('receiveDate', label('lblReceiveDate')),
  text('totalQty', label('lblTotalQty'), { fixed: true }),
  text('orderState', label('lblOrderState'), { fixed: true }),
  {
    label: label('lblGoods'),
    look: 'wide',
    on: ['show'],
    // A record without lines gives an empty table, and a missing unit is left blank.
    read: (_, { contractSendOrderDetailList: lines }) =>
      lineTable(lines ?? [], [
        { title: t('common.thProduct'), value: productTitle },
        { title: t('common.thRealQty'), value: ({ qty, unit }) => `${qty} ${unit ?? ''}` },
        { title: t('common.thPrice'), kind: 'amount', value: ({ price }) => price ?? '' },
        {
          title: t('common.thSubtotal'),
          kind: 'amount',
          sum: true,
          // 3 pieces at 2.5 give 7.5. Without a price the product would be `NaN`, so the cell
          // stays blank; a price of 0 leaves it blank too.
          value: ({ qty, price }) => (price ? qty * price : ''),
        },
      ]),
  },
]
