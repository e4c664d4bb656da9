// Has new bookings fetched for a washing company.
import { fetchForm } from '#business/bookings/fetching'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    fetchForm('/html/ota/otaBookOrderInfo/listOtaBookOrderInfo.html')
  },
})
