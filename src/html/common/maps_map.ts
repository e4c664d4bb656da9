import { showOnMap } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: showOnMap })
