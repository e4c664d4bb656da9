// A contract that was signed on paper is written down.
import { asSeen, loadAgain } from '#blocks/decision'
import { eachPicture, RecordForm } from '#blocks/recordScreen'
import type { ContractInfo } from '#business/contracts'
import { type PaperContract, paperFields, paperList } from '#business/contracts/paper'
import { initWindowReady, isCode, t, UrlParam } from '#runtime'

/** A rental has one contract, which a colleague may have written down already. */
function isWithoutContract(id?: string) {
  let seen: { contractInfo?: ContractInfo } = {}
  return asSeen(
    () => [seen],
    ({ contractInfo }) => ({
      content: [],
      progress: [[t('addContractInfo.lblTitle'), contractInfo?.title]],
    }),
    () =>
      loadAgain(
        '/fac/facOrderInfo/loadFacOrderInfo',
        { id },
        ({ extra = {} }) => ({
          now: extra,
          end: () => {
            seen = extra
          },
        }),
        () => {},
      ),
  )
}

initWindowReady({
  plusReady() {
    const { comId = '', cusComId = comId, sourceType, sourceRefId } = UrlParam.texts()
    const form: RecordForm<PaperContract> = new RecordForm<PaperContract>({
      fields: paperFields(),
      defaults: { cusComId: comId },
      check: ({ startDate = '', endDate = '' }) =>
        endDate && startDate > endDate ? t('addContractInfo.msgContractDateErr') : undefined,
      isAsSeen: isCode(sourceType, 7) ? isWithoutContract(sourceRefId) : undefined,
      save: '/company/contractInfo/ajax/saveContractInfo',
      more: () => eachPicture(form.values.images),
      repeats: (entered) => ({ lookIn: paperList(entered.cusComId) }),
      // Whoever came from a customer goes on among its contracts, others among all.
      list: ({ data }) => paperList(cusComId && data.cusComId),
    })
  },
})
