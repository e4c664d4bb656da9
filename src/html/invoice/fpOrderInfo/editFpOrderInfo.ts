// Puts right what the tax platform is told of an invoice.
import { RecordForm } from '#blocks/recordScreen'
import { invoiceFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: invoiceFields(),
      load: '/invoice/fpOrderInfo/ajax/loadFpOrderInfo',
      save: '/invoice/fpOrderInfo/ajax/updateFpOrderInfo',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
