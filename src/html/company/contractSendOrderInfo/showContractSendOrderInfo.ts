// What several delivery notes bring to a customer, with counts and prices.
import { RecordView } from '#blocks/recordScreen'
import type { ContractSendOrderInfo } from '#business/deliveryNotes'
import { sendListFields } from '#business/deliveryNotes/sendLists'
import { initWindowReady, openWindow, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView<ContractSendOrderInfo>({
      fields: sendListFields(),
      load: '/company/contractSendOrderInfo/loadContractSendOrderInfo',
      // The customer's name comes beside the record, in `extra`, and is put into it so that a
      // field can show it. `data` is spread last: if it has a `cusComName` of its own, that one
      // wins.
      take: ({ data, extra }) => ({ cusComName: extra?.cusInfo?.comName, ...data }),
      actions: [
        {
          text: t('common.btnEdit'),
          // The id is taken from the loaded record, not from the address.
          tap: (_, _button, { id }) =>
            openWindow(
              `/html/company/contractSendOrderInfo/editContractSendOrderInfo.html?id=${id}`,
            ),
        },
      ],
    })
  },
})
