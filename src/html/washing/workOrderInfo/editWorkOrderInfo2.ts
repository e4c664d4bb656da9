// The older address of the correction, where the order can also go to another department.
import { correction } from '#business/workOrders/form'
import { initWindowReady } from '#runtime'

initWindowReady(correction({ changesDept: true }))
