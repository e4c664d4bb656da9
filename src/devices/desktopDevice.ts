// The desktop reader as screens know the other readers. It never says that it is done: a reading is complete once no new
// chip has come for a while, and the next chip goes on with it until the codes are cleared.
import { alert, toast } from '#kit'
import { t } from '#runtime'
import type { ChipDevice, ChipDeviceOptions, ReaderState } from './chipDevice'
import { CodeList } from './codeList'
import { ReaderControls } from './controls'
import { BluetoothTool, desktopCommand } from './desktopReader'
import { finishSleds, type SledPlaces } from './sledMemory'

const LOOK_EVERY = 1000
const QUIET = 3000

export class DesktopDevice implements ChipDevice {
  private readonly tool = BluetoothTool()
  private readonly controls: ReaderControls
  /** Some of the codes may come from a sled that was in use before. */
  places: SledPlaces = {}
  private address = ''
  /** It reports what it sees. */
  isOn = false
  /** The link that is being made for a reading. */
  private attempt: object | undefined
  private watch: ReturnType<typeof setInterval> | undefined
  private lastTagAt = 0
  private pause: ReturnType<typeof setTimeout> | undefined

  get list(): CodeList {
    return this.tool.list
  }

  constructor(private readonly options: ChipDeviceOptions) {
    this.tool.list = new CodeList(options.accepts)
    this.controls = new ReaderControls(options, {
      idle: t('reader.start', '开始读取'),
      reading: t('reader.pause', '暂停读取'),
    })
    this.tool.init({
      readDataCallback: () => this.waitForMore(),
      connExceptionCallback: () => {
        toast(t('reader.linkFailed', '设备连接失败'), 'fail')
        this.breakOff()
      },
    })
    this.controls.onTap({
      btnRead: () => (this.controls.isReading ? this.stopRead() : this.getTagCount()),
      btnClear: () => {
        this.clearTags()
        options.afterClear?.()
      },
    })
  }

  getConnectState(): boolean {
    return this.tool.state.readThreadState
  }

  setDeviceId(address: string): void {
    this.address = address
  }

  async createConnection(): Promise<void> {
    if (!this.address) return alert(t('reader.msgChooseDevice', '请选择一个设备！'))
    const attempt = {}
    this.attempt = attempt
    this.show('connecting')
    const isLinked = await this.tool.connDevice(this.address)
    // Somebody has stopped it meanwhile, or connects anew.
    if (this.attempt !== attempt) return
    this.attempt = undefined
    if (isLinked) this.begin()
    else this.breakOff()
  }

  async closeConnection(): Promise<void> {
    clearTimeout(this.pause)
    this.attempt = undefined
    this.rest()
    this.endWatch()
    this.show('idle')
    this.tool.disConnDevice()
  }

  /** Reads on by itself after a while, unless it is closed before. */
  readOnIn(ms: number): void {
    this.pause = setTimeout(() => this.getTagCount(), ms)
  }

  async getTagCount(): Promise<void> {
    if (this.options.onBeforeRead && !this.options.onBeforeRead()) return
    if (!this.getConnectState()) return this.createConnection()
    if (await this.tool.startRead()) this.begin()
  }

  /** What has come so far is complete when nothing follows. */
  async stopRead(): Promise<void> {
    const { attempt } = this
    this.attempt = undefined
    this.rest()
    this.show(this.watch ? 'stopping' : 'idle')
    if (attempt) this.tool.disConnDevice()
    else if (this.getConnectState()) await this.tool.sendData(desktopCommand.stop)
  }

  async clearTags(): Promise<void> {
    this.tool.clearTags()
    this.finishSleds()
    this.showEmpty()
  }

  async saved(codes: string[]): Promise<void> {
    this.list.remove(codes)
    this.finishSleds()
    if (this.list.codes.length) this.waitForMore()
    else this.showEmpty()
  }

  private finishSleds(): void {
    finishSleds(this.places)
    this.places = {}
  }

  private showEmpty(): void {
    this.endWatch()
    this.showCount()
    this.show(this.isOn ? 'waiting' : 'idle')
  }

  private showCount(): void {
    this.controls.setCount(this.list.codes.length)
  }

  private begin(): void {
    this.isOn = true
    // After a break there may be nothing more to come.
    if (this.list.codes.length) this.waitForMore()
    else this.show('waiting')
  }

  private waitForMore(): void {
    this.showCount()
    this.lastTagAt = Date.now()
    if (this.watch) return
    this.show('reading')
    this.watch = setInterval(() => {
      if (Date.now() - this.lastTagAt <= QUIET) return
      this.endWatch()
      const codes = this.list.complete()
      this.show('complete')
      this.options.onReceiveComplete?.(codes)
    }, LOOK_EVERY)
  }

  private endWatch(): void {
    clearInterval(this.watch)
    this.watch = undefined
  }

  private breakOff(): void {
    this.endWatch()
    this.rest()
    this.show('failed')
  }

  private rest(): void {
    if (this.isOn) this.tool.rest()
    this.isOn = false
  }

  private show(state: ReaderState): void {
    this.controls.show(state, this.isOn || state === 'connecting')
  }
}
