// The older address of the correction, where the order can also go to another department.
import { CorrectionForm } from '#business/workOrders/form'
import { initWindowReady } from '#runtime'

initWindowReady(new CorrectionForm({ changesDept: true }))
