// The contract for a new order of linen that a hotel rents.
import { rentForm } from '#business/contracts/signerForm'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    rentForm({
      sourceType: 7,
      document: () => `/fac/facOrderInfo/viewPdf/${UrlParam.texts().sourceRefId}`,
      isOpen: true,
      save: '/company/contractInfo/ajax/saveRentElecContractInfo1',
    })
  },
})
