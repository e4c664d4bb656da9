// An older address of a hotel's bills: only those of which nothing is paid can be paid.
import { isUnpaid } from '#business/payments'
import { customerBills, invoiceActions } from '#business/payments/list'
import { payButton } from '#business/payments/online'
import { nothing } from '#kit'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    customerBills({
      pay: (order, reload) => (isUnpaid(order) ? payButton(order, { reload }) : nothing),
      more: (order) => invoiceActions(order, { isOffered: true, target: '_self' }),
    })
  },
})
