// The receipt printer: found and linked over classic Bluetooth. The login record remembers the one used last.
import { appRuntime, SERIAL_PORT, type SerialLink } from '#host'
import { alert } from '#kit'
import { getLoginInfo, t, updateLoginInfo, wait } from '#runtime'
import { type PrintLine, receiptBytes } from './escpos'
import { listOnce } from './listOnce'
import type { FoundDevice } from './serialTool'

/** Where a person chooses a printer: the tool fills it. */
interface PrinterList {
  add(device: FoundDevice): void
  clear(): void
}

/** A choice element of the screen as the list. */
function choiceElement(id: string): PrinterList {
  const box = () => document.getElementById(id) as HTMLSelectElement | null
  return {
    add({ name, address }) {
      listOnce(box(), new Option(`${name}\n${address}`, address))
    },
    clear() {
      if (box()) box()!.length = 0
    },
  }
}

/** A new link takes a moment until it carries data. */
const SETTLE = 100

export class BlePrinterTool {
  private readonly list: PrinterList
  private readonly bluetooth = appRuntime()?.bluetoothSerial
  private link: SerialLink | undefined
  private linkedTo = ''
  /** Receipts wait here for those before them, and closing waits for all. */
  private queue: Promise<unknown> = Promise.resolve()

  /** `list` may be the id of a choice element. */
  constructor(list: string | PrinterList) {
    this.list = typeof list === 'string' ? choiceElement(list) : list
  }

  openAndroidBluetooth(): void {
    if (this.bluetooth && !this.bluetooth.enabled) this.bluetooth.enable()
  }

  /** Lists the paired devices. */
  getConnectedDevices(): void {
    if (!this.isOn()) return
    for (const device of this.bluetooth!.pairedDevices()) this.list.add(device)
  }

  /** Lists the devices around, and resolves when the search is over. */
  async searchDevices(): Promise<void> {
    if (!this.bluetooth) {
      return alert(t('reader.onlyInApp', '当前版本不支持设备，请用app打开此功能！'))
    }
    if (!this.isOn()) return
    const notice = appRuntime()!.notices.waiting(
      t('printer.searching', '正在搜索设备，请稍候...'),
      { backKey: 'none' },
    )
    this.list.clear()
    return new Promise((resolve) => {
      this.bluetooth!.discover(
        (device) => this.list.add(device),
        () => {
          notice.close()
          resolve()
        },
      )
    })
  }

  private isOn(): boolean {
    const wasOn = !!this.bluetooth?.enabled
    this.openAndroidBluetooth()
    if (!wasOn) this.tell(t('printer.turnOn', '请先打开蓝牙'))
    return wasOn
  }

  private tell(text: string): void {
    appRuntime()?.notices.toast(text)
  }

  /** Answers whether the receipt was written, and only then calls `done`. What went wrong has been told. */
  async print(
    address: string | undefined,
    lines: PrintLine[],
    done?: () => void,
  ): Promise<boolean> {
    const printing = this.queue.then(() => this.printNow(address, lines))
    this.queue = printing
    const printed = await printing
    if (printed) done?.()
    return printed
  }

  private async printNow(address: string | undefined, lines: PrintLine[]): Promise<boolean> {
    if (!address) {
      this.tell(t('printer.choose', '请选择蓝牙打印机'))
      return false
    }
    const isReused = this.linkedTo === address && this.link?.connected
    const bytes = receiptBytes(lines)
    try {
      const link = await this.linkTo(address)
      if (!link.connected) {
        this.tell(t('printer.notConnected', '请连接打印机'))
        return false
      }
      await link.write(bytes)
      return true
    } catch {
      this.unlink()
      // A printer that slept since the last receipt only needs a new link.
      if (isReused) return this.printNow(address, lines)
      await alert(t('printer.unreachable', '连接打印机出错，请重启手机蓝牙或打印机'))
      return false
    }
  }

  private async linkTo(address: string): Promise<SerialLink> {
    if (this.link?.connected && this.linkedTo === address) return this.link
    this.unlink()
    this.openAndroidBluetooth()
    const link = await this.bluetooth!.connect(address, { service: SERIAL_PORT, secure: false })
    this.link = link
    this.linkedTo = address
    if (getLoginInfo().printAddr !== address) updateLoginInfo({ printAddr: address })
    await wait(SETTLE)
    return link
  }

  private unlink(): void {
    if (this.link?.connected) this.link.close()
    this.link = undefined
  }

  /** Closes the link once all receipts are out. */
  close(): Promise<void> {
    const closing = this.queue.then(() => this.unlink())
    this.queue = closing
    return closing
  }
}
