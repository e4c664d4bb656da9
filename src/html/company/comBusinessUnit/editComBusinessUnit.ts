// Changes a business unit.
import { RecordForm } from '#blocks/recordScreen'
import { businessUnitFields } from '#business/companies/groups'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    // The fields are the same that the screen for reading uses, so a change to
    // `businessUnitFields` shows on both. What is saved goes out as JSON.
    new RecordForm({
      fields: businessUnitFields(),
      load: '/company/comBusinessUnit/ajax/loadComBusinessUnit',
      save: '/company/comBusinessUnit/ajax/updateComBusinessUnit',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
