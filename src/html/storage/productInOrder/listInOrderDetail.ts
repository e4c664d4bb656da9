// What was bought, product by product and for all storages.
import { dateRangeRow, pickerRow } from '#blocks/form'
import { byContent, ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import { productTitle } from '#business/products'
import type { ReceivedProduct } from '#business/storages'
import { receiptText } from '#business/storages/receipts'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

// Lists received products of order type 0, which can be narrowed by dates and by product. A row
// stands for a product and not for a receipt, so two rows can lead to the same receipt. For that
// reason `inOrderId` serves to open the receipt but would not tell rows apart, and the key is
// taken from the content instead.
initWindowReady({
  plusReady() {
    new ListScreen<ReceivedProduct>({
      url: '/storage/productInOrderDetail/ajax/loadProductInOrderDetailList',
      key: byContent,
      params: { orderType: 0 },
      queryTitle: receiptText('dlgQueryTitle'),
      query: html`${dateRangeRow()}
        ${pickerRow({
          kind: 'product',
          label: t('common.thProduct'),
          key: 'productId',
          name: 'productName',
          sendsName: true,
          params: { excludeSys: 1 },
        })}`,
      // Quantity, time and note are taken out first, and the rest of the row goes to
      // `productTitle` as the product. A field named here is therefore no longer there for the
      // title.
      row: ({ qty, createTime, note, ...product }) =>
        html`<div>
            <h3>${productTitle(product)}</h3>
            ${factLines([
              [receiptText('lblCreateTime'), createTime],
              [t('common.lblNote'), note],
            ])}
          </div>
          <div class="side">
            <small>${receiptText('lblTotalCount')}</small><br /><b class="amount">${qty}</b>
          </div>`,
      open: ({ inOrderId }) =>
        `/html/storage/productInOrder/showProductInOrder.html?inOrderId=${inOrderId}`,
    })
  },
})
