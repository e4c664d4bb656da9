// Looks for sleds around: fills the screen's list of them, and says when the one to connect is there.
import { type AppBluetoothLe, type AppWaiting, appRuntime, type LeDevice } from '#host'
import { alert } from '#kit'
import { t, wait } from '#runtime'
import type { SledFaults } from './sledFaults'
import { rememberSled, type Sled, type SledLink } from './sledLink'
import type { SledList } from './sledList'

const SECONDS = 10

interface Search {
  foundSled: boolean
  /** Stands until the sled is found, which is connected then. */
  notice: AppWaiting
}

export class SledSearch {
  private search: Search | undefined
  private readonly ble: AppBluetoothLe = appRuntime()!.bluetoothLe

  constructor(
    /** Parts of the names of the company's readers: without them no search makes sense. */
    private readonly deviceNames: string | undefined,
    private readonly list: SledList,
    private readonly link: SledLink,
    private readonly faults: SledFaults,
    private readonly on: { found(): void; foundNone(): void },
  ) {}

  get isUnderWay(): boolean {
    return !!this.search
  }

  private hasNames(): boolean {
    if (!this.deviceNames) alert(t('reader.noDeviceNames', '没有配置设备名称,请联系管理员!'))
    return !!this.deviceNames
  }

  /** Resolves when the search is over. */
  async start(): Promise<void> {
    if (!this.hasNames()) return
    const title = (seconds: number) =>
      `${t('reader.searching', '正在搜索蓝牙设备,请稍候......')}(${seconds})`
    // Who sees the right sled connected needn't wait for the end.
    const notice = appRuntime()!.notices.waiting(title(SECONDS), { backKey: 'close' })
    const search = { foundSled: false, notice }
    this.search = search
    // A sled that is linked isn't found.
    await this.link.disconnect(this.link.sled.deviceId).catch(() => {})
    const isStarted =
      (await this.faults.done('open', () => this.ble.openAdapter())) &&
      (await this.faults.done('search', () =>
        this.ble.startDiscovery((devices) => {
          if (this.search === search) this.found(devices, search)
        }),
      ))
    for (let left = SECONDS; isStarted && left && this.search === search; left--) {
      if (!search.foundSled) notice.setTitle(title(left))
      await wait(1000)
    }
    if (!search.foundSled) notice.close()
    if (this.search !== search) return
    if (!isStarted) {
      this.search = undefined
      return
    }
    if (this.list.isEmpty) {
      this.on.foundNone()
      alert(t('reader.nothingFound', '没有搜索到扫描设备，请打开手机蓝牙和定位功能后再试！'))
    }
    await this.stop()
  }

  async stop(): Promise<void> {
    this.search = undefined
    await this.faults.done('stopSearch', () => this.ble.stopDiscovery())
  }

  private found(devices: LeDevice[], search: Search): void {
    const sleds = this.list.offer(devices, this.deviceNames!)
    const [first] = sleds
    if (!first || search.foundSled) return
    const current = this.link.sled.deviceId
    const sled = current ? sleds.find(({ deviceId }) => deviceId === current) : first
    this.list.choose((sled ?? first).deviceId)
    if (!sled) return
    search.foundSled = true
    search.notice.close()
    if (!current) this.remember(sled)
    this.on.found()
  }

  private remember(sled: Sled): void {
    this.link.sled = { ...this.link.sled, ...sled }
    rememberSled(this.link.sled)
  }

  /** Lists all that was found since the adapter was opened. */
  async listFound(): Promise<void> {
    if (!this.hasNames()) return
    let devices: LeDevice[] = []
    const isListed = await this.faults.done('list', async () => {
      devices = await this.ble.foundDevices()
    })
    if (!isListed) return
    this.list.clear()
    const [first] = this.list.offer(devices, this.deviceNames!)
    if (!first) {
      alert(t('reader.noneReady', '没有可用的设备,请检查设备是否已开启或重试!'))
      return
    }
    if (!this.link.sled.deviceId) this.remember(first)
    this.list.choose(this.link.sled.deviceId!)
    this.on.found()
  }
}
