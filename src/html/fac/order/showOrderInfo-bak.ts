// The oldest address of a supply order: its instalments with their interest, payable in the month in which they are due.

import {
  contractRows,
  orderRows,
  pay,
  planOf,
  purchaseView,
  signContract,
} from '#business/supplyOrders/view'
import { addAmounts, format, initWindowReady, money, t } from '#runtime'

/**
 * Shows an order with its goods, amounts and instalments, and offers payment on instalments whose
 * month matches the current one. The day is taken once when the window is ready, and each plan is
 * compared with it through `monthOf`.
 */
const text = (key: string) => t(`showFacOrder.${key}`)
/**
 * Works by position, so the day must start as yyyy-MM-dd: '2024-03-15' gives '03'.
 */
const monthOf = (day: string) => day.slice(5, 7)

initWindowReady({
  plusReady() {
    const today = format(new Date(), 'yyyy-MM-dd')
    purchaseView((reload) => ({
      fields: [
        orderRows.payType(),
        orderRows.useChip(),
        orderRows.goods({ price: 'price' }),
        orderRows.totalQty(),
        ...orderRows.amounts(),
        ...orderRows.instalments(),
        planOf({
          // The amount is shown without the interest, which has a line of its own: a `planAmount`
          // of 1050 with an `interest` of 50 reads as 1000 and 50.
          lines: ({ planDate, planAmount, interest }) => [
            [text('lblPlanDate'), planDate],
            [text('lblPlanAmount'), money(addAmounts([planAmount, -interest]))],
            [text('lblInterest'), money(interest)],
          ],
          steps: [
            pay({ reload, when: ({ planDate }) => monthOf(String(planDate)) === monthOf(today) }),
          ],
        }),
      ],
      below: contractRows,
      actions: [signContract()],
    }))
  },
})
