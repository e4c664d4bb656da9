// Several delivery notes of a customer become one, which it signs for.
import { showSendListForm } from '#business/deliveryNotes/sendLists'
import { initWindowReady } from '#runtime'

const notes = '/html/company/contractOrderInfo/listContractOrderInfo.html'

initWindowReady({
  plusReady() {
    showSendListForm({
      save: '/company/contractOrderInfo/saveFromOrders',
      list: notes,
      repeats: { lookIn: notes },
    })
  },
})
