// A marketing message, to be read.
import { RecordView } from '#blocks/recordScreen'
import { advInfoFields } from '#business/marketing'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({ fields: advInfoFields(), load: '/adv/advInfo/ajax/loadAdvInfo' })
  },
})
