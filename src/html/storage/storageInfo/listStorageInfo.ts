// The storages of a washing company.
import { showStorageList } from '#business/storages/list'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // Passes the washing company's own two pages; unlike the maker's list, it gives no question
    // for deleting.
    showStorageList({
      receipts: '/html/storage/productInOrder/listProductInOrder.html',
      deliveries: '/html/storage/productOutOrder/listProductOutOrder.html',
    })
  },
})
