// A step in dealing with a question, written down later.
import { RecordForm } from '#blocks/recordScreen'
import { logFields } from '#business/questions/records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: logFields(),
      save: '/pm/pmQuestionLog/savePmQuestionLog',
      list: '/html/pm/pmQuestionLog/listPmQuestionLog.html',
    })
  },
})
