// Prints a sample receipt with everything that a receipt may hold.
import { BlePrinterTool, type PrintLine } from '#devices'
import { appRuntime } from '#host'
import { byId, chipDeviceType, getLoginInfo, initWindowReady, onLeave } from '#runtime'

const small = (text: string): PrintLine => ({ text, fontSize: 8 })
/**
 * The barcode line spreads a `small` line and adds its type, so it keeps font size 8 like the
 * lines around it.
 */
const receipt: PrintLine[] = [
  { text: '清波洗涤有限公司收货单'.repeat(2), fontSize: 9 },
  small('杭州西溪云舍酒店'),
  { ...small('690111111111'), type: 'barcode' },
  small('时间：2021-06-05 15:50:23'),
  small('床单 12'),
  small('补套 190'),
  small('枕套 12'),
  small(`${'-'.repeat(18)}\r\n\r\n`),
]

initWindowReady({ plusReady })

function plusReady(): void {
  const printer = new BlePrinterTool('deviceBoxId')
  const devices = document.querySelector('select')!
  const canSearch = appRuntime() && chipDeviceType === 'A100'
  if (canSearch) printer.openAndroidBluetooth()
  byId('btnRefresh').onclick = () => {
    if (canSearch) printer.searchDevices()
  }
  // Read at each tap: the address from the login goes first, and `||` lets an empty one fall back
  // to the device chosen in the list. Unlike the search, printing isn't tied to `canSearch`.
  byId('btnPrint').onclick = () => printer.print(getLoginInfo().printAddr || devices.value, receipt)
  onLeave(() => printer.close())
}
