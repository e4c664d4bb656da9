// A transfer, whose goods leave their storage from here.
import { showTransfer } from '#business/storages/transfers'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    showTransfer({
      from: 0,
      button: 'btnSendOut',
      question: 'msgConfirmOut',
      done: 'msgOut',
      url: '/storage/storageTransferOrderInfo/updateOrderState',
      type: 'get',
      fields: { orderState: 1 },
      showsState: true,
    })
  },
})
