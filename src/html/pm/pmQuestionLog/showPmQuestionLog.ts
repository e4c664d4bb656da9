// A step in dealing with a question, to be read.
import { RecordView } from '#blocks/recordScreen'
import { logFields } from '#business/questions/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: logFields(),
      load: '/pm/pmQuestionLog/loadPmQuestionLog',
    })
  },
})
