// A QR code, to be read.
import { RecordView } from '#blocks/recordScreen'
import { qrCodeFields } from '#business/chips/qrCodes'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({ fields: qrCodeFields(), load: '/sys/sysQrCode/ajax/loadSysQrCode' })
  },
})
