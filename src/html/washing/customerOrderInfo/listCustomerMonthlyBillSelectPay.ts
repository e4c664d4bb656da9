// An older address of a hotel's bills, where the payer chooses between WeChat and a bank transfer.
import { customerBills } from '#business/payments/list'
import { methodButton } from '#business/payments/online'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    customerBills({ pay: methodButton })
  },
})
