// An older way to collect: the order is written as by hand, its linen read by the chips.
import { newChipOrder } from '#business/workOrders/form'
import { initWindowReady } from '#runtime'

initWindowReady(newChipOrder())
