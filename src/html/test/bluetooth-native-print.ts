// Prints a QR code and bare text.
import { type FoundDevice, SerialPrinter } from '#devices'
import { appRuntime } from '#host'
import { byId, initWindowReady, onLeave } from '#runtime'
import './test.css'

initWindowReady({ plusReady })

function plusReady(): void {
  const printer = new SerialPrinter()
  const devices = document.querySelector('select')!
  const add = ({ name, address }: FoundDevice) => devices.add(new Option(name, address))
  // The callbacks are set before the remembered printer is linked below, so that a failure of that
  // first link is reported too.
  printer.init({
    discoveryDeviceCallback: add,
    connExceptionCallback: () => appRuntime()?.notices.toast('设备连接失败'),
  })
  // Nothing stored reads as the text `null`, which parses to `null` and skips the block.
  const used = JSON.parse(localStorage.getItem('printerSetting') || 'null')
  if (used) {
    add({ name: used.devName, address: used.devId })
    printer.connDevice(used.devId)
  }
  const taps = {
    btnSearch: () => printer.discoveryNewDevice(),
    // While the list is empty its value is an empty string, and the tap does nothing.
    btnConnect: () => devices.value && printer.connDevice(devices.value),
    btnPrint: async () => {
      await printer.sendQrCode('690111111')
      // Each piece is awaited so that they arrive in order. The spread turns the last string into
      // five single line feeds, which makes nine pieces in all.
      for (const text of ['\n', '测试标题11', '\n', '测试内容11', ...'\n\n\n\n\n']) {
        await printer.sendData(text)
      }
    },
  }
  // The keys of `taps` are the ids of the buttons.
  for (const [id, tap] of Object.entries(taps)) byId(id).onclick = tap
  onLeave(() => printer.disConnDevice())
}
