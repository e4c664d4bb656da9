// Changes goods that an invoice can name.
import { RecordForm } from '#blocks/recordScreen'
import { goodsFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

// Loads one product into a form of goodsFields and posts the changes as JSON; a general system
// message is set for failure.
initWindowReady({
  plusReady() {
    new RecordForm({
      fields: goodsFields(),
      load: '/invoice/fpGovProduct/ajax/loadFpGovProduct',
      save: '/invoice/fpGovProduct/ajax/updateFpGovProduct',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
