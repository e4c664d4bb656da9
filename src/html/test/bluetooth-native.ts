/*
 * Opens the serial probe for devices whose name holds `A100` or `UHF`.
 */
import { initWindowReady } from '#runtime'
import { openSerialProbe } from './serialProbe'

initWindowReady({ plusReady: () => openSerialProbe('A100,UHF') })
