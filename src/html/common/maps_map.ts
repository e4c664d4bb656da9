/*
 * Leaves the whole page to `showOnMap`, which itself runs as `plusReady`.
 */
import { showOnMap } from '#blocks/map'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: showOnMap })
