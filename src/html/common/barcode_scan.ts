// Scans one code for the screen that opened this one.
import { scan } from '#blocks/scanner'
import { answerScan, initWindowReady, refuseScan } from '#runtime'

initWindowReady({
  async plusReady() {
    // Not awaited: the screen is there as soon as the camera looks.
    scan().then(answerScan, refuseScan)
  },
})
