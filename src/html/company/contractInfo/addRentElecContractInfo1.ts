// The contract for a new order of linen that a hotel rents.
import { rentForm } from '#business/contracts/signerForm'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const id = UrlParam.texts().sourceRefId
    rentForm({
      sourceType: 7,
      load: '/fac/facOrderInfo/loadFacOrderInfo',
      params: { id },
      document: () => `/fac/facOrderInfo/viewPdf/${id}`,
      canCorrectKnown: true,
      save: '/company/contractInfo/ajax/saveRentElecContractInfo1',
    })
  },
})
