// One statement on a screen: its linen by days, department by department, what it comes to, and what can be done.
import { absence, asSeen, type Basis, type DecidedBy, loadAgain } from '#blocks/decision'
import { exportButton } from '#blocks/list'
import { recordRow } from '#blocks/record'
import { underWayWatch } from '#business/payments'
import {
  type DeptStatement,
  partsIn,
  type Signature,
  type StatementAnswer,
} from '#business/statements'
import { html, nothing, render, setTitle, stateBox, type TemplateResult } from '#kit'
import { byId, distinct, type IsAsSeen, loadList, money, t } from '#runtime'
import { type GridLook, statementGrid } from './grid'
import './statementView.css'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)

export type Shown = TemplateResult | typeof nothing

/** A loaded statement. */
export interface Loaded {
  answer: StatementAnswer
  parts: DeptStatement[]
  reload: () => unknown
  /** For whoever sends or pays it: the company may have corrected it, or taken it back. */
  isAsSeen: IsAsSeen
  signer: Signer
}

/** For whoever signs it, and needn't once a colleague has. */
interface Signer {
  isAsSeen: IsAsSeen
  /** They have been told of news, and the screen shows it. */
  hasNews: () => boolean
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

  let shown: Loaded | undefined
  const watch = underWayWatch(show)

  /** What users agree to. Another bill can ask for the same sums. */
  const agreed: DecidedBy<Loaded> = (loaded) => {
    const { orderId, payState, orderStateName } = loaded.answer.orderInfo ?? {}
    return {
      content: [
        ...options.amounts(loaded).map(([label, value]): Basis[number] => [label, value]),
        ...(loaded.parts.length > 1 ? loaded.parts : []).map(({ repInfo }): Basis[number] => [
          repInfo.cusComName,
          money(repInfo.realAmount),
        ]),
      ],
      progress: [[t('decision.lblState'), `${orderId} ${payState}`, orderStateName]],
    }
  }

  async function show(): Promise<void> {
    const answer = (await loadList(main, options.url, options.data, show)) as
      | StatementAnswer
      | undefined
    if (answer) showAnswer(answer)
  }

  function showNone(kind: 'empty' | 'failed', reason: string): void {
    shown = undefined
    render(stateBox(kind, reason, kind === 'failed' ? show : undefined), main)
    footer.hidden = true
  }

  function showAnswer(answer: StatementAnswer): void {
    const { reportInfo } = answer
    if (!reportInfo) return showNone('empty', t('common.msgNoRecord'))
    const { startDate, endDate } = reportInfo
    setTitle(text('pageTitle'), `${monthAndDay(startDate)}_${monthAndDay(endDate)}`)
    const loaded: Loaded = {
      answer,
      parts: partsIn(answer),
      reload: show,
      isAsSeen: asSeen(() => [loaded], agreed, showAgain),
      signer: signerOf(() => loaded),
    }
    shown = loaded
    watch({ bill: answer.orderInfo ? [answer.orderInfo.orderId] : [] })
    render(draw(options, loaded), main)
    const actions = options.actions(loaded).filter((each) => each !== nothing)
    footer.hidden = !actions.length
    render(actions, footer)
  }

  function signerOf(loaded: () => Loaded): Signer {
    let isSame = true
    const look = asSeen(
      () => [loaded()],
      agreed,
      () => showAgain(signaturesIn(loaded().answer)),
    )
    return {
      // A signature is drawn anew for each try, so the server can't know a repeat.
      isAsSeen: async () => {
        isSame = await look()
        return isSame
      },
      hasNews: () => !isSame && shown !== loaded(),
    }
  }

  /** Where so many have signed before, one more is enough. */
  const showAgain = (signed = Number.POSITIVE_INFINITY) =>
    loadAgain<StatementAnswer['data'], Loaded>(
      options.url,
      options.data,
      (answer: StatementAnswer) => {
        // Whoever is about to sign finds out by it whether there was any news.
        if (JSON.stringify(answer) !== JSON.stringify(shown?.answer)) showAnswer(answer)
        return signaturesIn(answer) > signed ? { over: text('msgIsSigned') } : { now: shown! }
      },
      () => showNone('failed', text('msgGone')),
      (answer: StatementAnswer) => absence(answer, Boolean(answer.reportInfo)),
    )

  window.addEventListener('reloadList', show)
  show()
}
