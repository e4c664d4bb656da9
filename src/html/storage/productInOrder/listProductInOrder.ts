// What came into a storage of a washing company, and the ways to book in more.
import { receiptText, showReceiptList, sourceOf } from '#business/storages/receipts'
import { actionSheet, addToTitleBar, html, icon } from '#kit'
import { initWindowReady, openWindow, t, UrlParam } from '#runtime'

/**
 * Shows the receipts of types 0, 1 and 4 and adds a title bar button for a menu of further pages.
 * The two pages that book linen in are given the storage from this page's address, while the list
 * by product is given none. The addresses are also the values of the menu, so the user's choice is
 * itself the address to open.
 */
const { storageId = '' } = UrlParam.texts()
/**
 * Thanks to the default above, a page without a storage gives `storageId=` here and not
 * `storageId=undefined`.
 */
const byChips = `/html/storage/productInOrder/addProductInOrderByBle.html?storageId=${storageId}`
const byHand = `/html/storage/productInOrder/addProductInOrder.html?storageId=${storageId}`
const byProduct = '/html/storage/productInOrder/listInOrderDetail.html'

async function openMenu(): Promise<void> {
  const address = await actionSheet(
    [
      { value: byChips, text: receiptText('menuInDevice') },
      { value: byHand, text: receiptText('menuInManual') },
      { value: byProduct, text: receiptText('menuByProduct') },
    ],
    { title: receiptText('pageTitle') },
  )
  // A menu closed without a choice opens nothing. The list by product is opened with `_self`; for
  // the two forms the target is left to `openWindow`.
  if (address) openWindow(address, address === byProduct ? '_self' : undefined)
}

initWindowReady({
  plusReady() {
    addToTitleBar(
      html`<button type="button" aria-label=${receiptText('btnMenu')} @click=${openMenu}>${icon('ellipsis')}</button>`,
    )
    showReceiptList({
      types: [0, 1, 4],
      lines: (receipt) => [
        [receiptText('lblSourceType'), receipt.cusComId ? sourceOf(receipt) : ''],
        [receiptText('lblNickname'), receipt.nickname],
        [receiptText('lblCreateTime'), receipt.createTime],
        [t('common.lblNote'), receipt.note],
      ],
      side: ({ totalCount }) =>
        html`<small>${receiptText('lblTotalCount')}</small><br /><b class="amount">${totalCount}</b>`,
      open: ({ inOrderId }) =>
        `/html/storage/productInOrder/showProductInOrder.html?inOrderId=${inOrderId}`,
    })
  },
})
