// Puts right what the tax platform is told of a red invoice.
import { RecordForm } from '#blocks/recordScreen'
import { redFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: redFields(),
      load: '/invoice/fpRedOrderInfo/ajax/loadFpRedOrderInfo',
      save: '/invoice/fpRedOrderInfo/ajax/updateFpRedOrderInfo',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
