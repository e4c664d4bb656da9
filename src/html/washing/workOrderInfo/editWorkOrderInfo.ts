// A work order that was written by hand is corrected.
import { OrderForm } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady(new OrderForm({ isCorrection: true }))
