// Has bookings fetched from a day on.
import { fetchForm } from '#business/bookings/fetching'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    fetchForm('/html/sys/ota/listOtaBookOrderInfo.html', { hasDate: true })
  },
})
