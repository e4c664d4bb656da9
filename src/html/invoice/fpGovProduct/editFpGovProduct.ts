// Changes goods that an invoice can name.
import { RecordForm } from '#blocks/recordScreen'
import { goodsFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: goodsFields(),
      load: '/invoice/fpGovProduct/ajax/loadFpGovProduct',
      save: '/invoice/fpGovProduct/ajax/updateFpGovProduct',
      // They may have been copied from the tax platform meanwhile: invoices would have the old rate again.
      isJson: true,
      failure: t('common.msgSystemError'),
      list: '/html/invoice/fpGovProduct/listFpGovProduct.html',
    })
  },
})
