// A new merchant number.
import { RecordForm } from '#blocks/recordScreen'
import { merchantNumberFields } from '#business/merchants/numbers'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: merchantNumberFields(),
      save: '/company/comMerchantInfo/ajax/saveComMerchantInfo',
      isJson: true,
      failure: t('common.msgSystemError'),
      list: '/html/sys/comMerchantInfo/listComMerchantInfo.html',
    })
  },
})
