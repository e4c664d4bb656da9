// What came into storages, line by line. The forms beside this list are for lines of what goes out.
import { byContent, ListScreen } from '#blocks/list'
import type { ReceivedProduct } from '#business/storages'
import { html, nothing } from '#kit'
import { fact, initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new ListScreen<ReceivedProduct>({
      url: '/company/productInOrderDetail/ajax/loadProductInOrderDetailList',
      key: byContent,
      params: { orderType: 0 },
      row: ({ productName, qty, createTime, note }) =>
        html`<div>
            <h3>${productName}</h3>
            <p>${createTime}</p>
            ${note ? html`<p>${fact(t('common.lblNote'), note)}</p>` : nothing}
          </div>
          <div class="side"><b class="amount">${qty}</b></div>`,
    })
  },
})
