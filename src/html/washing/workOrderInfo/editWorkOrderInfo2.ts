// The older address of the correction, where the order can also go to another department.
import { OrderForm } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady(new OrderForm({ isCorrection: true, changesDept: true }))
