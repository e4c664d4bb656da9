// The hotels that a washing company has claimed as its customers.
import { ListScreen } from '#blocks/list'
import type { OtaCustomerRef } from '#business/bookings'
import { claimDeletion, claimList, claimRow } from '#business/bookings/claims'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    new ListScreen<OtaCustomerRef>({
      url: claimList,
      params: { comId: '', cusComId: '', otaEid: '', ...UrlParam.texts() },
      row: (claim) => claimRow(claim),
      deletion: claimDeletion,
    })
  },
})
