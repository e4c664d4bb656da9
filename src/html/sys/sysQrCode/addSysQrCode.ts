// A QR code that was printed elsewhere.
import { RecordForm } from '#blocks/recordScreen'
import { qrCodeFields } from '#business/chips/qrCodes'
import { initWindowReady } from '#runtime'

initWindowReady({
  // Unlike the screen that edits, this one passes no `load`, because there is no stored record to
  // start from.
  plusReady() {
    new RecordForm({
      fields: qrCodeFields(),
      save: '/sys/sysQrCode/ajax/saveSysQrCode',
      list: '/html/sys/sysQrCode/listSysQrCode.html',
    })
  },
})
