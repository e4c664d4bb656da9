// The lists on which several delivery notes of a customer stand.
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { ContractSendOrderInfo } from '#business/deliveryNotes'
import { sendListFields } from '#business/deliveryNotes/sendLists'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // The row draws on the same field definitions as the form and the view of such a list, so a
    // change in `sendListFields` reaches all three. The names given here have to match fields
    // defined there.
    new ListScreen<ContractSendOrderInfo>({
      url: '/company/contractSendOrderInfo/ajax/loadContractSendOrderInfoList',
      row: listRow(
        sendListFields(),
        'orderNo',
        'cusComName',
        'deliveryDate',
        'receiveDate',
        'totalQty',
        'orderState',
      ),
      // Opening a row leads to the view; editing starts from there.
      open: ({ id }) =>
        `/html/company/contractSendOrderInfo/showContractSendOrderInfo.html?id=${id}`,
    })
  },
})
