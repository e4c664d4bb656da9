// An older address of writing work orders, which goes back after the save.
import { OrderForm } from '#business/workOrders/form'
import { initWindowReady } from '#runtime'

initWindowReady(new OrderForm({ goesBack: true }))
