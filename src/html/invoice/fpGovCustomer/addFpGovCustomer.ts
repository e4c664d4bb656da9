// A new buyer to whom invoices can be made out.
import { RecordForm } from '#blocks/recordScreen'
import { buyerFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: buyerFields(),
      save: '/invoice/fpGovCustomer/ajax/saveFpGovCustomer',
      isJson: true,
      failure: t('common.msgSystemError'),
      list: '/html/invoice/fpGovCustomer/listFpGovCustomer.html',
    })
  },
})
