// A project, to be read.
import { RecordView } from '#blocks/recordScreen'
import { OF_PLATFORM } from '#business/questions'
import { projectFields } from '#business/questions/records'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    // The record is requested by the number in the address together with the platform's company
    // number.
    new RecordView({
      fields: projectFields(),
      load: '/pm/pmProjectInfo/ajax/loadPmProjectInfo',
      params: { comId: OF_PLATFORM, id: UrlParam.param('id') },
    })
  },
})
