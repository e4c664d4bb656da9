// How the reading panel looks. The reader's driver fills the list of devices, and names what the large button does.
import type { ReaderState } from '#devices'
import { appRuntime } from '#host'
import { html, nothing, stateBox, type TemplateResult } from '#kit'
import { t } from '#runtime'
import type { Reading } from './reading'

interface ReaderView {
  reading: Reading
  /** What the reader itself is doing; without one there is nothing to tap. */
  device: ReaderState | undefined
  /** Several readers may be around. */
  hasChoice: boolean
  /** Why there is none in the app. */
  noNames: string
  /** The server didn't say what was read: asks it again. */
  askAgain: (() => void) | undefined
  /** What else lies there. */
  leftOut: string | undefined
}

export function readerView(view: ReaderView): TemplateResult {
  const state = html`<p class="chip-reader-state" role="status">${stateText(view)}</p>`
  if (!view.device) return state
  const { here, of } = view.reading.count
  const devices = html`<div class="row">
    <label for="devList">${t('common.lblDevice')}</label>
    <select id="devList"><option value="">${t('common.optDevice')}</option></select>
    <button type="button" class="btn btn-small" id="btnScanDevice">${t('common.btnScanDevice')}</button>
  </div>`
  return html`${view.hasChoice ? devices : nothing}
    <output id="tagQty" style="--read: ${of ? here / of : 0}"
      >${here}${of ? html`<small>/${of}</small>` : nothing}</output
    >
    ${state} ${view.leftOut ? html`<p class="chip-reader-note">${view.leftOut}</p>` : nothing}
    <div class="chip-reader-buttons">
      <button type="button" class="btn" id="btnClearTags">${t('common.btnClearTag')}</button>
      <button type="button" class="btn btn-primary" id="btnGetTagList" .textContent=${t('common.btnGetTag')}></button>
    </div>
    ${view.askAgain ? stateBox('failed', t('reader.msgNotLookedUp'), view.askAgain) : nothing}`
}

/** Nobody must take a reading for all that lies there when it isn't. */
export const leftOutText = ({ state, leftOut }: Reading): string | undefined =>
  state === 'complete' && leftOut
    ? t('reader.hasLeftOut', { count: leftOut, clear: t('common.btnClearTag') })
    : undefined

export const waitingText = ({ state }: Reading, count = 0): string | undefined =>
  state === 'complete' && count ? t('reader.hasMore', { count }) : undefined

/** Where the reading stands, and what to do next. */
function stateText({ reading, device, noNames }: ReaderView): string {
  const { state, count } = reading
  if (!device && appRuntime()) return noNames
  if (!device) return t('reader.onlyInApp', '当前版本不支持设备，请用app打开此功能！')
  if (state === 'unfinished') {
    const missing = count.of - count.here
    const isSilent = device === 'cutOff' || device === 'failed'
    if (missing <= 0) return t(isSilent ? 'reader.isFailed' : 'reader.isBrokenOff')
    if (isSilent) return t('reader.isCutOff', { count: missing })
    // The reader has handed over all that it still has.
    const text = device === 'complete' ? 'reader.isLost' : 'reader.isUnfinished'
    return t(text, { count: missing })
  }
  if (state === 'empty' && device === 'complete') {
    return reading.leftOut
      ? t('reader.isOnlyLeftOut', { count: reading.leftOut })
      : t('reader.isNothing')
  }
  if (state === 'complete' && device === 'idle') return t('reader.isComplete', '读取完成')
  return deviceTexts()[device]
}

const deviceTexts = (): Record<ReaderState, string> => ({
  starting: t('reader.notReady', '设备初始化中'),
  idle: t('reader.isIdle', '可以开始读取'),
  connecting: t('reader.isConnecting', '正在连接设备'),
  waiting: t('reader.isWaiting'),
  reading: t('reader.isReadingTags', '正在读取标签'),
  stopping: t('reader.isStopping'),
  unfinished: t('reader.isBrokenOff'),
  cutOff: t('reader.isFailed'),
  complete: t('reader.isComplete', '读取完成'),
  failed: t('reader.isFailed'),
})
