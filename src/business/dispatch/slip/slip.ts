import { receiptLines } from '#blocks/receipt'
import type { WorkOutOrderDetail, WorkOutOrderInfo } from '#business/dispatch'
import type { PrintLine } from '#devices'
import { format, getLoginInfo, t } from '#runtime'

export type SlipLine = Pick<WorkOutOrderDetail, 'productName' | 'qty'>

/** What the slip tells of an order: whom it is for, and a line for each of `lines`. */
export const packSlip = (
  { cusComName, cusDeptName }: Pick<WorkOutOrderInfo, 'cusComName'> & { cusDeptName?: string },
  lines: SlipLine[],
  { largeCustomer = true } = {},
): PrintLine[] =>
  receiptLines({
    title: `${getLoginInfo().comName}${t('addWorkOutOrderInfo.lblReceiptTitle')}`,
    customer: [cusComName, cusDeptName].filter(Boolean).join(' '),
    largeCustomer,
    time: `${t('receipt.time')}${format(new Date(), 'yyyy-MM-dd HH:mm:ss')}`,
    products: lines.map(({ productName, qty }) => ({ name: productName, qty: Number(qty) || 0 })),
  })
