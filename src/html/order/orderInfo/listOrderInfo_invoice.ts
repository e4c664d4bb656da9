// An older address of a company's orders, on which invoices are begun and nothing else.
import { isUnpaid } from '#business/payments'
import { companyOrders } from '#business/payments/list'
import { initWindowReady, isZero } from '#runtime'

initWindowReady({
  plusReady() {
    companyOrders({
      payTime: ({ updateTime }) => updateTime,
      invoices: (order) => !isUnpaid(order) && isZero(order.invoiceState),
    })
  },
})
