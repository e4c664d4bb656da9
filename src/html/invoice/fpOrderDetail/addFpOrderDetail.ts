// A new line of an invoice.
import { RecordForm } from '#blocks/recordScreen'
import { lineFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

// Posts a new invoice line as JSON; having no load address, the form starts without a stored
// record.
initWindowReady({
  plusReady() {
    new RecordForm({
      fields: lineFields(),
      save: '/invoice/fpOrderDetail/ajax/saveFpOrderDetail',
      isJson: true,
      failure: t('common.msgSystemError'),
      list: '/html/invoice/fpOrderDetail/listFpOrderDetail.html',
    })
  },
})
