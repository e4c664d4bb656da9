// Several delivery notes of a customer become one, which it signs for.
import { showSendListForm } from '#business/deliveryNotes/sendLists'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    showSendListForm({
      save: '/company/contractOrderInfo/saveFromOrders',
      list: '/html/company/contractOrderInfo/listContractOrderInfo.html',
      stores: 'change',
    })
  },
})
