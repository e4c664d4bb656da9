// A record with a field of every kind: a new one, or with `id` in the address the saved one. A sample user must be signed in.
import { RecordForm } from '#blocks/recordScreen'
import { initWindowReady, UrlParam } from '#runtime'
import { sampleFields } from './sampleRecord'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: sampleFields(),
      load: UrlParam.hasParam('id') ? '/test/loadSampleRecord' : undefined,
      save: '/test/saveSampleRecord',
      list: '/html/dev/recordView.html',
    })
  },
})
