// The complaints that a washing company has received.
import { ListScreen } from '#blocks/list'
import { complaintList } from '#business/complaints/list'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new ListScreen(complaintList('washer'))
  },
})
