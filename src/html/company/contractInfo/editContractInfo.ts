// What is written down of a contract on paper is corrected.
import { eachPicture, RecordForm } from '#blocks/recordScreen'
import { type PaperContract, paperFields } from '#business/contracts/paper'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    const form: RecordForm<PaperContract> = new RecordForm<PaperContract>({
      fields: paperFields(),
      load: '/company/contractInfo/ajax/loadContractInfo',
      save: '/company/contractInfo/ajax/updateContractInfo',
      more: () => eachPicture(form.values.images),
    })
  },
})
