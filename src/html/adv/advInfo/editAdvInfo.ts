// Changes a marketing message.
import { RecordForm } from '#blocks/recordScreen'
import { advInfoFields } from '#business/marketing'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // With `load` given besides `save`, the form starts from the stored message, in the same
    // fields as a new one.
    new RecordForm({
      fields: advInfoFields(),
      load: '/adv/advInfo/ajax/loadAdvInfo',
      save: '/adv/advInfo/ajax/updateAdvInfo',
    })
  },
})
