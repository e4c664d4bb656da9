// The storages of a maker of linen, who sends out what was ordered.
import { showStorageList } from '#business/storages/list'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    showStorageList({
      receipts: '/html/storage/productInOrder/listProductInOrder_fac.html',
      deliveries: '/html/fac/order/listOrderInfoForOut.html',
      question: t('listStorageInfo.msgConfirmDelete'),
    })
  },
})
