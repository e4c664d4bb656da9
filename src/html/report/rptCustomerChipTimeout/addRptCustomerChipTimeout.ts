// A count of linen kept too long that is entered by hand.
import { RecordForm } from '#blocks/recordScreen'
import { snapshotCalls, snapshotFields } from '#business/chipReports/timeouts'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: snapshotFields({ isNew: true }),
      save: snapshotCalls.add,
      failure: t('common.msgSystemError'),
      list: '/html/report/rptCustomerChipTimeout/listRptCustomerChipTimeout.html',
    })
  },
})
