/*
 * Opens the sled test with a separate place for the codes.
 */
import { initWindowReady } from '#runtime'
import { openSledTest } from './sledTest'

initWindowReady({ plusReady: () => openSledTest({ showsTags: true }) })
