// What a maker's storekeepers have to send: how many pieces, and no amounts.
import { choiceRow, customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen, offerScreens } from '#blocks/list'
import type { FacOrderInfo } from '#business/supplyOrders'
import { orderDay, orderLines } from '#business/supplyOrders/list'
import { html, nothing } from '#kit'
import { addQuery, initWindowReady, isCode, t, UrlParam } from '#runtime'

const text = (key: string) => t(`listFacOrder.${key}`)

/**
 * The folder of the delivery notes, to which both the rows and the menu lead.
 */
const notes = '/html/storage/productOutOrder'

/** Whoever comes from a storage sends from there, unless they choose another one. */
function fromHere(screen: string): string {
  // Either value may be missing from the address and then becomes an empty string, so the
  // parameters never hold the word 'undefined'.
  const { storageId = '', storageName = '' } = UrlParam.texts()
  const storage = new URLSearchParams({ storageId, storageName })
  // The id decides: without it the screen is opened as it is, even if a name was given. With an id
  // of 5, storageId=5 and the encoded name are added, also behind a query that the address has
  // already.
  return storageId ? addQuery(screen, String(storage)) : screen
}

function row(order: FacOrderInfo) {
  // An order of which nothing has gone yet may lack outedQty, which then counts as 0. Of 100
  // pieces with 30 sent, 70 remain. If the total is unreadable the rest is NaN, and NaN > 0 is
  // false, so no button appears.
  const rest = Number(order.totalQty) - Number(order.outedQty || 0)
  // Governs the two lines about what is sent and what is left. The button below doesn't ask for it
  // and goes by the rest alone, so a partly sent order keeps its button until nothing remains.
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
              url=${fromHere(`${notes}/addProductOutOrderForPurchase.html?orderId=${order.id}`)}
            >${text('btnOut')}</button>`
          : nothing
      }`,
  })
}

initWindowReady({
  plusReady() {
    // The row has two targets: the button leads to a new delivery note for this order, a tap
    // elsewhere to the order itself through `open`.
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
      // The order is opened without the storage, which matters for sending and not for reading.
      open: ({ id }) => `/html/fac/order/showOrderInfo.html?id=${id}`,
      empty: text('txtNone'),
    })
    // The two ways to send take the storage along, like the button in a row. The list of delivery
    // notes is opened without it.
    offerScreens(text('pageTitle'), [
      { value: `${notes}/listProductOutOrder.html`, text: text('menuOutList') },
      {
        value: fromHere(`${notes}/addProductOutOrderByBleForFac.html`),
        text: text('menuOutByDevice'),
      },
      { value: fromHere(`${notes}/addProductOutOrder.html`), text: text('menuOutByHand') },
    ])
  },
})
