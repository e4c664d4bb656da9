// Changes a group of customers.
import { RecordForm } from '#blocks/recordScreen'
import { customerGroupFields } from '#business/companies/groups'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    // Loads and saves through separate calls. Which group it is stands in the address that the
    // list opens, as in `?id=7`.
    new RecordForm({
      fields: customerGroupFields(),
      load: '/company/comCustomerGroup/ajax/loadComCustomerGroup',
      save: '/company/comCustomerGroup/ajax/updateComCustomerGroup',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
