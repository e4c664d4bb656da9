// Changes a merchant number.
import { RecordForm } from '#blocks/recordScreen'
import { merchantNumberFields } from '#business/merchants/numbers'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: merchantNumberFields(),
      load: '/company/comMerchantInfo/ajax/loadComMerchantInfo',
      save: '/company/comMerchantInfo/ajax/updateComMerchantInfo',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
