// A new project.
import { RecordForm } from '#blocks/recordScreen'
import { projectFields } from '#business/questions/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // The fields are shared with the editing and reading screens; only the calls differ.
    new RecordForm({
      fields: projectFields(),
      save: '/pm/pmProjectInfo/savePmProjectInfo',
      list: '/html/pm/pmProjectInfo/listPmProjectInfo.html',
    })
  },
})
