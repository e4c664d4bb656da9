// Money that was paid into the WeChat balances of people on a company's staff.
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { FinTransferPayLog } from '#business/finance'
import { transferFields } from '#business/finance/books'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new ListScreen<FinTransferPayLog>({
      url: '/fin/finTransferPayLog/loadFinTransferPayLogList',
      row: listRow(transferFields(), 'createTime'),
    })
  },
})
