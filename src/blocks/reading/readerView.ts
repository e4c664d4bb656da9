// How the reading panel looks. The reader's driver fills the list of devices, and names what the large button does.
import type { ReaderState } from '#devices'
import { appRuntime } from '#host'
import { html, nothing, stateBox, type TemplateResult } from '#kit'
import { t } from '#runtime'

/** `unfinished`: more pieces lie there than complete readings have brought. */
export type ReadingState = 'empty' | 'reading' | 'unfinished' | 'complete'

interface ReaderView {
  state: ReadingState
  /** How many pieces are here; and of how many, where the reader has told of more. */
  count: number[]
  /** What the reader itself is doing; without one there is nothing to tap. */
  deviceState: ReaderState | undefined
  /** Several readers may be around. */
  hasChoice: boolean
  /** Why there is none in the app. */
  noNames: string
  /** The server didn't say what was read: asks it again. */
  askAgain: (() => void) | undefined
  /** What else the user should know of what was read. */
  notes: string[]
}

export function readerView(view: ReaderView): TemplateResult {
  const state = html`<p class="chip-reader-state" role="status">${stateText(view)}</p>`
  if (!view.deviceState) return state
  const [here = 0, of] = view.count
  const devices = html`<div class="row">
    <label for="devList">${t('common.lblDevice')}</label>
    <select id="devList"><option value="">${t('common.optDevice')}</option></select>
    <button type="button" class="btn btn-small" id="btnScanDevice">${t('common.btnScanDevice')}</button>
  </div>`
  return html`${view.hasChoice ? devices : nothing}
    <output id="tagQty" style="--read: ${of ? here / of : 0}"
      >${here}${of ? html`<small>/${of}</small>` : nothing}</output
    >
    ${state} ${view.notes.map((note) => html`<p class="chip-reader-note">${note}</p>`)}
    <div class="chip-reader-buttons">
      <button type="button" class="btn" id="btnClearTags">${t('common.btnClearTag')}</button>
      <button type="button" class="btn btn-primary" id="btnGetTagList" .textContent=${t('common.btnGetTag')}></button>
    </div>
    ${view.askAgain ? stateBox('failed', t('reader.msgNotLookedUp'), view.askAgain) : nothing}`
}

/** Where the reading stands, and what to do next. */
function stateText({ state, count, deviceState, noNames }: ReaderView): string {
  if (!deviceState) {
    return appRuntime() ? noNames : t('reader.onlyInApp', '当前版本不支持设备，请用app打开此功能！')
  }
  if (state === 'unfinished' && !['switchedOff', 'notChosen'].includes(deviceState)) {
    const [here = 0, of = here] = count
    const isSilent = deviceState === 'failed'
    if (here === of) return t(isSilent ? 'reader.isFailed' : 'reader.isBrokenOff')
    return t(isSilent ? 'reader.isCutOff' : 'reader.isUnfinished', { count: of - here })
  }
  if (state === 'empty' && deviceState === 'complete') return t('reader.isNothing')
  if (state === 'complete' && deviceState === 'idle') return t('reader.isComplete', '读取完成')
  return deviceTexts()[deviceState]
}

const deviceTexts = (): Record<ReaderState, string> => ({
  starting: t('reader.notReady', '设备初始化中'),
  idle: t('reader.isIdle', '可以开始读取'),
  connecting: t('reader.isConnecting', '正在连接设备'),
  waiting: t('reader.isWaiting'),
  reading: t('reader.isReadingTags', '正在读取标签'),
  stopping: t('reader.isStopping'),
  complete: t('reader.isComplete', '读取完成'),
  failed: t('reader.isFailed'),
  switchedOff: t('reader.isSwitchedOff'),
  notChosen: t('reader.chooseDevice', '请选择扫描设备'),
})
