// Changes a QR code.
import { RecordForm } from '#blocks/recordScreen'
import { qrCodeFields } from '#business/chips/qrCodes'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // The same fields as for a new code, but with a `load` address for the record to change.
    new RecordForm({
      fields: qrCodeFields(),
      load: '/sys/sysQrCode/ajax/loadSysQrCode',
      save: '/sys/sysQrCode/ajax/updateSysQrCode',
    })
  },
})
