// A claim as it is stored.
import { RecordView } from '#blocks/recordScreen'
import { claimFields } from '#business/bookings/claims'
import { initWindowReady } from '#runtime'

// Shows one stored claim in a RecordView, with the fields that the claims module defines.
initWindowReady({
  plusReady() {
    new RecordView({
      fields: claimFields(),
      load: '/ota/otaCustomerRef/ajax/loadOtaCustomerRef',
    })
  },
})
