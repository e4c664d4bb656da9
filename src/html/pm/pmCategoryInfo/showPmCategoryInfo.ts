// A kind of question, to be read.
import { RecordView } from '#blocks/recordScreen'
import { categoryFields } from '#business/questions/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: categoryFields(),
      load: '/pm/pmCategoryInfo/loadPmCategoryInfo',
    })
  },
})
