// Linen on its way to the user's storages, waiting to be booked in.
import { showTransferList } from '#business/storages/transfers'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    showTransferList({
      params: { orderState: 1, self: 1 },
      open: '/html/storage/storageTransferOrderInfo/showStorageTransferOrderInfoForInOrder.html',
      texts: 'listStorageTransferOrderInfoForInOrder',
    })
  },
})
