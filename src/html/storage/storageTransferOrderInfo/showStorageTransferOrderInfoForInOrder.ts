// A transfer that has arrived, and is booked into its new storage from here.
import { bookingIn, showTransfer } from '#business/storages/transfers'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    showTransfer(bookingIn())
  },
})
