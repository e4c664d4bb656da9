// Several delivery notes of a customer are put on one list, which it can sign for.
import { showSendListForm } from '#business/deliveryNotes/sendLists'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    showSendListForm({
      save: '/company/contractSendOrderInfo/saveFromOrders',
      list: ({ data }) =>
        `/html/company/contractSendOrderInfo/showContractSendOrderInfo.html?id=${data.id}`,
    })
  },
})
