// A business unit, to be read.
import { RecordView } from '#blocks/recordScreen'
import { businessUnitFields } from '#business/companies/groups'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // There is neither `save` nor an action here: the unit is loaded once and shown in the fields
    // of its form.
    new RecordView({
      fields: businessUnitFields(),
      load: '/company/comBusinessUnit/ajax/loadComBusinessUnit',
    })
  },
})
