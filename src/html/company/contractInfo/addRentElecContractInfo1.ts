// The contract for a new order of linen that a hotel rents.
import { drawnUp, rentForm } from '#business/contracts/signerForm'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const id = UrlParam.texts().sourceRefId
    rentForm({
      sourceType: 7,
      load: '/fac/facOrderInfo/loadFacOrderInfo',
      params: { id },
      // A colleague may have named who signs already.
      take: ({ extra }) => drawnUp(extra?.contractInfo),
      document: () => `/fac/facOrderInfo/viewPdf/${id}`,
      canCorrectKnown: true,
      save: '/company/contractInfo/ajax/saveRentElecContractInfo1',
    })
  },
})
