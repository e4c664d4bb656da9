// Changes a line of an invoice.
import { RecordForm } from '#blocks/recordScreen'
import { lineFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

// Loads an invoice line into the form and posts it back as JSON to the update address, with
// lineFields for both.
initWindowReady({
  plusReady() {
    new RecordForm({
      fields: lineFields(),
      load: '/invoice/fpOrderDetail/ajax/loadFpOrderDetail',
      save: '/invoice/fpOrderDetail/ajax/updateFpOrderDetail',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
