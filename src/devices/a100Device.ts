// The sled: a chip reader that the phone reaches over Bluetooth LE and that keeps the codes it has read.
import { type AppBluetoothLe, appRuntime, type BluetoothFault, type LeDevice } from '#host'
import { alert, toast } from '#kit'
import { t, wait } from '#runtime'
import type { ChipDevice, ChipDeviceOptions, ReaderState } from './chipDevice'
import { ReaderControls } from './controls'
import { faultTexts, type SledFault, type SledStep } from './sledFaults'
import { LinkClosed, rememberSled, type Sled, SledLink } from './sledLink'
import { SledList } from './sledList'
import { SledReader } from './sledReader'

const SEARCH_SECONDS = 10

export class A100Device implements ChipDevice {
  private readonly controls: ReaderControls
  private readonly list: SledList
  private readonly ble = appRuntime()?.bluetoothLe
  private readonly link!: SledLink
  private reader!: SledReader
  /** The reading under way, from the tap on. */
  private reading: object | undefined
  /** The sled has told of more than the screen has, and neither a complete reading nor a clear came since. */
  private isUnfinished = false
  /** The search under way. */
  private search: { foundSled: boolean } | undefined

  constructor(private readonly options: ChipDeviceOptions) {
    this.controls = new ReaderControls(options, {
      idle: t('common.btnGetTag', '获取标签'),
      reading: t('reader.stop', '停止'),
    })
    this.list = new SledList(() => this.controls.devices)
    if (!this.ble) return
    this.link = new SledLink({
      receive: (text) => this.reader.checkReturnData(text),
      // Another sled, or this one after a while, holds a list of its own.
      begun: () => this.beginList(),
      connected: () => options.onConnected?.(),
    })
    this.beginList()
    this.init()
  }

  private beginList(): void {
    this.reader = new SledReader((text) => this.link.write(text), {
      change: () => {
        this.showCount()
        if (this.reading) return
        this.isUnfinished = true
        this.show('unfinished')
      },
      cleared: () => {
        this.showEmpty()
        this.options.onReceiveTag?.(this.reader.list.codes)
      },
    })
  }

  private async init(): Promise<void> {
    this.controls.onTap({
      btnRead: () => (this.controls.isReading ? this.stopRead() : this.getTagCount()),
      btnStop: () => this.stopRead(),
      btnClear: () => this.clearByHand(),
      btnSearchDevice: () => this.startBluetoothDiscovery(),
    })
    this.list.onChoice(() => this.createConnection())
    const { sled } = this.link
    if (!sled.deviceId) return this.startBluetoothDiscovery()
    this.list.add(sled as Sled)
    this.list.choose(sled.deviceId)
    // A page before this one may have left its link open.
    await this.link.disconnect(sled.deviceId).catch(() => {})
    await this.openBluetoothAdapter()
  }

  getConnectState(): boolean {
    return !!this.link?.isConnected
  }

  getTotalCount(): number {
    return this.reader?.total ?? 0
  }

  // Reading

  async getTagCount(): Promise<void> {
    if (!this.ble) return
    if (this.options.onBeforeRead && !this.options.onBeforeRead()) {
      this.endReading()
      return
    }
    const reading = {}
    const goesOn = () => this.reading === reading
    this.reading = reading
    try {
      if (!this.link.isConnected) {
        this.show('connecting')
        // The search under way brings the sled.
        while (goesOn() && this.search && !this.chosenSled()) await wait(100)
        if (!goesOn()) return
        await this.connect()
      }
      if (!goesOn()) return
      this.show('reading')
      if (await this.link.listen()) {
        toast(t('reader.started', '启动获取数据成功，准备获取数据'))
      }
      if (!goesOn()) return
      if (await this.reader.read()) this.complete()
    } catch (fault) {
      if (!goesOn()) return
      this.fail('read', fault as SledFault)
      this.endReading('failed')
    }
  }

  private halt(): void {
    this.reading = undefined
    this.reader.stop()
    const { hasAll, list } = this.reader
    this.isUnfinished ||= !hasAll || !list.isHandedOver
  }

