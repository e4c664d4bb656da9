// An older view of one work order for the washing company's staff: with the newest log entries only, and with the
// person who confirmed it at the customer in place of the approval. Managers see every order's fee.

import { mapButton, openPlace } from '#blocks/map'
import {
  confirmationCard,
  type OrderAnswer,
  OrderScreen,
  type OrderViewOptions,
  orderFacts,
  orderHead,
  orderLinesCard,
  orderLogCard,
  photosCard,
} from '#business/workOrders/view'
import { html } from '#kit'
import { hasRole, initWindowReady, managers, t } from '#runtime'

initWindowReady(new OrderScreen({ draw, isOnlyNormal: true, printsAtOnce: true }))

function draw(answer: OrderAnswer, { roles }: OrderViewOptions) {
  const order = answer.data
  const texts = { title: t('showWorkOrderInfo.lblPlace'), refusal: t('common.msgMapNotSupport') }
  const showPlace = (gps: unknown) => openPlace(gps, order.cusComName, texts)
  const logList = (order.logList ?? []).slice(-4).reverse()
  return html`${orderHead(order, { place: mapButton(order.gps, 'btnShowMap', showPlace) })}
    ${orderLinesCard(order, { hasNoCounts: true })} ${orderFacts(answer, { seesFee: hasRole(roles, managers), seesIncome: true })}
    ${confirmationCard(answer)} ${photosCard(order)}
    ${orderLogCard({ ...order, logList }, { showPlace, wholeLog: 'none' })}`
}
