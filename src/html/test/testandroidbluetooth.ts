/*
 * Hands openSerialProbe to initWindowReady as plusReady; the arrow passes no arguments.
 */
import { initWindowReady } from '#runtime'
import { openSerialProbe } from './serialProbe'

initWindowReady({ plusReady: () => openSerialProbe() })
