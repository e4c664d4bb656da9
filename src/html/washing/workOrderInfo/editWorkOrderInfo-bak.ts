// The oldest address of the correction, where a submitting department can also say who worked on the order.
import { OrderForm } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady(
  new OrderForm({ isCorrection: true, changesDept: true, changesWorkers: true, goesBack: true }),
)
