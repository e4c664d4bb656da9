// What was bought, product by product and for all storages.
import { dateRangeRow, pickerRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { ReceivedProduct } from '#business/storages'
import { receiptText } from '#business/storages/receipts'
import { html, nothing } from '#kit'
import { fact, initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new ListScreen<ReceivedProduct>({
      url: '/storage/productInOrderDetail/ajax/loadProductInOrderDetailList',
      params: { orderType: 0 },
      queryTitle: receiptText('dlgQueryTitle'),
      query: html`${dateRangeRow()}
        ${pickerRow({
          kind: 'product',
          label: t('common.thProduct'),
          key: 'productId',
          name: 'productName',
          params: { excludeSys: 1 },
        })}`,
      row: ({ productName, qty, createTime, note }) =>
        html`<div>
            <h3>${productName}</h3>
            <p>${fact(receiptText('lblCreateTime'), createTime)}</p>
            ${note ? html`<p>${fact(t('common.lblNote'), note)}</p>` : nothing}
          </div>
          <div class="side">
            <small>${receiptText('lblTotalCount')}</small><br /><b class="amount">${qty}</b>
          </div>`,
      open: ({ inOrderId }) =>
        `/html/storage/productInOrder/showProductInOrder.html?inOrderId=${inOrderId}`,
    })
  },
})
