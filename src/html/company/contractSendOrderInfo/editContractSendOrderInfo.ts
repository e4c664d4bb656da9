/*
 * Loads one list of delivery notes into a form and sends the changed values to a second address.
 * `RecordForm` runs both steps over the fields that `sendListFields` gives.
 */
import { RecordForm } from '#blocks/recordScreen'
import type { ContractSendOrderInfo } from '#business/deliveryNotes'
import { sendListFields } from '#business/deliveryNotes/sendLists'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm<ContractSendOrderInfo>({
      fields: sendListFields(),
      load: '/company/contractSendOrderInfo/ajax/loadContractSendOrderInfo',
      save: '/company/contractSendOrderInfo/ajax/updateContractSendOrderInfo',
    })
  },
})
