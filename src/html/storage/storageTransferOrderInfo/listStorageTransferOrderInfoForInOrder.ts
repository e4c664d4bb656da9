// Linen on its way to the user's storages, waiting to be booked in.
import { showTransferList } from '#business/storages/transfers'
import { fireReloadListOnLeave, initWindowReady } from '#runtime'

// The menu behind it tells how many are waiting.
fireReloadListOnLeave()

initWindowReady({
  plusReady() {
    showTransferList({
      params: { orderState: 1, self: 1 },
      open: '/html/storage/storageTransferOrderInfo/showStorageTransferOrderInfoForInOrder.html',
      texts: 'listStorageTransferOrderInfoForInOrder',
    })
  },
})
