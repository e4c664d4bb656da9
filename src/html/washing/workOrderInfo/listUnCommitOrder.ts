// An older address of writing work orders, which goes back after the save.
import { newOrder } from '#business/workOrders/form'
import { initWindowReady } from '#runtime'

initWindowReady(newOrder({ goesBack: true }))
