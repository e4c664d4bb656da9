// An older address of writing work orders, which goes back after the save.
import { OrderForm } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady(new OrderForm({ goesBack: true }))
