// What a hotel owes its washing company month by month: paid online, with an invoice for what is paid.
import { customerBills, invoiceActions } from '#business/payments/list'
import { payButton } from '#business/payments/online'
import { initWindowReady, isCode } from '#runtime'

initWindowReady({
  plusReady() {
    customerBills({
      pay: (order, reload) => payButton(order, { reload }),
      more: (order) => invoiceActions(order, { isOffered: !isCode(order.invoiceState, 7) }),
    })
  },
})
