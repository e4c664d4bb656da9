// A new question about a project.
import { RecordForm } from '#blocks/recordScreen'
import { type PmQuestionInfo, questionList } from '#business/questions'
import { newPictures, questionFields } from '#business/questions/records'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    // The type is written out because form is mentioned inside its own initializer.
    const form: RecordForm<PmQuestionInfo> = new RecordForm<PmQuestionInfo>({
      fields: questionFields(),
      save: '/pm/pmQuestionInfo/savePmQuestionInfo',
      // A function, as form has no value until the constructor is done; it also reads the pictures
      // as they are when it is called.
      more: () => newPictures(form.values),
      list: questionList(UrlParam.param('pmId')),
    })
  },
})
