// What a bill has cost in interest.
import { ListScreen } from '#blocks/list'
import { amount, listRow, text } from '#blocks/recordScreen'
import type { FinOrderInterestLog } from '#business/payments'
import { initWindowReady, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    // One bill's log is asked for, by the `orderId` in the address. `billDate` has an empty label,
    // unlike the two sums, and is the field named to `listRow` besides.
    new ListScreen<FinOrderInterestLog>({
      url: '/fin/finOrderInterestLog/ajax/loadFinOrderInterestLogList',
      params: { orderId: UrlParam.texts().orderId },
      row: listRow(
        [
          text('billDate', ''),
          amount('oldAmount', t('interest.lblOldAmount')),
          amount('interestAmount', t('interest.lblInterestAmount')),
        ],
        'billDate',
      ),
    })
  },
})
