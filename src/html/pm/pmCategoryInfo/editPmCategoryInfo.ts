// Changes a kind of question.
import { RecordForm } from '#blocks/recordScreen'
import { categoryFields } from '#business/questions/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // Uses the same categoryFields() as adding and reading, so a change to them affects all three
    // screens.
    new RecordForm({
      fields: categoryFields(),
      load: '/pm/pmCategoryInfo/loadPmCategoryInfo',
      save: '/pm/pmCategoryInfo/updatePmCategoryInfo',
    })
  },
})
