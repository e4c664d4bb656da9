// The reader built into a handheld, or a sled in its native mode: the app's native part drives it.
import { nativeBridge } from '#host'
import { alert, toast } from '#kit'
import { isApp, t } from '#runtime'
import type { ChipDevice, ChipDeviceOptions } from './chipDevice'
import { CodeList } from './codeList'
import { ReaderControls } from './controls'

interface Report {
  code?: number | string
  msg?: string
  /** The code of a tag. */
  data?: string
}

const isOk = ({ code }: Report) => String(code) === '0'

/** Seconds without a new tag after which a reading ends; 0 for never. */
function readTimeout(option: number | undefined): number {
  const seconds = Number(option || localStorage.getItem('deviceReadTimeout') || 10)
  return seconds > 0 ? Math.max(5, seconds) : 0
}

export class PdaDevice implements ChipDevice {
  readonly readsOn = true
  readonly list: CodeList
  private readonly controls: ReaderControls
  private readonly readTimeout: number
  /** Set while a reading runs on the reader's side. */
  private isWaitingTag = false
  private lastReadTagTime = 0
  private readCheckTimer: ReturnType<typeof setInterval> | undefined

  constructor(private readonly options: ChipDeviceOptions) {
    this.list = new CodeList(options.accepts)
    this.readTimeout = readTimeout(options.readTimeout)
    this.controls = new ReaderControls(options, {
      idle: t('reader.start', '开始读取'),
      reading: t('reader.stop', '停止'),
    })
    if (!isApp()) return
    toast(t('reader.initialising', '初始化设备...'))
    this.init()
  }

  private init(): void {
    const { options } = this
    toast(t('reader.preparing', '准备设备......'))
    const row = this.controls.devices?.closest<HTMLElement>('.row, .field')
    if (row) row.hidden = true
    this.controls.hideRead(t('reader.notReady', '设备初始化中'))
    this.register('onInit', (report) => this.onInit(report))
    this.register('onReadTag', ({ data }) => this.onReadTag(data))
    this.register('onReadComplete', (report) => this.onReadComplete(report))
    this.register('onStop', (report) => this.onStop(report))
    this.register('onClose', (report) => this.onClose(report))
    this.register('onClearTag', () => undefined)
    this.controls.onTap({
      btnRead: () => (this.controls.isReading ? this.stopRead() : this.startRead()),
      btnStop: () => this.stopRead(),
      btnClear: () => {
        this.clearTags()
        options.afterClear?.()
        // The next tag shows that a reading goes on.
        this.controls.show('idle')
      },
    })
    this.call('init', (report) =>
      toast(isOk(report) ? t('reader.initialised', '初始化设备成功') : (report.msg ?? '')),
    )
    toast(t('reader.prepared', '准备完成。'))
  }

  private register(name: string, handler: (report: Report) => unknown): void {
    nativeBridge()?.register(name, (report) => handler((report ?? {}) as Report))
  }

  /** Nobody waits for the answer, since it may never come: a save that stops the reader first must go out. */
  private call(method: string, answer?: (report: Report) => void): void {
    nativeBridge()?.call(`reader.${method}`, '', (report) => answer?.((report ?? {}) as Report))
  }

  private onInit(report: Report): number {
    this.isWaitingTag = false
    if (isOk(report)) {
      toast(t('reader.ready', '设备准备就绪'))
      this.controls.showRead()
    } else {
      alert(report.msg ?? '')
      this.options.onStateChange?.('failed')
    }
    return 1
  }

  // Reading

  getTagCount(): Promise<void> {
    return this.startRead()
  }

  async startRead(): Promise<void> {
    if (this.isWaitingTag) {
      toast(t('reader.isReading', '已在读取中，请勿重复操作！'))
      // The next tap has to stop it.
      this.controls.show('reading')
      return
    }
    if (this.options.onBeforeRead && !this.options.onBeforeRead()) {
      this.endCheck()
      return
    }
    this.controls.show('reading')
    if (this.readTimeout) this.checkReadTimeout()
    this.call('startRead', () => {
      toast(t('reader.readStarted', '开始读取标签成功'))
      this.isWaitingTag = true
    })
  }

  private checkReadTimeout(): void {
    clearInterval(this.readCheckTimer)
    this.lastReadTagTime = Date.now()
    this.readCheckTimer = setInterval(() => {
      if (Date.now() - this.lastReadTagTime > this.readTimeout * 1000) this.stopRead()
    }, 1000)
  }

  private onReadTag(code: string | undefined): number {
    this.lastReadTagTime = Date.now()
    if (!code) return 0
    if (this.list.add(code)) this.showCount()
    // None would say that the reader was cleared, while only pieces lie there that are saved.
    if (this.list.codes.length) this.options.onReceiveTag?.(this.list.codes)
    if (!this.controls.isReading) this.controls.show('reading')
    return 1
  }

  private showCount(): void {
    this.controls.setCount(this.list.codes.length)
  }

  /** The reader confirms it once no more tags are on their way. */
  async stopRead(): Promise<void> {
    if (!this.controls.isReading && !this.isWaitingTag) return
    this.endCheck('stopping')
    this.call('stopRead', () => {
      this.isWaitingTag = false
    })
  }

  private endCheck(state: 'idle' | 'stopping' | 'complete' | 'failed' = 'idle'): void {
    clearInterval(this.readCheckTimer)
    this.controls.show(state)
  }

  private onReadComplete(report: Report): void {
    if (isOk(report)) {
      this.complete()
    } else {
      this.isWaitingTag = false
      this.endCheck('failed')
      toast(report.msg ?? '')
    }
  }

  private onStop(report: Report): number {
    if (isOk(report)) {
      this.complete()
    } else {
      this.endCheck()
      toast(report.msg ?? '')
    }
    return 1
  }

  private complete(): void {
    this.isWaitingTag = false
    // What is read again from now on is wanted anew.
    this.list.forgetSaved()
    const codes = this.list.complete()
    this.controls.setCodes(codes)
    this.endCheck('complete')
    this.options.onReceiveComplete?.(codes)
  }

  /** At once, whenever the reader answers: by then the next pack may have been read. */
  async clearTags(): Promise<void> {
    this.list.clear()
    if (!this.controls.isReading) this.controls.show('idle')
    this.showCount()
    this.controls.setCodes([])
    this.call('clear')
  }

  /** Somebody may have gone on with the handheld's own key meanwhile: then it still sees what was saved. */
  async saved(codes: string[]): Promise<void> {
    this.list.remove(codes)
    if (!this.controls.isReading) {
      this.list.forgetSaved()
      this.controls.show('idle')
    }
    this.controls.setCodes([])
    this.showCount()
    this.call('clear')
  }

  // The connection is the native part's own affair.

  async createConnection(): Promise<void> {
    await this.startRead()
  }

  async closeConnection(): Promise<void> {
    this.endCheck()
    this.call('close', () => toast(t('reader.closed', '退出时关闭设备成功')))
  }

  private onClose(report: Report): number {
    if (isOk(report)) {
      this.isWaitingTag = false
      this.endCheck()
      this.options.onReceiveComplete?.(this.list.complete())
    } else {
      toast(report.msg ?? '')
    }
    return 1
  }

  setDeviceId(): void {}

  getConnectState(): boolean {
    return false
  }
}
