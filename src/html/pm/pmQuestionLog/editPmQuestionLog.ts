// Corrects a step in dealing with a question.
import { RecordForm } from '#blocks/recordScreen'
import { logFields } from '#business/questions/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: logFields(),
      load: '/pm/pmQuestionLog/loadPmQuestionLog',
      save: '/pm/pmQuestionLog/updatePmQuestionLog',
    })
  },
})