  private complete(): void {
    this.halt()
    this.isUnfinished = false
    const codes = this.reader.list.handOver()
    this.controls.setCodes(codes)
    this.show('complete')
    this.options.onReceiveComplete?.(codes)
  }

  /** Ends a reading before the sled has confirmed that there is nothing more. */
  private endReading(withoutNews: ReaderState = 'idle'): void {
    if (!this.reading) return
    this.halt()
    const { hasAll, list } = this.reader
    if (hasAll && !list.isHandedOver) {
      this.options.onReceiveTag?.(list.codes)
      this.complete()
      return
    }
    this.show(this.isUnfinished ? 'unfinished' : withoutNews)
  }

  private show(state: ReaderState): void {
    const { list, total } = this.reader
    this.controls.show(state, list.size, Math.max(list.size, total))
  }

  async stopRead(): Promise<void> {
    if (!this.ble) return
    this.endReading()
    if (!this.link.isConnected) return
    if (await this.done('stop', () => this.reader.sendStop())) toast('stop')
  }

  async clearTags(): Promise<void> {
    if (!this.ble) return
    // Screens clear after each save, also when no sled was used.
    if (this.link.isConnected || this.reader.list.size) return this.clear()
    this.halt()
    this.showEmpty()
  }

  private async clear(): Promise<void> {
    this.halt()
    this.show(this.isUnfinished ? 'unfinished' : 'idle')
    const isCleared = await this.done('clear', async () => {
      if (!this.link.isConnected) await this.connect()
      await this.reader.clear()
    })
    if (isCleared) this.showEmpty()
  }

  private clearByHand(): void {
    this.clear()
    this.options.afterClear?.()
  }

  private showCount(): void {
    const { list, total } = this.reader
    // Codes from before the sled was cleared by its own key are kept, and it no longer counts them.
    this.controls.setCount(list.codes, Math.max(list.size, total))
  }

  private showEmpty(): void {
    this.isUnfinished = false
    if (!this.reading) this.show('idle')
    this.controls.setCount([])
    this.controls.clearView()
    this.controls.setCodes([])
  }

  // Connecting

  /** Connects the chosen sled; with a true argument a reading starts then. */
  async createConnection(thenRead?: unknown): Promise<void> {
    if (!this.ble) {
      alert(unsupported())
      return
    }
    this.endReading()
    if ((await this.done('connect', () => this.connect())) && thenRead) await this.getTagCount()
  }

  private async connect(): Promise<void> {
    const sled = this.chosenSled()
    if (!sled) throw new NoSled()
    await this.link.connect(sled)
  }

  private chosenSled(): Sled | undefined {
    const { sled } = this.link
    const { deviceId, serviceId = '' } = this.options
    if (!sled.serviceId && deviceId) return { deviceId, serviceId }
    if (this.list.isShown) return this.list.chosen
    return sled.deviceId ? (sled as Sled) : undefined
  }

  setDeviceId(deviceId: string): void {
    if (this.link) this.link.sled.deviceId = deviceId
  }

  async closeConnection(deviceId?: string): Promise<void> {
    if (!this.ble) {
      toast(unsupported())
      return
    }
    this.endReading()
    await this.done('disconnect', () => this.link.disconnect(deviceId))
  }

  async openBluetoothAdapter(): Promise<void> {
    await this.done('open', () => this.ble!.openAdapter())
  }

  async closeBluetoothAdapter(): Promise<void> {
    if (!this.ble) {
      toast(unsupported())
      return
    }
    if (await this.done('close', () => this.ble!.closeAdapter())) this.link.sled = {}
  }

  // Finding sleds

  /** Without the names of the company's readers no search makes sense. */
  private bleForSearch(): AppBluetoothLe | undefined {
    if (!this.ble) toast(unsupported())
    else if (this.options.deviceNames) return this.ble
    else alert(t('reader.noDeviceNames', '没有配置设备名称,请联系管理员!'))
    return undefined
  }

