// A device on a classic Bluetooth serial link, with all that a screen needs to find it, link it and talk to it.
import {
  type AdapterState,
  appRuntime,
  SERIAL_PORT,
  type SerialFault,
  type SerialLink,
} from '#host'
import { t } from '#runtime'
import { hexBytes } from './hex'

export interface FoundDevice {
  name: string
  address: string
}

/** What a screen may hand to `init`. `Data` is what the device's answers come as. */
export interface SerialToolOptions<Data> {
  listenBTStatusCallback?(state: AdapterState): void
  discoveryDeviceCallback?(device: FoundDevice): void
  discoveryFinishedCallback?(): void
  readDataCallback?(data: Data): void
  /** The link broke while it was read or written. */
  connExceptionCallback?(error: unknown): void
}

/** In what the devices on such links differ. */
export interface SerialManner {
  secure: boolean
  /** Sent on every new link, as hexadecimal digits; a link on which that fails is none. */
  startCommand?: string
  /** Says that the link is up. */
  linked: string
  /** Whether searching and connecting hold the user up. */
  holdsUp: boolean
  tell(text: string): void
}

const POLL = 40

export abstract class SerialTool<
  Data,
  Options extends SerialToolOptions<Data> = SerialToolOptions<Data>,
> {
  readonly state = {
    bluetoothEnable: false,
    bluetoothState: '' as AdapterState,
    discoveryDeviceState: false,
    readThreadState: false,
  }
  protected options = {} as Options
  private readonly bluetooth = appRuntime()?.bluetoothSerial
  private link: SerialLink | undefined
  /** The latest attempt to connect; an earlier one that comes through late is closed again. */
  private attempt: object | undefined
  private reading: ReturnType<typeof setInterval> | undefined
  private endListening: (() => void) | undefined
  private endDiscovery: (() => void) | undefined

  constructor(private readonly manner: SerialManner) {}

  /** Nothing of an earlier link is left to come. */
  protected begin(): void {}

  /** Takes what came from the device. */
  protected abstract receive(bytes: Uint8Array): void

  /** Options of a later call replace those of an earlier one. */
  init(options: Options): void {
    Object.assign(this.options, options)
    this.state.bluetoothEnable = this.getBluetoothStatus()
    this.listenBluetoothStatus()
  }

  isSupportBluetooth(): boolean {
    return !!this.bluetooth?.supported
  }

  getBluetoothStatus(): boolean {
    return !!this.bluetooth?.enabled
  }

  listenBluetoothStatus(): void {
    this.endListening?.()
    this.endListening = this.bluetooth?.onStateChange((state) => {
      if (state === 'STATE_ON') this.state.bluetoothEnable = true
      if (state === 'STATE_OFF') this.state.bluetoothEnable = false
      this.state.bluetoothState = state
      this.options.listenBTStatusCallback?.(state)
    })
  }

  turnOnBluetooth(): void {
    if (!this.isSupportBluetooth()) this.manner.tell(t('serial.noAdapter', '没有蓝牙'))
    else if (this.getBluetoothStatus()) this.manner.tell(t('serial.isOn', '蓝牙已经打开'))
    else if (!this.bluetooth!.askToEnable()) {
      this.manner.tell(t('serial.noWindow', '未获取到activity'))
    }
  }

  turnOffBluetooth(): void {
    if (this.getBluetoothStatus()) this.bluetooth!.disable()
    this.state.bluetoothEnable = false
    this.cancelDiscovery()
    this.disConnDevice()
    // Switching off takes a moment.
    if (this.getBluetoothStatus()) {
      this.bluetooth!.disable()
      this.manner.tell(t('serial.turnedOff', '蓝牙关闭成功'))
    } else {
      this.manner.tell(t('serial.isOff', '蓝牙已经关闭'))
    }
  }

  getPairedDevices(): FoundDevice[] {
    const devices = this.bluetooth?.pairedDevices() ?? []
    return devices.map(({ name, address }) => ({ name, address }))
  }

  // Searching

  /** Whether a device that a search found is reported. */
  protected isWanted(_device: FoundDevice): boolean {
    return true
  }

  discoveryNewDevice(): void {
    this.cancelDiscovery()
    if (!this.bluetooth) return
    const notice = this.holdUp(t('reader.searching', '正在搜索蓝牙设备,请稍候......'))
    this.state.discoveryDeviceState = true
    const cancel = this.bluetooth.discover(
      ({ name, address }) => {
        if (this.isWanted({ name, address })) {
          this.options.discoveryDeviceCallback?.({ name, address })
        }
      },
      () => {
        this.cancelDiscovery()
        this.options.discoveryFinishedCallback?.()
      },
    )
    this.endDiscovery = () => {
      cancel()
      notice?.close()
    }
  }

  cancelDiscovery(): void {
    this.endDiscovery?.()
    this.endDiscovery = undefined
    this.state.discoveryDeviceState = false
  }

  private holdUp(text: string) {
    return this.manner.holdsUp ? appRuntime()?.notices.waiting(text) : undefined
  }

  // Linking

  async connDevice(address: string): Promise<boolean> {
    if (!this.bluetooth) return false
    this.cancelDiscovery()
    this.closeLink()
    const attempt = {}
    this.attempt = attempt
    const notice = this.holdUp(t('reader.connecting', '正在连接蓝牙设备,请稍候......'))
    try {
      const { secure, startCommand, linked } = this.manner
      const link = await this.bluetooth.connect(address, { service: SERIAL_PORT, secure })
      if (this.attempt !== attempt) {
        link.close()
        return false
      }
      this.link = link
      if (startCommand) await link.write(hexBytes(startCommand)!)
      this.readData()
      this.manner.tell(linked)
      return true
    } catch (error) {
      if (this.attempt === attempt) {
        this.closeLink()
        this.manner.tell(failures()[(error as SerialFault).step] ?? failures().connect)
      }
      return false
    } finally {
      notice?.close()
    }
  }

  disConnDevice(): void {
    this.closeLink()
    this.manner.tell(t('serial.disconnected', '断开连接成功'))
  }

  private closeLink(): void {
    this.attempt = undefined
    this.state.readThreadState = false
    clearInterval(this.reading)
    const { link } = this
    this.link = undefined
    try {
      link?.close()
    } catch {
      // One that can't be closed is gone already.
    }
  }

  private broke(error: unknown): void {
    this.closeLink()
    this.options.connExceptionCallback?.(error)
  }

  // Talking

  readData(): boolean {
    if (!this.link) {
      this.manner.tell(t('serial.notConnected', '请先连接蓝牙设备！'))
      return false
    }
    clearInterval(this.reading)
    this.begin()
    this.state.readThreadState = true
    this.reading = setInterval(() => {
      try {
        const bytes = this.link!.read()
        if (bytes.length) this.receive(bytes)
      } catch (error) {
        this.broke(error)
      }
    }, POLL)
    return true
  }

  /** Drops what the device has sent so far. */
  protected skip(): void {
    this.begin()
    try {
      this.link?.read()
    } catch (error) {
      this.broke(error)
    }
  }

  /** Sends the bytes that a text of hexadecimal digits spells; false when it spells none or the link breaks. */
  async sendData(dataStr: string): Promise<boolean | undefined> {
    const bytes = hexBytes(dataStr)
    return bytes ? this.sendBytes(bytes) : false
  }

  protected async sendBytes(bytes: Uint8Array): Promise<boolean | undefined> {
    if (!this.link) {
      this.manner.tell(t('serial.noOutput', '创建输出流失败！'))
      return undefined
    }
    try {
      await this.link.write(bytes)
      return true
    } catch (error) {
      this.broke(error)
      return false
    }
  }
}

const failures = (): Record<SerialFault['step'], string> => ({
  socket: t('serial.noSocket', '连接失败，获取Socket失败！'),
  connect: t('serial.connectFailed', '连接失败'),
  streams: t('serial.noStreams', '创建输入输出流失败！'),
})
