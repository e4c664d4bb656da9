// Changes a buyer.
import { RecordForm } from '#blocks/recordScreen'
import { buyerFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

// Loads a buyer into the form and posts the changes as JSON to the update address, not the one for
// new buyers.
initWindowReady({
  plusReady() {
    new RecordForm({
      fields: buyerFields(),
      load: '/invoice/fpGovCustomer/ajax/loadFpGovCustomer',
      save: '/invoice/fpGovCustomer/ajax/updateFpGovCustomer',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
