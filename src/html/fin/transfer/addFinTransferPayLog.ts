// Pays money into somebody's WeChat balance.
import { RecordForm } from '#blocks/recordScreen'
import { transferFields } from '#business/finance/books'
import { initWindowReady, t } from '#runtime'

// Offers the transfer fields as a form and posts them to be saved, with the list of transfers
// named as its list screen.
initWindowReady({
  plusReady() {
    new RecordForm({
      fields: transferFields(),
      save: '/fin/finTransferPayLog/saveFinTransferPayLog',
      // An answer without returnState leaves the place in the message empty.
      savedText: ({ data }) => t('finTransferPayLog.msgSaved', { result: data?.returnState ?? '' }),
      list: '/html/fin/transfer/listFinTransferPayLog.html',
    })
  },
})
