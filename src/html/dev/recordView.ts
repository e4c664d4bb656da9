// The record that was saved last on the page `record`, to be read.
import { RecordView } from '#blocks/recordScreen'
import { initWindowReady } from '#runtime'
import { sampleFields } from './sampleRecord'

initWindowReady({
  plusReady() {
    new RecordView({ fields: sampleFields(), load: '/test/loadSampleRecord' })
  },
})
