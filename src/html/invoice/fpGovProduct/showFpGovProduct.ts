// Goods that an invoice can name, to be read.
import { RecordView } from '#blocks/recordScreen'
import { goodsFields } from '#business/invoices/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: goodsFields(),
      load: '/invoice/fpGovProduct/ajax/loadFpGovProduct',
    })
  },
})
