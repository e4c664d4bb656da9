/*
 * Maps a work order and the login's company name to the plain data of a printed receipt, one
 * product for each order line, without changing the order.
 */
import type { Receipt } from '#blocks/receipt'
import {
  isByHand,
  isCollection,
  isDelivery,
  orderDay,
  orderLines,
  type WorkOrderInfo,
} from '#business/workOrders'
import { fact, getLoginInfo, t } from '#runtime'

/** The receipt of a saved order. Pieces to wash again were collected, too. */
export function orderReceipt(order: WorkOrderInfo): Receipt {
  const type = isDelivery(order) ? 'showWorkOrderInfo.lblSendType' : 'showWorkOrderInfo.lblGetType'
  // Both must hold for `second` to be added: a line with getCount 10 and second 2 prints 12 on a
  // collection counted by hand, otherwise 10.
  const countsRewash = isByHand(order) && isCollection(order)
  return {
    title: `${getLoginInfo().comName}${t(type)}`,
    customer: `${order.cusComName} ${order.cusDeptName ?? ''}`,
    time: fact(t('showWorkOrderInfo.lblOrderDate'), orderDay(order)),
    inColumns: true,
    products: orderLines(order).map(({ productName, getCount, second }) => ({
      name: productName,
      qty: getCount + (countsRewash ? Number(second) : 0),
    })),
    total: fact(t('showWorkOrderInfo.lblTotalQty')),
    sign: t('showWorkOrderInfo.lblSign'),
  }
}
