// What is written down of a contract on paper is corrected.
import { RecordForm } from '#blocks/recordScreen'
import { paperFields } from '#business/contracts/paper'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: paperFields(),
      load: '/company/contractInfo/ajax/loadContractInfo',
      save: '/company/contractInfo/ajax/updateContractInfo',
    })
  },
})
