// An older address of a company's orders, on which invoices are begun and nothing else.
import { PayState } from '#business/payments'
import { companyOrders } from '#business/payments/list'
import { initWindowReady, isCode } from '#runtime'

initWindowReady({
  plusReady() {
    companyOrders({
      payTime: ({ updateTime }) => updateTime,
      invoices: ({ payState, invoiceState }) =>
        !isCode(payState, PayState.Unpaid) && isCode(invoiceState, 0),
    })
  },
})
