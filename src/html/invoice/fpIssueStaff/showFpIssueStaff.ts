// A person under whose login invoices are issued, to be read.
import { RecordView } from '#blocks/recordScreen'
import { issuerFields } from '#business/invoices/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: issuerFields(),
      load: '/invoice/fpIssueStaff/ajax/loadFpIssueStaff',
    })
  },
})
