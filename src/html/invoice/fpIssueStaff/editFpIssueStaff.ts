// Changes a person under whose login invoices are issued.
import { RecordForm } from '#blocks/recordScreen'
import { issuerFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: issuerFields(),
      load: '/invoice/fpIssueStaff/ajax/loadFpIssueStaff',
      save: '/invoice/fpIssueStaff/ajax/updateFpIssueStaff',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
