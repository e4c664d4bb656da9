// What a maker's storekeepers have to send: how many pieces, and no amounts.
import { choiceRow, customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { FacOrderInfo } from '#business/supplyOrders'
import { orderDay, orderLines } from '#business/supplyOrders/list'
import { actionSheet, addToTitleBar, html, icon, nothing } from '#kit'
import { initWindowReady, isCode, openWindow, t } from '#runtime'

const text = (key: string) => t(`listFacOrder.${key}`)
const notes = '/html/storage/productOutOrder'

function row(order: FacOrderInfo) {
  const rest = Number(order.totalQty) - Number(order.outedQty || 0)
  const isSent = isCode(order.orderState, 2)
  return orderLines(order, {
    title: order.cusComName,
    lines: [
      [text('lblId'), order.id],
      [text('lblSignTime'), order.signTime],
      [text('lblErpNo'), order.erpNo],
      [text('lblCreateTime'), orderDay(order)],
      [text('lblTotalQty'), order.totalQty],
      [text('lblToSend'), isSent && html`<span class="bad">${rest}</span>`],
      [text('lblSent'), isSent && (order.outedQty || '0')],
      [t('showFacOrder.lblNote'), order.note],
    ],
    side: html`<p>${order.orderStateName}</p>
      ${
        rest > 0
          ? html`<button
              type="button"
              class="btn btn-small btn-primary"
              url="${notes}/addProductOutOrderForPurchase.html?orderId=${order.id}"
            >${text('btnOut')}</button>`
          : nothing
      }`,
  })
}

async function openMenu() {
  const screen = await actionSheet(
    [
      { value: 'listProductOutOrder', text: text('menuOutList') },
      { value: 'addProductOutOrderByBleForFac', text: text('menuOutByDevice') },
      { value: 'addProductOutOrder', text: text('menuOutByHand') },
    ],
    { title: text('pageTitle') },
  )
  if (screen) openWindow(`${notes}/${screen}.html`)
}

initWindowReady({
  plusReady() {
    new ListScreen<FacOrderInfo>({
      url: '/fac/facOrderInfo/loadFacOrderInfoListForOut',
      queryTitle: text('dlgQueryTitle'),
      query: html`${dateRangeRow()}
        ${choiceRow({
          name: 'orderState',
          label: text('lblOrderState'),
          all: t('common.txtAll'),
          choices: [
            { value: 1, text: text('optToSend') },
            { value: 2, text: text('optSent') },
            { value: 4, text: text('optDone') },
          ],
        })}
        ${customerRow({ sendsName: true })}`,
      row,
      open: ({ id }) => `/html/fac/order/showOrderInfo.html?id=${id}`,
      empty: text('txtNone'),
    })
    addToTitleBar(
      html`<button type="button" id="btnMenu" aria-label=${text('btnMenu')} @click=${openMenu}>
        ${icon('ellipsis')}
      </button>`,
    )
  },
})
