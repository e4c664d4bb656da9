// Screens without behaviour of their own.
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady() {} })
