// What one company owes another and pays through the system. Screens that have it billed in order to pay it at once
// open it with autoPay=1.
import { payBar, payOnline } from '#business/payments/online'
import { billView, orderLinks } from '#business/payments/view'
import { byId, initWindowReady, isCode } from '#runtime'

initWindowReady({
  plusReady() {
    billView({
      pay: (order, reload) => payBar(order, { reload }),
      autoPay: (order, reload) => {
        const button = byId('footerNav').querySelector<HTMLElement>('.btn-pay')
        if (button) payOnline(order, button, { reload })
      },
      open(order, line) {
        const { orderType } = order
        if (isCode(orderType, 7) || isCode(orderType, 8)) return orderLinks.supplyOrder(line)
        if (!isCode(orderType, 4)) return undefined
        if (isCode(line.sourceType, 4)) return orderLinks.statementFor(order, line)
        return isCode(line.sourceType, 12) ? orderLinks.bookings(line) : undefined
      },
    })
  },
})
