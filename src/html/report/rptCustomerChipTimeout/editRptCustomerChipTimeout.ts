// Changes what is stored of a count of linen kept too long.
import { RecordForm } from '#blocks/recordScreen'
import { snapshotCalls, snapshotFields } from '#business/chipReports/timeouts'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: snapshotFields(),
      load: snapshotCalls.load,
      save: snapshotCalls.update,
      failure: t('common.msgSystemError'),
    })
  },
})
