// Scans one code for the screen that opened this one.
import { scan } from '#blocks/scanner'
import { initWindowReady } from '#runtime'
import { answerScan, refuseScan } from '#runtime/services'

initWindowReady({
  async plusReady() {
    // Not awaited: the screen is there as soon as the camera looks.
    scan().then(answerScan, refuseScan)
  },
})
