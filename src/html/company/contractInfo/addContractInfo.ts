// A contract that was signed on paper is written down.
import { eachPicture, RecordForm } from '#blocks/recordScreen'
import { faultInTerm } from '#business/contracts'
import { type PaperContract, paperFields, paperList } from '#business/contracts/paper'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const { comId = '', cusComId = comId } = UrlParam.texts()
    const form: RecordForm<PaperContract> = new RecordForm<PaperContract>({
      fields: paperFields(),
      defaults: { cusComId: comId },
      // Nobody can put it right afterwards.
      check: faultInTerm,
      save: '/company/contractInfo/ajax/saveContractInfo',
      more: () => eachPicture(form.values.images),
      // Whoever came from a customer goes on among its contracts, others among all.
      list: paperList(cusComId),
    })
  },
})
