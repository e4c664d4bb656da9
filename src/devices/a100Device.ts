// The sled: a chip reader that the phone reaches over Bluetooth LE and that keeps the codes it has read.
import { appRuntime } from '#host'
import { alert, endToast, showProgress, toast } from '#kit'
import { t, wait } from '#runtime'
import type { ChipDevice, ChipDeviceOptions, ReaderState } from './chipDevice'
import { ReaderControls } from './controls'
import { LinkClosed, NoSled, type SledFault, SledFaults } from './sledFaults'
import { type Sled, SledLink } from './sledLink'
import { SledList } from './sledList'
import type { SledsFetched } from './sledMemory'
import { SledReader } from './sledReader'
import { SledSearch } from './sledSearch'

export class A100Device implements ChipDevice {
  private readonly controls: ReaderControls
  private readonly list: SledList
  private readonly ble = appRuntime()?.bluetoothLe
  private readonly faults: SledFaults
  private readonly link!: SledLink
  private readonly search!: SledSearch
  /** One for each sled that this screen has to do with, by their device ids. */
  private readonly readers = new Map<string, SledReader>()
  /** The reading under way, from the tap on. */
  private reading: object | undefined

  constructor(private readonly options: ChipDeviceOptions) {
    this.controls = new ReaderControls(options, {
      idle: t('common.btnGetTag', '获取标签'),
      reading: t('reader.stop', '停止'),
    })
    this.list = new SledList(() => this.controls.devices)
    this.faults = new SledFaults(options)
    if (!this.ble) return
    this.link = new SledLink({
      receive: (text) => this.reader.checkReturnData(text),
      connected: () => {
        this.reader.memory.resume()
        options.onConnected?.()
      },
    })
    this.search = new SledSearch(options.deviceNames, this.list, this.link, this.faults, {
      // A reading that waits for the sled connects it.
      found: () => void (this.reading || this.createConnection()),
      foundNone: () => this.endReading('failed'),
    })
    this.init()
  }

  /** Of the sled that is connected, or will be next. */
  private get reader(): SledReader {
    return this.readerOf(this.link.sled.deviceId)
  }

