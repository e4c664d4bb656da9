// Linen that moves between a company's storages.
import { showTransferList } from '#business/storages/transfers'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    showTransferList({
      params: { orderState: UrlParam.texts().orderState ?? '' },
      open: '/html/storage/storageTransferOrderInfo/showStorageTransferOrderInfo.html',
      texts: 'listStorageTransferOrderInfo',
      showsState: true,
    })
  },
})
