/*
 * Shows a position once the window is ready, leaving all the work to showPosition.
 */
import { showPosition } from '#blocks'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: showPosition })
