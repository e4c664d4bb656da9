// One work order for the hotel it was recorded for: what came and went, to be confirmed and paid.

import { openPlace, placeButton } from '#blocks/map'
import { recordRow } from '#blocks/record'
import { feeOf, isBilled, isDelivery, paymentTag, sourceTypeName } from '#business/workOrders'
import {
  CustomerOrder,
  type CustomerOrderAnswer,
  confirmationCard,
  orderHead,
  orderLinesCard,
  orderLogCard,
  photosCard,
  sideRecord,
  staffNames,
} from '#business/workOrders/view'
import { html, nothing } from '#kit'
import { initWindowReady, isZero, t } from '#runtime'

// Gives no texts of its own for sending, unlike the older screen, which names both the button and
// the message.
initWindowReady(new CustomerOrder({ view }))

function view(answer: CustomerOrderAnswer) {
  const { data: order, staffInfo, cusRef } = answer
  const refusal = t('common.msgMapNotSupport')
  // Opens a position under the customer's name, with the text for a refusal. The head's button
  // and, through `options`, the cards for lines and log share it.
  const showPlace = (gps: unknown) => openPlace(gps, order.cusComName, { refusal })
  // Only a delivery whose state is still zero offers the button for the staff's position; a
  // collection never does.
  const isUnderWay = isDelivery(order) && isZero(order.orderState)
  // Turned into a plain boolean: what counts here is whether a newer order exists, not what it
  // holds.
  const isSuperseded = !!sideRecord(answer, 'newerOrder')
  // `as const` keeps 'customer' as a literal type instead of widening it to string. Lines and log
  // get the same object, so they treat the reader alike.
  const options = { reader: 'customer', showPlace, isSuperseded } as const
  // The fee row depends on the customer's terms in `cusRef`, which comes beside the order in the
  // answer, not inside it as in the list.
  return html`${orderHead(order, {
    title: order.comName,
    place: isUnderWay ? placeButton(() => showPlace(staffInfo?.gps), 'btnCurrentMap') : nothing,
  })}
  ${orderLinesCard(order, options)}
    <section class="card">
      ${isBilled(order, cusRef) ? recordRow(t('showWorkOrderInfo.lblWashingAmount'), html`${paymentTag(order)} <b class="amount">${feeOf(order)}</b>`, 'feeBox') : nothing}
      ${recordRow(t('showWorkOrderInfo.lblSubmiter'), staffNames(order.assistList))}
      ${recordRow(t('showWorkOrderInfo.lblCreateTime'), order.createTime)}
      ${recordRow(t('showWorkOrderInfo.lblSourceType'), sourceTypeName(order))}
    </section>
    ${confirmationCard(answer)} ${photosCard(order)} ${orderLogCard(order, options)}`
}
