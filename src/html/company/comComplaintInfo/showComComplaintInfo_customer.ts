// A complaint, for the customer that has filed it.
import { showComplaint } from '#business/complaints/view'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    showComplaint('customer')
  },
})
