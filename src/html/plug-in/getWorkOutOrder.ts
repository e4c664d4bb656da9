/*
 * Lets the user pick a work-out order from a paged list, narrowed by the state that the address
 * names. Rows show the customer, the quantity and the time of creation, but only the order's
 * number is handed over.
 */
import { pagedPicker } from '#blocks/picker'
import type { WorkOutOrderInfo } from '#business/dispatch'
import { html } from '#kit'
import { fact, initWindowReady, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    pagedPicker<WorkOutOrderInfo>({
      url: '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfoList',
      // Who takes orders out chooses among those that wait for it.
      params: () => ({ outState: UrlParam.param('outState') }),
      id: ({ id }) => id,
      content: ({ cusComName, totalQty, createTime }) => html`
        <h2>${cusComName}</h2>
        <p>${t('common.lblQty')} ${totalQty}</p>
        <p>${fact(t('getWorkOutOrder.lblCreateTime'), createTime)}</p>
      `,
      // Receivers know the number as orderId, not as id.
      answer: ({ id }) => ({ orderId: id }),
    })
  },
})
