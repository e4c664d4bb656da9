// Changes the login of a company at the tax bureau.
import { RecordForm } from '#blocks/recordScreen'
import { merchantFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: merchantFields(),
      load: '/invoice/fpMerchantInfo/ajax/loadFpMerchantInfo',
      save: '/invoice/fpMerchantInfo/ajax/updateFpMerchantInfo',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
