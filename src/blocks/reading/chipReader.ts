// The part of a screen that reads linen chips: a large count, one large button, and what else the reader needs.

import { type ChipDevice, initChipDevice, type ReaderState } from '#devices'
import { appRuntime } from '#host'
import { alert, html, nothing, render, toast } from '#kit'
import { byId, chipDeviceType, getLoginInfo, onLeave, t } from '#runtime'
import './chipReader.css'

export interface ChipReaderOptions {
  /** Id and name of the hidden field that takes the codes, joined by commas. */
  field?: string
  /** False keeps a reading from starting, as when something has to be chosen first. */
  onBeforeRead?(): boolean
  /** A reading is complete. The codes are all since the last clear, without what can't be linen. */
  onRead?(codes: string[]): void
  /** Says how many chips were left out because they can't be linen. */
  faultyText?(count: number): string
  /** The user has cleared the codes. */
  onClear?(): void
}

/** Chips in other things than linen have shorter or longer codes. */
const isLinen = (code: string) => code.length >= 12 && code.length <= 36

const stateTexts = (): Record<ReaderState, string> => ({
  starting: t('reader.notReady', '设备初始化中'),
  idle: t('reader.isIdle', '可以开始读取'),
  connecting: t('reader.isConnecting', '正在连接设备'),
  reading: t('reader.isReadingTags', '正在读取标签'),
  unfinished: t('reader.isStopped', '已停止，可继续读取'),
  complete: t('reader.isComplete', '读取完成'),
  failed: t('reader.isFailed', '读取中断，请重试'),
})

export class ChipReader {
  /** The codes of the last complete reading. */
  codes: string[] = []
  private before: string[] = []
  private readonly device: ChipDevice | null = null
  private readonly element: HTMLElement
  /** A reader that is closed reports its codes once more, which concerns nobody then. */
  private isLeft = false

  /** Draws itself into an element of the screen. The link to the reader ends with the screen. */
  constructor(
    place: HTMLElement | string,
    private readonly options: ChipReaderOptions = {},
  ) {
    this.element = typeof place === 'string' ? byId(place) : place
    this.element.classList.add('chip-reader')
    const needsName = chipDeviceType === 'A100'
    const { deviceNames } = getLoginInfo()
    render(this.draw(needsName), this.element)
    this.show('idle')
    if (!appRuntime()) {
      this.element.classList.add('no-reader')
      this.show('failed', t('reader.onlyInApp', '当前版本不支持设备，请用app打开此功能！'))
    } else if (needsName && !deviceNames) {
      alert(t('common.msgNotSetDeviceTag'))
    } else {
      this.device = initChipDevice({
        tagId: this.field.id,
        countTagId: 'tagQty',
        deviceBoxId: 'devList',
        btnRead: 'btnGetTagList',
        btnClear: 'btnClearTags',
        btnSearchDevice: 'btnScanDevice',
        deviceNames,
        onBeforeRead: options.onBeforeRead,
        onReceiveComplete: (list) => this.take(list),
        // Also when the reader is cleared by its own key.
        onReceiveTag: (list) => {
          if (!list.length && this.codes.length) this.forget()
        },
        afterClear: () => this.forget(),
        onStateChange: (state) => this.show(state),
        onError: ({ message }) => toast(`${t('reader.error', '连接设备出错')}, ${message}`, 'fail'),
      })
      onLeave(() => {
        this.isLeft = true
        this.device?.closeConnection()
      })
    }
  }

  /** The reader's name, as saves send it. */
  get deviceName(): string {
    const entry = this.element.querySelector('select')?.selectedOptions[0]
    return entry?.value ? entry.text : ''
  }

  /** More codes are on their way. */
  get isReading(): boolean {
    return this.element.querySelector('#btnGetTagList')?.getAttribute('status') === 'reading'
  }

  /** For before a save: what is read later belongs to the next one. */
  async stop(): Promise<void> {
    await this.device?.stopRead()
  }

  /** For after a save: forgets the codes here and in the reader. */
  async clear(): Promise<void> {
    this.restore([])
    await this.device?.clearTags()
  }

  /** Codes read before the page was loaded again; those that are read now are added. */
  restore(codes: string[]): void {
    this.before = codes
    this.codes = codes
    this.field.value = codes.join(',')
    this.showCount()
  }

  private showCount(): void {
    const count = this.element.querySelector<HTMLElement>('#tagQty')!
    count.textContent = String(this.codes.length)
    count.style.removeProperty('--read')
  }

  private get field(): HTMLInputElement {
    return this.element.querySelector('input')!
  }

  private take(list: string[]): void {
    if (this.isLeft) return
    this.codes = [...new Set([...this.before, ...list.filter(isLinen)])]
    this.field.value = this.codes.join(',')
    // The reader counts what can't be linen, and doesn't know of codes from before.
    if (this.codes.length !== list.length) this.showCount()
    const faulty = list.filter((code) => code && !isLinen(code)).length
    if (faulty) toast((this.options.faultyText ?? faultyText)(faulty))
    this.options.onRead?.(this.codes)
  }

  private forget(): void {
    this.restore([])
    this.options.onClear?.()
  }

  private show(state: ReaderState, text = stateTexts()[state]): void {
    this.element.dataset.state = state
    this.element.querySelector('.chip-reader-state')!.textContent = text
  }

  private draw(needsName: boolean) {
    const { field = 'chipIds' } = this.options
    const devices = html`<div class="row">
      <label for="devList">${t('common.lblDevice')}</label>
      <select id="devList"><option value="">${t('common.optDevice')}</option></select>
      <button type="button" class="btn btn-small" id="btnScanDevice">${t('common.btnScanDevice')}</button>
    </div>`
    return html`<input type="hidden" id=${field} name=${field} />
      ${needsName ? devices : nothing}
      <output id="tagQty">0</output>
      <p class="chip-reader-state" role="status"></p>
      <div class="chip-reader-buttons">
        <button type="button" class="btn" id="btnClearTags">${t('common.btnClearTag')}</button>
        <button type="button" class="btn btn-primary" id="btnGetTagList">${t('common.btnGetTag')}</button>
      </div>`
  }
}

const faultyText = (count: number) =>
  t(
    'reader.faulty',
    '注意：有{{count}}个芯片编号异常，可能是扫描到了其他非布草的芯片，系统已做忽略！',
    { count },
  )
