// The same for a receipt whose contract is there already.
import type { ContractInfo } from '#business/contracts'
import { type Answer, getComId, isCode, requestQuietly, UrlParam } from '#runtime'
import { type ReceiptFormOptions, receiptForm } from './receiptForm'

export function contractReceiptForm(
  options: Pick<ReceiptFormOptions, 'sourceType' | 'allowsPerson' | 'save'>,
) {
  const contractId = UrlParam.texts().contractId ?? ''
  return receiptForm({
    ...options,
    load: '/company/contractInfo/ajax/loadContractInfo',
    params: { id: contractId },
    take: ({ data }: Answer<ContractInfo>) => ({
      contractId,
      sourceType: String(data.sourceType),
      sourceRefId: String(data.sourceRefId),
    }),
    isOwn: ({ data }: Answer<ContractInfo>) => isCode(data.cusComId, Number(getComId())),
    document: `/company/contractInfo/viewPdf/${contractId}`,
    async findAddress() {
      const url = '/company/contractInfo/getSignUrl'
      const answer = await requestQuietly<string>(url, { sort: 1, contractId })
      return typeof answer === 'object' && answer.data
    },
  })
}
