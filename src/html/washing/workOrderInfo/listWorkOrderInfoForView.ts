// All orders of the washing company, for looking only.

import { ListScreen } from '#blocks/list'
import { approvalTabs, staffOrderList } from '#business/workOrders/list'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new ListScreen({ ...staffOrderList({ showAll: 1 }), tabs: approvalTabs() })
  },
})
