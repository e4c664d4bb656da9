// A new kind of question.
import { RecordForm } from '#blocks/recordScreen'
import { categoryFields } from '#business/questions/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // No load call is given, because a new kind has no stored record to begin with.
    new RecordForm({
      fields: categoryFields(),
      save: '/pm/pmCategoryInfo/savePmCategoryInfo',
      list: '/html/pm/pmCategoryInfo/listPmCategoryInfo.html',
    })
  },
})
