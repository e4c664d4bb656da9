// An older address of a hotel's work order: fewer facts, and the lines just as they were recorded.

import { lineTable, recordRow } from '#blocks/record'
import { feeOf, isByHand, isDelivery, orderDay, type WorkOrderDetail } from '#business/workOrders'
import {
  CustomerOrder,
  type CustomerOrderAnswer,
  confirmationCard,
  photosCard,
  staffNames,
} from '#business/workOrders/view'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

const text = (key: string) => t(`showCustomerMonthOrderInfo.${key}`)

// The order object itself is the argument, so it must offer what initWindowReady calls. `view` may
// be used before its declaration because function declarations are hoisted.
initWindowReady(
  new CustomerOrder({
    view,
    btnSend: 'showCustomerMonthOrderInfo.btnSend',
    msgSent: 'showCustomerMonthOrderInfo.msgSent',
  }),
)

function view(answer: CustomerOrderAnswer) {
  const { data: order } = answer
  // Headings for the two count columns. The numbers below come from `getCount` and `oweCount` in
  // both directions; only their captions change. The second one is used just for orders written by
  // hand.
  const [first, second] = isDelivery(order)
    ? [t('common.lblCheckQty'), text('lblOweQty')]
    : [t('common.lblSendQty'), t('common.lblBackQty')]
  // feeOf gets an object with nothing but the amount, so no other field of the order can sway it
  // here. `amount` wins unless it is null or undefined, so a 0 counts: amount 0 and washingAmount
  // 35 give the fee of 0.
  const fee = feeOf({ washingAmount: order.amount ?? order.washingAmount })
  // A missing list of lines becomes an empty one, so the table is still drawn.
  return html`<section class="card">
      ${recordRow(text('lblDept'), order.cusDeptName, 'cusDeptBox')}
      ${recordRow(text('lblWashingCompany'), order.comName)}
      ${recordRow(t('showWorkOrderInfo.lblOrderDate'), orderDay(order))}
      ${recordRow(t('showWorkOrderInfo.lblCreateTime'), order.createTime)}
    </section>
    <section class="card">
      ${lineTable(order.workOrderDetailList ?? [], [
        { title: t('common.thProduct'), value: ({ productName }) => productName },
        { title: first, kind: 'count', value: ({ getCount }) => getCount },
        // Only who writes an order by hand notes these.
        ...(isByHand(order)
          ? [
              {
                title: second,
                kind: 'count' as const,
                value: ({ oweCount }: WorkOrderDetail) => oweCount,
              },
            ]
          : []),
      ])}
    </section>
    <section class="card">
      ${recordRow(text('lblAmount'), html`<b class="bad">${fee}</b>`)}
      ${recordRow(t('showWorkOrderInfo.lblSubmiter'), staffNames(order.assistList))}
    </section>
    ${photosCard(order)} ${confirmationCard(answer)}`
}
