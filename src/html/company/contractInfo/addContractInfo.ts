// A contract that was signed on paper is written down.
import { RecordForm } from '#blocks/recordScreen'
import { paperFields, paperList } from '#business/contracts/paper'
import { initWindowReady, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const { comId = '', cusComId = comId } = UrlParam.texts()
    new RecordForm({
      fields: paperFields(),
      defaults: { cusComId: comId },
      check: ({ startDate = '', endDate = '' }) =>
        endDate && startDate > endDate ? t('addContractInfo.msgContractDateErr') : undefined,
      save: '/company/contractInfo/ajax/saveContractInfo',
      repeats: (entered) => ({ lookIn: paperList(entered.cusComId) }),
      list: ({ data }) => paperList(cusComId && data.cusComId),
    })
  },
})
