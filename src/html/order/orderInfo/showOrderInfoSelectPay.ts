// An older address of a payable order, where the payer chooses between WeChat and a bank transfer.
import { PayState } from '#business/payments'
import { chooseMethod, methodButton } from '#business/payments/online'
import { billView, orderLinks } from '#business/payments/view'
import { initWindowReady, isCode } from '#runtime'

initWindowReady({
  plusReady() {
    billView({
      isPlain: true,
      showsPayments: [PayState.Paid],
      pay: (order, reload) => methodButton(order, reload, ''),
      autoPay: chooseMethod,
      open(order, line) {
        const { orderType } = order
        if (isCode(orderType, 7) || isCode(orderType, 8)) return orderLinks.supplyOrder(line)
        return isCode(orderType, 4) ? orderLinks.statement(order) : undefined
      },
    })
  },
})