  async startBluetoothDiscovery(): Promise<void> {
    const ble = this.bleForSearch()
    if (!ble) return
    this.endReading()
    const search = { foundSled: false }
    this.search = search
    const title = (seconds: number) =>
      `${t('reader.searching', '正在搜索蓝牙设备,请稍候......')}(${seconds})`
    // Who sees the right sled connected needn't wait for the end.
    const notice = appRuntime()!.notices.waiting(title(SEARCH_SECONDS), { backKey: 'close' })
    await this.link.disconnect(this.link.sled.deviceId).catch(() => {})
    const isStarted =
      (await this.done('open', () => ble.openAdapter())) &&
      (await this.done('search', () =>
        ble.startDiscovery((devices) => this.found(devices, search)),
      ))
    for (let left = SEARCH_SECONDS; isStarted && left && this.search === search; left--) {
      notice.setTitle(title(left))
      await wait(1000)
    }
    notice.close()
    if (this.search !== search) return
    if (!isStarted) {
      this.search = undefined
      return
    }
    // The entry that asks to choose is all there is.
    const foundNone = this.list.isEmpty
    if (foundNone) this.endReading('failed')
    await this.stopBluetoothDiscovery()
    if (foundNone) {
      alert(t('reader.nothingFound', '没有搜索到扫描设备，请打开手机蓝牙和定位功能后再试！'))
    }
  }

  async stopBluetoothDiscovery(): Promise<void> {
    if (!this.ble) {
      toast(unsupported())
      return
    }
    this.search = undefined
    await this.done('stopSearch', () => this.ble!.stopDiscovery())
  }

  private found(devices: LeDevice[], search: { foundSled: boolean }): void {
    const sleds = this.list.offer(devices, this.options.deviceNames!)
    const [first] = sleds
    if (!first || search.foundSled) return
    const current = this.link.sled.deviceId
    const sled = current ? sleds.find(({ deviceId }) => deviceId === current) : first
    this.list.choose((sled ?? first).deviceId)
    if (!sled) return
    search.foundSled = true
    if (!current) this.remember(sled)
    // A reading that waits for the sled connects it.
    if (!this.reading) this.createConnection()
  }

  private remember(sled: Sled): void {
    this.link.sled = { ...this.link.sled, ...sled }
    rememberSled(this.link.sled)
  }

  /** Lists all that was found since the adapter was opened, and connects the chosen sled. */
  async getBluetoothDevices(): Promise<void> {
    const ble = this.bleForSearch()
    if (!ble) return
    let devices: LeDevice[] = []
    if (!(await this.done('list', async () => (devices = await ble.foundDevices())))) return
    this.list.clear()
    const sleds = this.list.offer(devices, this.options.deviceNames!)
    if (!sleds[0]) {
      alert(t('reader.noneReady', '没有可用的设备,请检查设备是否已开启或重试!'))
      return
    }
    if (!this.link.sled.deviceId) this.remember(sleds[0])
    this.list.choose(this.link.sled.deviceId!)
    await this.createConnection()
  }

  // Failures

  /** Runs a step and reports it when it fails. */
  private async done(step: SledStep, run: () => Promise<unknown>): Promise<boolean> {
    try {
      await run()
      return true
    } catch (fault) {
      this.fail(step, fault as SledFault)
      return false
    }
  }

  private fail(step: SledStep, fault: SledFault | LinkClosed): void {
    if (fault instanceof LinkClosed) return
    const { onError } = this.options
    if (fault instanceof NoSled) {
      if (onError) onError({ code: fault.code, message: fault.message })
      else alert(t('reader.noDevice', '没有可用设备！'))
      return
    }
    const { toScreen, own } = faultTexts(fault.step ?? step, fault)
    if (onError) onError({ code: fault.code, message: toScreen })
    else if (own) toast(own)
  }
}

class NoSled extends Error implements BluetoothFault {
  code = 0
  constructor() {
    super(t('reader.chooseDevice', '请选择扫描设备'))
  }
}

const unsupported = () => t('reader.onlyInApp', '当前版本不支持设备，请用app打开此功能！')
