// A type of room as it is stored.
import { RecordView } from '#blocks/recordScreen'
import { roomFields } from '#business/bookings/hotels'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: roomFields(),
      load: '/ota/otaHotelRoom/ajax/loadOtaHotelRoom',
    })
  },
})
