// The chips that one goods receipt booked in.
import { chipList } from '#business/chips/list'
import { html } from '#kit'
import { fact, initWindowReady, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    chipList({
      url: '/storage/productChipDetail/ajax/loadProductChipDetailList',
      params: { inOrderId: UrlParam.param('inOrderId') },
      head: ({ productName, skuName }) =>
        html`<div class="row"><b>${productName}</b><span>${fact(t('chips.lblSpec'), skuName)}</span></div>`,
    })
  },
})
