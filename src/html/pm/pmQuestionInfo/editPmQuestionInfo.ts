// Changes a question, and says when it is to be solved.
import { RecordForm } from '#blocks/recordScreen'
import { OF_PLATFORM, type PmQuestionInfo } from '#business/questions'
import { newPictures, questionFields } from '#business/questions/records'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    // Holds the record as it was loaded, so that newPictures() can set the form's pictures against
    // it.
    let saved: PmQuestionInfo
    const form: RecordForm<PmQuestionInfo> = new RecordForm<PmQuestionInfo>({
      fields: questionFields(),
      load: '/pm/pmQuestionInfo/loadPmQuestionInfo',
      params: { comId: OF_PLATFORM, id: UrlParam.param('id') },
      // Passes the record on unchanged and only keeps a reference to it.
      take: ({ data }) => {
        saved = data
        return data
      },
      save: '/pm/pmQuestionInfo/updatePmQuestionInfo',
      // Has to run after take, since saved has no value before the record has come.
      more: () => newPictures(form.values, saved),
    })
  },
})
