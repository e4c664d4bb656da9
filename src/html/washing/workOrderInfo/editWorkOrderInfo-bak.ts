// The oldest address of the correction, where a submitting department can also say who worked on the order.
import { CorrectionForm } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady(
  new CorrectionForm({
    changesDept: true,
    changesWorkers: true,
    addsCustomers: true,
    goesBack: true,
  }),
)
