// A new group of customers.
import { RecordForm } from '#blocks/recordScreen'
import { customerGroupFields } from '#business/companies/groups'
import { initWindowReady, t } from '#runtime'

// Names a save call but no load call, unlike the edit form with the same fields, so nothing is
// fetched into this form first.
initWindowReady({
  plusReady() {
    new RecordForm({
      fields: customerGroupFields(),
      save: '/company/comCustomerGroup/ajax/saveComCustomerGroup',
      isJson: true,
      failure: t('common.msgSystemError'),
      list: '/html/company/comCustomerGroup/listComCustomerGroup.html',
    })
  },
})
