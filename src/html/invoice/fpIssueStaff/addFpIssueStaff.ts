// A new person under whose login invoices are issued.
import { RecordForm } from '#blocks/recordScreen'
import { issuerFields } from '#business/invoices/records'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: issuerFields(true),
      save: '/invoice/fpIssueStaff/ajax/saveFpIssueStaff',
      isJson: true,
      failure: t('common.msgSystemError'),
      list: '/html/invoice/fpIssueStaff/listFpIssueStaff.html',
    })
  },
})
