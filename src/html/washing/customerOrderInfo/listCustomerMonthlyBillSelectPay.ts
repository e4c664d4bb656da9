// An older address of a hotel's bills, where the payer chooses between WeChat and a bank transfer.
import { PayState } from '#business/payments'
import { customerBills } from '#business/payments/list'
import { methodButton } from '#business/payments/online'
import { nothing } from '#kit'
import { initWindowReady, isCode } from '#runtime'

initWindowReady({
  plusReady() {
    customerBills({
      pay: (order, reload) =>
        isCode(order.payState, PayState.Unpaid) ? methodButton(order, reload) : nothing,
    })
  },
})
