/*
 * Shows one work order with OrderScreen as it comes, without options of its own.
 */
import { OrderScreen } from '#business/workOrders/view'
import { initWindowReady } from '#runtime'

initWindowReady(new OrderScreen())
