// Work orders written by hand, or submitted by a department that others fill them in for.
import { newOrder } from '#business/workOrders/form'
import { initWindowReady } from '#runtime'

initWindowReady(newOrder())
