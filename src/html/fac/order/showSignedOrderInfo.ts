// Where the buyer of linen lands after signing, from outside and perhaps without a login: the order, and its first
// payment.
import type { FacOrderPayPlan } from '#business/supplyOrders'
import { numberedName } from '#business/supplyOrders/plan'
import {
  contractRows,
  firstToPay,
  orderRows,
  payFirst,
  payOnArrival,
  planOf,
  supplyOrderView,
} from '#business/supplyOrders/view'
import { format, initWindowReady, isZero, money, t } from '#runtime'

/**
 * Shows the order and its plan by instalments, with a payment button on at most one of them. The
 * local `isDue` checks number and date, `firstToPay` picks the instalment, and `payFirst` carries
 * out the payment and gets `reload` for afterwards. `payOnArrival` runs as soon as the order is
 * opened.
 */
const text = (key: string) => t(`showFacOrder.${key}`)

const lines = ({ planDate, planAmount }: FacOrderPayPlan): [string, unknown][] => [
  [text('lblPlanDate'), planDate],
  [text('lblNeedPayAmount'), money(planAmount)],
]

initWindowReady({
  plusReady() {
    const today = format(new Date(), 'yyyy-MM-dd')
    // Days written as yyyy-MM-dd sort like dates, so comparing text is enough. The time must be
    // cut off first: '2024-05-03 00:00:00' sorts after '2024-05-03', and an instalment due today
    // would be left out.
    const isDue = ({ planNo, planDate }: FacOrderPayPlan) =>
      isZero(planNo) && String(planDate).slice(0, 10) <= today
    supplyOrderView((reload) => ({
      fields: [
        orderRows.payType(),
        orderRows.useChip(),
        orderRows.createTime(),
        orderRows.goods({ price: 'price' }),
        orderRows.totalQty(),
        ...orderRows.amounts(),
        ...orderRows.instalments().slice(0, 3),
        planOf({
          title: text('lblPlanByInstalments'),
          heading: numberedName,
          when: ({ contract }) => !!contract && !isZero(contract.contractState),
          lines,
          stateName: ({ payStateName }) => payStateName,
          steps: [
            {
              text: text('btnPay'),
              // The plans are compared by identity, so this holds only while `firstToPay` returns
              // the very object from the order and not a copy.
              when: (plan, order) => isDue(plan) && plan === firstToPay(order),
              tap: (_, button, order) => void payFirst(order, button, reload),
            },
          ],
        }),
        ...orderRows.contact(),
      ],
      below: contractRows,
      opened: (order) => payOnArrival(order, reload),
    }))
  },
})
