// The chips that one goods receipt booked in, and how many pieces are missing.
import { chipList } from '#business/chips/list'
import { html, nothing } from '#kit'
import { fact, initWindowReady, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    chipList({
      url: '/storage/productChipDetail/ajax/loadProductChipDetailList',
      params: { inOrderId: UrlParam.param('inOrderId') },
      head: ({ productName, productInOrder }) => {
        const missing = Number(productInOrder?.diffQty)
        return html`<div class="row">
          <b>${fact(t('chips.lblProduct'), productName)}</b>
          ${missing > 0 ? html`<span>${fact(t('chips.lblMissing'), missing)}</span>` : nothing}
        </div>`
      },
    })
  },
})
