// The form for a receipt whose contract is there already.
import type { ContractInfo } from '#business/contracts'
import { fullContract, goodsFacts } from '#business/contracts/goods'
import { type Answer, isOwnCompany, UrlParam } from '#runtime'
import { type ReceiptFormOptions, receiptForm } from './receiptForm'

export function contractReceiptForm(
  options: Pick<ReceiptFormOptions, 'sourceType' | 'allowsPerson' | 'save'>,
) {
  // Used three times below: to load the contract, to name it to the form, and in the document's
  // address. It is empty where the page's address has none.
  const contractId = UrlParam.texts().contractId ?? ''
  return receiptForm({
    ...options,
    load: '/company/contractInfo/ajax/loadContractInfo',
    params: { id: contractId },
    contractId,
    // Both values are taken over together or not at all: type 4 with reference 12 gives '4' and
    // '12', but without a reference the type is left out, too.
    take: ({ data: { sourceType, sourceRefId } }: Answer<ContractInfo>) =>
      sourceRefId ? { sourceType: String(sourceType), sourceRefId: String(sourceRefId) } : {},
    agreedTo: (contract) => goodsFacts(fullContract(contract)),
    ownCompanySigns: ({ data }: Answer<ContractInfo>) => isOwnCompany(data.cusComId),
    document: `/company/contractInfo/viewPdf/${contractId}`,
  })
}
