// A new marketing message.
import { RecordForm } from '#blocks/recordScreen'
import { type AdvInfo, advInfoFields, sentLists } from '#business/marketing'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // The type is written out because `more` refers to `form` within its own initializer, which
    // leaves TypeScript nothing to infer from.
    const form: RecordForm<AdvInfo> = new RecordForm({
      fields: advInfoFields(),
      save: '/adv/advInfo/saveAdvInfo',
      isJson: true,
      // Being a function, it reads `form.values` only when called, not while `form` is still being
      // built.
      more: () => sentLists(form.values),
      list: '/html/adv/advInfo/listAdvInfo.html',
    })
  },
})
