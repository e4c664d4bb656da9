// An order that tops up what a customer has.
import { RecordView } from '#blocks/recordScreen'
import { packOrderFields } from '#business/dispatch/view'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: packOrderFields(),
      load: '/washing/workRepairOrderInfo/ajax/loadWorkRepairOrderInfo',
    })
  },
})
