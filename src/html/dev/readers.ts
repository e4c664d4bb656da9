// Gives the drivers to the measurements, which bring devices of their own (bench/readers.ts).
import * as devices from '#devices'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void Object.assign(window, { devices }) })
