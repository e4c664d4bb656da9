// The sled: a chip reader that the phone reaches over Bluetooth LE and that keeps the codes it has read.
import { appRuntime } from '#host'
import { alert, endToast, showProgress, toast } from '#kit'
import { t, wait } from '#runtime'
import type { ChipDevice, ChipDeviceOptions, ReaderState } from './chipDevice'
import { CodeList } from './codeList'
import { ReaderControls } from './controls'
import { LinkClosed, NoSled, type SledFault, SledFaults } from './sledFaults'
import { type Sled, SledLink } from './sledLink'
import { SledList } from './sledList'
import type { SledPlaces } from './sledMemory'
import { SledReader } from './sledReader'
import { SledSearch } from './sledSearch'

/** How long the user waits for a sled that is to forget its list, and may be off. */
const PATIENCE = 3000

export class A100Device implements ChipDevice {
  readonly list: CodeList
  private readonly controls: ReaderControls
  private readonly sleds: SledList
  private readonly ble = appRuntime()?.bluetoothLe
  private readonly faults: SledFaults
  private readonly link!: SledLink
  private readonly search!: SledSearch
  /** One for each sled that this screen has to do with, by their device ids. */
  private readonly readers = new Map<string, SledReader>()
  /** The reading under way, from the tap on. */
  private reading: object | undefined

  constructor(private readonly options: ChipDeviceOptions) {
    this.list = new CodeList(options.accepts)
    this.controls = new ReaderControls(options, {
      idle: t('common.btnGetTag', '获取标签'),
      reading: t('reader.stop', '停止'),
    })
    this.sleds = new SledList(() => this.controls.devices)
    this.faults = new SledFaults(options)
    if (!this.ble) return
    this.link = new SledLink({
      receive: (text) => this.reader.checkReturnData(text),
      connected: () => {
        this.reader.memory.resume()
        options.onConnected?.()
      },
      lost: () => this.showCount(),
    })
    this.search = new SledSearch(options.deviceNames, this.sleds, this.link, this.faults, {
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
      this.list,
      {
        change: () => this.showCount(),
        cleared: () => this.options.onReceiveTag?.([]),
        newList: (missing) => missing && alert(t('reader.clearedTooEarly', { missing })),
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
      btnClear: () => {
        this.clearTags()
        this.options.afterClear?.()
      },
      btnSearchDevice: () => this.startBluetoothDiscovery(),
    })
    this.sleds.onChoice(() => this.createConnection())
    const { sled } = this.link
    if (!sled.deviceId) return this.startBluetoothDiscovery()
    this.sleds.add(sled as Sled)
    this.sleds.choose(sled.deviceId)
    // A page before this one may have left its link open.
    await this.link.disconnect(sled.deviceId).catch(() => {})
    await this.openBluetoothAdapter()
  }

  getConnectState(): boolean {
    return !!this.link?.isConnected
  }

  getTotalCount(): number {
    return this.link ? this.reader.memory.told : 0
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
      this.endReading(failedState(fault as SledFault))
    }
  }

  private complete(): void {
    this.reading = undefined
    const codes = this.list.complete()
    this.controls.setCodes(codes)
    this.controls.show('complete')
    this.options.onReceiveComplete?.(codes)
  }

  /** Ends a reading before the sled has confirmed that there is nothing more. */
  private endReading(state: ReaderState = 'idle'): void {
    if (!this.reading) return
    this.reading = undefined
    this.reader.stop()
    this.controls.show(state)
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

  /** What another sled has told of lies there, too, until as many pieces are on the list. */
  get more(): number {
    if (!this.link) return 0
    const { reader, others, list } = this
    return Math.max(reader.memory.more, ...others.map(({ open }) => open - list.size))
  }

  get missed(): number {
    return sum(this.memories.map(({ missed }) => missed)) + sum(this.others.map(({ more }) => more))
  }

  get onlyHere(): number {
    return Math.max(0, this.list.size - sum(this.memories.map(({ here, done }) => here - done)))
  }

  get readBefore(): number {
    return sum(this.memories.map(({ readBefore }) => readBefore))
  }

  get leftOut(): number {
    return this.link ? this.reader.memory.done : 0
  }

  get isUnheard(): boolean {
    return !!this.link && !(this.link.isConnected && this.reader.memory.isCertain)
  }

  private get memories() {
    return [...this.readers.values()].map(({ memory }) => memory)
  }

  /** Of sleds whose place the current one has taken. */
  private get others() {
    return this.memories.filter((memory) => memory !== this.reader.memory)
  }

  get places(): SledPlaces {
    const places = [...this.readers].map(([deviceId, { memory }]) => [deviceId, memory.place])
    return Object.fromEntries(places)
  }

  set places(places: SledPlaces) {
    for (const [deviceId, place] of Object.entries(places)) {
      this.readerOf(deviceId).memory.restore(place)
    }
  }

  // Forgetting

  async saved(codes: string[]): Promise<void> {
    this.list.remove(codes)
    this.list.forgetSaved()
    if (!this.ble) return
    const { memory } = this.reader
    // What is scanned since belongs to the next save.
    for (const each of this.memories) each.finish(each === memory ? each.here : each.told)
    this.showEmpty()
    await this.clearDone()
  }

  /**
   * Has the sled forget what is done with, also after a locked phone has closed the link. Nobody has to wait for one that is
   * off: the next reading leaves it out.
   */
  private async clearDone(): Promise<void> {
    try {
      if (!this.link.isConnected) await this.connect(true)
      await this.reader.clearDone()
    } catch {}
  }

  async clearTags(): Promise<void> {
    if (!this.ble) return
    const isAnyHere = this.list.size > 0 || this.more > 0
    this.endReading()
    for (const memory of this.memories) memory.finish(memory.told)
    this.list.clear()
    this.showEmpty()
    const clear = async () => {
      if (!this.link.isConnected) await this.connect()
      await this.reader.clear()
    }
    // Where nothing was read, the sled itself is meant. Else one that is away may have scanned the next pile when it is
    // reached.
    const cleared: Promise<unknown> =
      isAnyHere && !this.link.isConnected
        ? Promise.race([this.clearDone(), wait(PATIENCE)])
        : this.faults.done('clear', clear)
    // What is scanned meanwhile would be forgotten, too.
    await showProgress(cleared, t('reader.isClearing'))
  }

  private showCount(): void {
    this.controls.setCount(this.list.codes.length, this.more)
  }

  private showEmpty(): void {
    this.showCount()
    this.controls.show('idle')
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
    this.controls.show('idle')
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
    if (this.sleds.isShown) return this.sleds.chosen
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
    this.controls.show('idle')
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

const sum = (numbers: number[]) => numbers.reduce((all, each) => all + each, 0)

const failedState = (fault: SledFault): ReaderState => {
  if (fault instanceof NoSled) return 'notChosen'
  return fault.step === 'open' ? 'switchedOff' : 'failed'
}

const unsupported = () => t('reader.onlyInApp', '当前版本不支持设备，请用app打开此功能！')
