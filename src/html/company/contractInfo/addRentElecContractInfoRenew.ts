// A contract for rented linen that has run out is renewed.
import { rentForm } from '#business/contracts/signerForm'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    rentForm({
      sourceType: 6,
      // The old contract, whose order the new one is about as well.
      load: '/company/contractInfo/ajax/loadContractInfo',
      params: { id: UrlParam.texts().sourceRefId },
      document: ({ extra }) =>
        `/fac/facOrderInfo/viewPdf/${extra?.facOrderInfo?.id ?? UrlParam.texts().sourceRefId}`,
      save: '/company/contractInfo/ajax/saveRentElecContractInfoRenew1',
    })
  },
})
