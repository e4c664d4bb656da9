// Changes a project.
import { RecordForm } from '#blocks/recordScreen'
import { projectFields } from '#business/questions/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // Its load and save calls have /ajax/ in their path, unlike the one that saves a new project.
    new RecordForm({
      fields: projectFields(),
      load: '/pm/pmProjectInfo/ajax/loadPmProjectInfo',
      save: '/pm/pmProjectInfo/ajax/updatePmProjectInfo',
    })
  },
})
