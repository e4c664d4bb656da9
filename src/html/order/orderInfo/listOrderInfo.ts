// What a washing company has billed its customers, with what has come in and the invoices.
import { hasNoInvoice, isUnpaid, type OrderInfo, PayState, payTypeName } from '#business/payments'
import { companyOrders } from '#business/payments/list'
import { getLoginInfo, initWindowReady, isCode, t } from '#runtime'

/** The company may issue an invoice, and the order is paid. */
const isToInvoice = ({ orderState }: OrderInfo) =>
  isCode(getLoginInfo().allowInvoice, 1) && isCode(orderState, 2)

initWindowReady({
  plusReady() {
    companyOrders({
      isKept: true,
      payTime: ({ payTime }) => payTime,
      books: ({ payState }) => !isCode(payState, PayState.Paid),
      cancels: isUnpaid,
      invoices: (order) => isToInvoice(order) && hasNoInvoice(order),
      facts: (order) => [
        [t('listOrderInfo.lblPayType'), order.payType && payTypeName(order.payType)],
        [
          t('listOrderInfo.lblInvoice'),
          isToInvoice(order) &&
            !hasNoInvoice(order) &&
            isCode(order.state, 1) &&
            order.invoiceStateName,
        ],
      ],
    })
  },
})
