// An older address of a supply order: its buyer pays what is due, in any order and without the balance.
import { FacPayState, isDue } from '#business/supplyOrders'
import {
  contractRows,
  makersSteps,
  orderRows,
  pay,
  purchaseFields,
  purchaseView,
  receipt,
  signContract,
} from '#business/supplyOrders/view'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    purchaseView((reload) => ({
      fields: purchaseFields({
        reload,
        head: [
          orderRows.id(),
          orderRows.buyer(),
          orderRows.payType(),
          orderRows.useChip(),
          orderRows.createTime(),
        ],
        price: 'realPrice',
        steps: [pay({ reload, when: isDue })],
      }),
      below: contractRows,
      actions: [
        ...makersSteps({ reload, payStates: [FacPayState.Partly, FacPayState.Paid] }),
        signContract(),
        receipt(reload),
      ],
    }))
  },
})
