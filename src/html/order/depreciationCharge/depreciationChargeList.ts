// What a washing company charges one customer for linen that wore out too soon.
import { ListScreen } from '#blocks/list'
import { factLines, plainLabel } from '#blocks/record'
import { isCancelled, isUnpaid, type OrderInfo } from '#business/payments'
import { billTag } from '#business/payments/list'
import { addToTitleBar, html, icon, nothing } from '#kit'
import { fact, initWindowReady, money, save, t, UrlParam } from '#runtime'
import { chargeSheet } from './chargeSheet'

const text = (key: string) => t(`depreciation.${key}`)

initWindowReady({ plusReady })

/**
 * The address names the customer by comId, and both the list and the form for a new charge use it.
 * The list refers to row, and row to cancel, further down; function declarations are hoisted, so
 * the order doesn't matter.
 */
function plusReady() {
  const { comId = '' } = UrlParam.texts()
  const list: ListScreen<OrderInfo> = new ListScreen<OrderInfo>({
    url: '/order/orderInfo/ajax/loadOrderInfoList',
    params: { orderType: 5, comId, payState: -1 },
    row,
    key: ({ orderId }) => orderId,
    open: ({ orderId }) =>
      `/html/order/orderInfo/showOrderInfo.html?orderId=${encodeURIComponent(orderId)}`,
  })

  // The list is loaded again after a success and after a refusal, so the row shows the state the
  // server has now. The tapped button goes along to save.
  async function cancel(order: OrderInfo, button: HTMLElement) {
    const saved = await save({
      url: '/order/orderInfo/ajax/updateState',
      type: 'get',
      data: { orderId: order.orderId, state: 2 },
      button,
      // The customer may have paid it meanwhile.
      afterRefusal: list.refresh,
    })
    if (saved) list.refresh()
  }

  function row(order: OrderInfo) {
    // Only a charge that is neither cancelled nor paid gets the button to cancel it.
    const isOpen = !isCancelled(order) && isUnpaid(order)
    return html`<div>
        <h3>
          ${fact(plainLabel(text('lblOrderAmount')), money(order.orderAmount))}
          ${billTag(order)}
        </h3>
        ${factLines([
          [text('lblOrderType'), order.orderTypeName],
          [text('lblOrderTime'), order.orderTime],
          [text('lblNote'), order.note],
        ])}
      </div>
      ${
        isOpen
          ? html`<div class="side">
              <button
                type="button"
                class="btn btn-small"
                @click=${({ currentTarget }: Event) => cancel(order, currentTarget as HTMLElement)}
              >${text('btnCancel')}</button>
            </div>`
          : nothing
      }`
  }

  // One sheet serves the page for as long as it is open. list.refresh and sheet.open are handed
  // over as bare functions, so they must work without being called on their object.
  const sheet = chargeSheet(comId, list.refresh)
  addToTitleBar(
    html`<button type="button" id="btnAdd" aria-label=${text('menuAdd')} @click=${sheet.open}>
      ${icon('plus')}
    </button>`,
  )
}
