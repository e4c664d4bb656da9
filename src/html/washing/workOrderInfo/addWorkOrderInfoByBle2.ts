// An older way to collect: the order is written as by hand, its linen read by the chips.
import { ChipOrderForm } from '#business/workOrders/form'
import { initWindowReady } from '#runtime'

initWindowReady(new ChipOrderForm())
