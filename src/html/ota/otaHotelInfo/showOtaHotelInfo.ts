// A customer as it stands on the booking platform.
import { RecordView } from '#blocks/recordScreen'
import { hotelViewFields } from '#business/bookings/hotels'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: hotelViewFields(),
      load: '/ota/otaHotelInfo/ajax/loadOtaHotelInfo',
    })
  },
})
