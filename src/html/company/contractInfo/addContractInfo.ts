// A contract that was signed on paper is written down.
import { RecordForm } from '#blocks/recordScreen'
import { paperFields, paperList } from '#business/contracts/paper'
import { initWindowReady, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const { comId = '', cusComId = '', sourceType } = UrlParam.texts()
    new RecordForm({
      fields: paperFields(),
      defaults: { cusComId: comId },
      check: ({ startDate = '', endDate = '' }) =>
        endDate && startDate > endDate ? t('addContractInfo.msgContractDateErr') : undefined,
      save: '/company/contractInfo/ajax/saveContractInfo',
      seenIn: paperList({ comId: cusComId || comId, contractState: 3 }),
      // Who came from the list goes back to it as it was; who came from an order is to see the new contract.
      list: ({ data }) =>
        paperList(sourceType ? { comId: cusComId && data.cusComId, contractState: 3 } : { comId }),
    })
  },
})
