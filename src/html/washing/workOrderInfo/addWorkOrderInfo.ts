// Work orders written by hand, or submitted by a department that others fill them in for.
import { OrderForm } from '#business/workOrders/form'
import { initWindowReady } from '#runtime'

initWindowReady(new OrderForm())
