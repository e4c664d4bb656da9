// A complaint, for the washing company that answers it.
import { showComplaint } from '#business/complaints/view'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    showComplaint('washer')
  },
})
