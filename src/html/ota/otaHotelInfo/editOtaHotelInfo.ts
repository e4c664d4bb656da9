// Changes how a customer stands on the booking platform.
import { hotelForm } from '#business/bookings/hotels'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    hotelForm({
      load: '/ota/otaHotelInfo/ajax/loadOtaHotelInfo',
      save: '/ota/otaHotelInfo/ajax/updateOtaHotelInfo',
    })
  },
})
