// Interest on the instalments of purchases that a laundry got back.
import { dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { FinFacOrderRebateInterestLog } from '#business/finance'
import { rebateFields } from '#business/finance/books'
import { initWindowReady, t } from '#runtime'

// Lists the returned interest, which can be narrowed by a range of dates. The fields are the same
// rebateFields that the screen for a single record uses, and listRow gets six of their names along
// with them. Rows carry no actions here.
initWindowReady({
  plusReady() {
    new ListScreen<FinFacOrderRebateInterestLog>({
      url: '/fin/finFacOrderRebateInterestLog/loadFinFacOrderRebateInterestLogList',
      query: dateRangeRow(),
      queryTitle: t('listFinFacOrderRebateInterestLog.dlgQueryTitle'),
      row: listRow(
        rebateFields(),
        'facOrderTitle',
        'facPlanTitle',
        'planAmount',
        'planInterest',
        'returnInterest',
        'returnTime',
      ),
    })
  },
})
