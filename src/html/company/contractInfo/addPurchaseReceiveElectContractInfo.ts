// Who signs for the goods of a purchase, which is then signed for electronically.
import type { ContractInfo } from '#business/contracts'
import { receiptForm } from '#business/contracts/signerForm'
import { type Answer, getComId, initWindowReady, isCode, requestQuietly, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const contractId = UrlParam.texts().contractId ?? ''
    receiptForm({
      sourceType: 5,
      load: '/company/contractInfo/ajax/loadContractInfo',
      params: { id: contractId },
      take: ({ data }: Answer<ContractInfo>) => ({
        contractId,
        sourceType: String(data.sourceType),
        sourceRefId: String(data.sourceRefId),
      }),
      allowsPerson: () => true,
      isOwn: ({ data }: Answer<ContractInfo>) => isCode(data.cusComId, Number(getComId())),
      document: `/company/contractInfo/viewPdf/${contractId}`,
      async findAddress() {
        const url = '/company/contractInfo/getSignUrl'
        const answer = await requestQuietly<string>(url, { sort: 1, contractId })
        return typeof answer === 'object' && answer.data
      },
    })
  },
})