  private readerOf(deviceId = ''): SledReader {
    const known = this.readers.get(deviceId)
    if (known) return known
    const reader: SledReader = new SledReader(
      async (text) => {
        // What was meant for this sled must not clear another.
        if (reader !== this.reader) throw new LinkClosed()
        await this.link.write(text)
      },
      {
        change: () => {
          this.showCount()
          if (!this.reading && reader.memory.isUnfinished) this.controls.show('unfinished')
        },
        cleared: async () => {
          this.showEmpty()
          await this.options.onReceiveTag?.(reader.memory.list.codes)
          if (this.reading) this.controls.show('reading')
        },
        lost: (count) => alert(t('reader.scannedTooEarly', { count })),
      },
      deviceId,
    )
    this.readers.set(deviceId, reader)
    return reader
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
    return this.link ? this.reader.memory.total : 0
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
        this.controls.show('connecting')
        // The search under way brings the sled.
        while (goesOn() && this.search.isUnderWay && !this.chosenSled()) await wait(100)
        if (!goesOn()) return
        await this.connect()
      }
      if (!goesOn()) return
      this.controls.show('reading')
      const isNew = await this.link.listen()
      if (isNew) toast(t('reader.started', '启动获取数据成功，准备获取数据'))
      if (!goesOn()) return
      if (!(await this.reader.read())) return
      if (isNew) endToast()
      this.complete()
    } catch (fault) {
      if (!goesOn()) return
      this.faults.report('read', fault as SledFault)
      this.endReading('failed')
    }
  }

  private halt(): void {
    this.reading = undefined
    this.reader.stop()
  }

  private complete(): void {
    this.halt()
    for (const { memory } of this.readers.values()) {
      if (memory !== this.reader.memory) memory.makeUp()
    }
    const codes = this.reader.memory.handOver()
    this.controls.setCodes(codes)
    this.controls.show('complete')
    this.options.onReceiveComplete?.(codes)
  }

  /** Ends a reading before the sled has confirmed that there is nothing more. */
  private endReading(withoutNews: ReaderState = 'idle'): void {
    if (!this.reading) return
    this.halt()
    const { isUnfinished, list, state } = this.reader.memory
    if (isUnfinished && state === 'whole') {
      this.options.onReceiveTag?.(list.codes)
      this.complete()
      return
    }
    const unfinished = withoutNews === 'failed' ? 'cutOff' : 'unfinished'
    this.controls.show(isUnfinished ? unfinished : withoutNews)
  }

  async stopRead(): Promise<void> {
    if (!this.ble) return
    const wasReading = !!this.reading
    this.endReading()
    if (!this.link.isConnected) return
    // A sled that is away has stopped as well.
    await this.reader.sendStop().then(
      // Each save stops it, and mostly there is nothing to stop.
      () => wasReading && toast('stop'),
      () => {},
    )
  }

  // Forgetting

  get fetched(): SledsFetched {
    const places: SledsFetched = {}
    for (const [deviceId, { memory }] of this.readers) {
      if (memory.fetched) places[deviceId] = memory.fetched
    }
    return places
  }

  restore(fetched: SledsFetched): void {
    for (const [deviceId, place] of Object.entries(fetched)) {
      this.readerOf(deviceId).memory.restore(place)
    }
  }

  get missing(): number {
    return this.link ? this.reader.memory.missing : 0
  }

  /** Whether the screen has anything of the sled that is chosen now. */
  private get isUsed(): boolean {
    const { deviceId = '' } = this.chosenSled() ?? {}
    return deviceId in this.fetched
  }

  lookForMore(): Promise<void> | undefined {
    // While it is listened to it tells by itself.
    if (!this.ble || this.link.state === 'listening' || !this.isUsed) return undefined
    return this.connect(true)
      .then(() => this.reader.count())
      .catch(() => {})
  }

  takeBack(): void {
    for (const { memory } of this.readers.values()) memory.takeBack()
  }

  /** On whichever sled it is; the one that is chosen now can forget it at once. */
  async doneWith(): Promise<void> {
    if (!this.ble) return
    // Screens tell after each save, also when no sled was used.
    const { isUsed } = this
    this.leaveBehind()
    // The next reading leaves it out, wherever the sled is.
    if (isUsed) await this.clearSled((reader) => reader.clearDone()).catch(() => {})
  }

  async clearTags(): Promise<void> {
    if (!this.ble) return
    for (const { memory } of this.readers.values()) memory.finishAll()
    this.leaveBehind()
    await this.faults.done('clear', () => this.clearSled((reader) => reader.clear()))
  }

  /** Whatever becomes of the sleds: nothing of what is here may come back. */
  private leaveBehind(): void {
    this.halt()
    for (const { memory } of this.readers.values()) if (memory.fetched) memory.finish()
    this.showEmpty()
  }

  private async clearSled(clear: (reader: SledReader) => Promise<void>): Promise<void> {
    if (!this.link.isConnected) await this.connect()
    // What is scanned now would be forgotten, too.
    await showProgress(clear(this.reader), t('reader.isClearing'))
  }

  private clearByHand(): void {
    // The sled may have to be connected first.
    showProgress(this.clearTags(), t('reader.isClearing'))
    this.options.afterClear?.()
  }

  private showCount(): void {
    const { memory, leftOut } = this.reader
    this.controls.setCount(memory.list.codes, memory.total, leftOut)
  }

  private showEmpty(): void {
    this.controls.setCount([])
    if (!this.reading) this.controls.show('idle')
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
    if ((await this.faults.done('connect', () => this.connect())) && thenRead)
      await this.getTagCount()
  }

  private async connect(isQuiet = false): Promise<void> {
    const sled = this.chosenSled()
    if (!sled) throw new NoSled()
    await this.link.connect(sled, isQuiet)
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
    if (!this.isSupported()) return
    this.endReading()
    // It would connect what it finds.
    if (this.search.isUnderWay) this.search.stop()
    await this.faults.done('disconnect', () => this.link.disconnect(deviceId))
  }

  async openBluetoothAdapter(): Promise<void> {
    if (this.ble) await this.faults.done('open', () => this.ble!.openAdapter())
  }

  async closeBluetoothAdapter(): Promise<void> {
    if (!this.isSupported()) return
    if (await this.faults.done('close', () => this.ble!.closeAdapter())) this.link.sled = {}
  }

  // Finding sleds

  async startBluetoothDiscovery(): Promise<void> {
    if (!this.isSupported()) return
    this.endReading()
    await this.search.start()
  }

  async stopBluetoothDiscovery(): Promise<void> {
    if (this.isSupported()) await this.search.stop()
  }

  /** Lists all that was found since the adapter was opened, and connects the chosen sled. */
  async getBluetoothDevices(): Promise<void> {
    if (this.isSupported()) await this.search.listFound()
  }

  private isSupported(): boolean {
    if (!this.ble) toast(unsupported())
    return !!this.ble
  }
}

const unsupported = () => t('reader.onlyInApp', '当前版本不支持设备，请用app打开此功能！')
