// Changes a buyer.
import { RecordForm } from '#blocks/recordScreen'
import { buyerFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: buyerFields(),
      load: '/invoice/fpGovCustomer/ajax/loadFpGovCustomer',
      save: '/invoice/fpGovCustomer/ajax/updateFpGovCustomer',
      // Its title and mail address may have been corrected meanwhile: invoices would carry the old ones again.
      isJson: true,
      failure: t('common.msgSystemError'),
      list: '/html/invoice/fpGovCustomer/listFpGovCustomer.html',
    })
  },
})
