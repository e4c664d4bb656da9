// A transfer that has arrived, and is booked into its new storage from here.
import { showTransfer } from '#business/storages/transfers'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    showTransfer({
      from: 1,
      button: 'btnBookIn',
      question: 'msgConfirmIn',
      done: 'msgIn',
      url: '/storage/productInOrder/ajax/saveFromTransferOrder',
    })
  },
})
