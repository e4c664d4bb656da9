// Prints a test in three sizes on the printer that is tapped, and pairs those that aren't yet.
import { PrintUtil } from '#devices'
import { appRuntime, type SerialLink } from '#host'
import { alert } from '#kit'
import { byId, chipDeviceType, initWindowReady, onLeave } from '#runtime'
import { linkPrinter, openPrinterLists, testText } from './printerLists'

const { SetFontSize, Reset, CutPage, End } = PrintUtil
/**
 * Bytes for one print job, built once and sent in this order: the test text after size 0x10, after
 * size 0x0e and after a reset, then the cut and the end. Each size command has to stand before the
 * text that it is meant for.
 */
const sizes = [
  ...SetFontSize(0x10),
  ...testText,
  ...SetFontSize(0x0e),
  ...testText,
  ...Reset(),
  ...testText,
  ...CutPage(),
  ...End(),
]

initWindowReady({ plusReady })

function plusReady(): void {
  const bluetooth = appRuntime()?.bluetoothSerial
  const canSearch = appRuntime() && chipDeviceType === 'A100'
  if (canSearch && !bluetooth?.enabled) bluetooth?.enable()

  // The printer that was last linked, kept between taps so that a second print at the same address
  // needn't connect again.
  let used: { address: string; link: SerialLink } | undefined
  const lists = openPrinterLists({
    captions: ['点击设备开始连接', '点击设备开始打印'],
    onSearch() {
      const notice = appRuntime()!.notices.waiting('正在搜索设备，请稍后...', { backKey: 'none' })
      return () => notice.close()
    },
    async pair({ address }) {
      if (!(await bluetooth!.pair(address))) alert('连接到设备失败')
    },
    async print(address) {
      // Links anew for another address or a dropped link. The old link is closed first; if linking
      // yields nothing, `used` becomes undefined, the write is skipped and the next tap tries
      // again.
      if (used?.address !== address || !used.link.connected) {
        used?.link.close()
        const link = await linkPrinter(address)
        used = link && { address, link }
      }
      await used?.link.write(Uint8Array.from(sizes))
    },
  })
  byId('btnRefresh').onclick = () => {
    if (canSearch) lists.search()
  }
  onLeave(() => used?.link.close())
}
