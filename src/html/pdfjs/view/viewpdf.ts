import { showDocument } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: showDocument })
