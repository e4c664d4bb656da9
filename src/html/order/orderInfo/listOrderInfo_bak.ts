// An older address of a company's orders: it knows no invoices, and no channels of payment.
import { isPayable } from '#business/payments'
import { companyOrders } from '#business/payments/list'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    companyOrders({
      isKept: true,
      payTime: ({ updateTime }) => updateTime,
      books: isPayable,
      cancels: isPayable,
    })
  },
})
