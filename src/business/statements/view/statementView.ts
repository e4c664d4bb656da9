// One statement on a screen: its linen by days, department by department, what it comes to, and what can be done.
import { exportButton } from '#blocks/list'
import { recordRow } from '#blocks/record'
import {
  type DeptStatement,
  partsIn,
  type Signature,
  type StatementAnswer,
} from '#business/statements'
import {
  alert,
  html,
  nothing,
  render,
  setTitle,
  showProgress,
  stateBox,
  type TemplateResult,
} from '#kit'
import { ajax, byId, distinct, isOk, loadList, refusal, t } from '#runtime'
import { type GridLook, statementGrid } from './grid'
import './statementView.css'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)

export type Shown = TemplateResult | typeof nothing

/** `signed`: nothing else has changed. `changed`: the user has been told. What stands now is shown in both cases. */
export type Seen = 'same' | 'signed' | 'changed'

/** A loaded statement. */
export interface Loaded {
  answer: StatementAnswer
  parts: DeptStatement[]
  reload: () => unknown
  /**
   * Asks for it again, before somebody signs or pays what the company has taken back, or a colleague has signed.
   * Nothing comes back when that can't be found out, and the user has been told.
   */
  look: () => Promise<Seen | undefined>
}

export type Fact = [label: string, value: unknown, id?: string]

interface StatementViewOptions {
  /** The call that loads it, with what names it there. */
  url: string
  data: object
  /** The address of the spreadsheet. */
  exportUrl: string
  look: GridLook
  /** Stands above the tables. */
  heading?: (loaded: Loaded) => unknown
  amounts: (loaded: Loaded) => Fact[]
  notes: (parts: DeptStatement[]) => unknown[]
  /** Signatures stand with the department that they are for, or together below all of them. */
  signsEach?: boolean
  /** The buttons below. */
  actions: (loaded: Loaded) => Shown[]
}

export const actionButton = (
  label: string,
  tap: (button: HTMLElement) => unknown,
  css = '',
): TemplateResult =>
  html`<button
    type="button"
    class="btn ${css}"
    @click=${({ currentTarget }: Event) => tap(currentTarget as HTMLElement)}
  >${label}</button>`

const signatures = (list: Signature[] | undefined): Shown =>
  list?.length
    ? html`<ul class="signatures">
        ${list.map(
          ({ content, signCname, createTime }) =>
            html`<li><img src=${pictureOf(content)} alt=${signCname} /><p>${signCname}</p><p>${createTime}</p></li>`,
        )}
      </ul>`
    : nothing

const pictureOf = (content: unknown) =>
  String(content).startsWith('data:image/') ? String(content) : nothing

function draw(options: StatementViewOptions, loaded: Loaded): TemplateResult {
  const { look, heading, amounts, notes, signsEach } = options
  const { answer, parts } = loaded
  const { reportInfo, signList } = answer
  const remarks = distinct(notes(parts).filter(Boolean))
  return html`${heading?.(loaded) ?? nothing}
    ${parts.map(
      (part) =>
        html`<section class="card">
          ${statementGrid(part, reportInfo!, look)} ${signsEach ? signatures(part.signList) : nothing}
        </section>`,
    )}
    <section class="card">
      ${amounts(loaded).map(([label, value, id]) => recordRow(label, value, id))}
      ${
        remarks.length
          ? recordRow(
              text('lblRealAmountNote'),
              html`<span class="remarks">${remarks.join('\n')}</span>`,
            )
          : nothing
      }
    </section>
    ${
      !signsEach && signList?.length
        ? html`<section class="card">${signatures(signList)}</section>`
        : nothing
    }`
}

/** What users agree to. */
const billIn = (answer: StatementAnswer): string => {
  const { orderId, orderAmount, payState } = answer.orderInfo ?? {}
  const parts = partsIn(answer).map(({ repInfo }) => [
    repInfo.repId,
    repInfo.totalAmount,
    repInfo.realAmount,
  ])
  return JSON.stringify([orderId, orderAmount, payState, parts])
}

const signaturesIn = (answer: StatementAnswer): number =>
  [answer, ...partsIn(answer)].reduce((sum, { signList }) => sum + (signList?.length ?? 0), 0)

/** "05-01_05-31" */
const monthAndDay = (date: unknown) => String(date ?? '').slice(5, 10)

/** Needs a `main` and a bar `footerNav` on the screen. */
export function statementView(options: StatementViewOptions): void {
  const main = document.querySelector('main')!
  const footer = byId('footerNav')
  document.body.classList.add('table-page')
  exportButton(() => options.exportUrl)

  async function show(): Promise<void> {
    const answer = (await loadList(main, options.url, options.data, show)) as
      | StatementAnswer
      | undefined
    if (answer) showAnswer(answer)
  }

  function showNone(kind: 'empty' | 'failed', reason: string): void {
    render(stateBox(kind, reason, kind === 'failed' ? show : undefined), main)
    footer.hidden = true
  }

  function showAnswer(answer: StatementAnswer): void {
    const { reportInfo } = answer
    if (!reportInfo) return showNone('empty', t('common.msgNoRecord'))
    setTitle(
      `${monthAndDay(reportInfo.startDate)}_${monthAndDay(reportInfo.endDate)} ${text('pageTitle')}`,
    )
    const loaded = { answer, parts: partsIn(answer), reload: show, look: () => look(answer) }
    render(draw(options, loaded), main)
    const actions = options.actions(loaded).filter((each) => each !== nothing)
    footer.hidden = !actions.length
    render(actions, footer)
  }

  async function look(shown: StatementAnswer): Promise<Seen | undefined> {
    const { url, data } = options
    const answer = await showProgress(ajax({ url, data }), t('common.txtLoading'))
    if (!answer) return undefined
    if (!isOk(answer)) {
      showNone('failed', refusal(answer))
      await alert([refusal(answer), text('msgGone')])
      return 'changed'
    }
    const isSameBill = billIn(answer) === billIn(shown)
    if (isSameBill && signaturesIn(answer) === signaturesIn(shown)) return 'same'
    showAnswer(answer)
    if (isSameBill) return 'signed'
    await alert(text('msgChanged'))
    return 'changed'
  }
  window.addEventListener('reloadList', show)
  show()
}
