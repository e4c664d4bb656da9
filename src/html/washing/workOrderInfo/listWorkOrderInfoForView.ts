// All orders of the washing company, for looking only.
import { approvalTabs, ListScreen, staffOrderList } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new ListScreen({ ...staffOrderList({ showAll: 1 }), tabs: approvalTabs() })
  },
})
