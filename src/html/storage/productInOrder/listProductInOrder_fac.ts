// What came into a storage of a linen maker, and whether it has gone out since.
import { receiptText, showReceiptList } from '#business/storages/receipts'
import { addToTitleBar, html, icon } from '#kit'
import { initWindowReady, isZero, UrlParam } from '#runtime'

// Lists the receipts of types 0, 1 and 2, with a button that leads to booking in for the same
// storage. `orderState` decides both the tag and whether a receipt can be deleted: zero is shown
// as not out and can be deleted, and any other state is shown as out and cannot.
initWindowReady({
  plusReady() {
    const { storageId = '' } = UrlParam.texts()
    const add = `/html/storage/productInOrder/addProductInOrderFacByBle.html?storageId=${storageId}`
    addToTitleBar(
      html`<button type="button" url=${add} aria-label=${receiptText('optOrderType0')}>${icon('plus')}</button>`,
    )
    showReceiptList({
      types: [0, 1, 2],
      lines: ({ cusComId, cusComName, nickname, productNames, totalCount, createTime }) => [
        [receiptText('lblComName'), cusComId ? cusComName : ''],
        [receiptText('lblProducts'), productNames],
        [receiptText('lblTotalCount'), totalCount],
        [receiptText('lblNickname'), nickname],
        [receiptText('lblCreateTime'), createTime],
      ],
      side: ({ orderState }) =>
        isZero(orderState)
          ? html`<span class="tag tag-wait">${receiptText('txtNotOut')}</span>`
          : html`<span class="tag tag-good">${receiptText('txtOut')}</span>`,
      // Keep this test equal to the one for the tag, or a receipt marked as out would be offered
      // for deletion.
      canDelete: ({ orderState }) => isZero(orderState),
    })
  },
})
