// Puts a customer on the booking platform.
import { hotelForm } from '#business/bookings/hotels'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    hotelForm({ save: '/ota/otaHotelInfo/ajax/saveOtaHotelInfo' })
  },
})
