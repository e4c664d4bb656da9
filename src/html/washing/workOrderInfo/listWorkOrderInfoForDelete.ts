// The orders that were cancelled.
import { ListScreen } from '#blocks/list'
import { staffOrderList, withOrder } from '#business/workOrders/list'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new ListScreen({
      ...staffOrderList({ showAll: 1, state: 3 }),
      // Stands after the spread, so that it replaces the way staffOrderList opens an order; the
      // other order of the two would undo it.
      open: (order) =>
        withOrder('/html/washing/workOrderInfo/viewDeletedWorkOrderInfo.html', order),
    })
  },
})
