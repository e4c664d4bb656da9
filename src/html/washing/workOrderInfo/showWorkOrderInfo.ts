import { OrderScreen } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady(new OrderScreen())
