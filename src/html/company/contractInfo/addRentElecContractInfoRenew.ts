// A contract for rented linen that has run out is renewed.
import type { ContractInfo } from '#business/contracts'
import { rentForm } from '#business/contracts/signerForm'
import { type Answer, initWindowReady, isCode, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    rentForm({
      sourceType: 6,
      // The old contract, whose order the new one is about as well.
      load: '/company/contractInfo/ajax/loadContractInfo',
      params: { id: UrlParam.texts().sourceRefId },
      signedFor: ({ data }: Answer<ContractInfo>) => ({
        content: [],
        // A colleague may have renewed it already.
        progress: isCode(data?.expiredFlag, 2)
          ? [[t('listContractInfo.lblExpired'), t('listContractInfo.txtExpired2')]]
          : [],
      }),
      document: ({ extra }) =>
        `/fac/facOrderInfo/viewPdf/${extra?.facOrderInfo?.id ?? UrlParam.texts().sourceRefId}`,
      save: '/company/contractInfo/ajax/saveRentElecContractInfoRenew1',
    })
  },
})
