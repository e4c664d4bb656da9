// The oldest address of the correction, where a submitting department can also say who worked on the order, and a
// missing customer be added.
import { correction } from '#business/workOrders/form'
import { initWindowReady } from '#runtime'

initWindowReady(
  correction({
    changesDept: true,
    changesWorkers: true,
    saysChange: true,
    goesBack: true,
    addsCustomers: true,
    offersOwnProducts: true,
  }),
)
