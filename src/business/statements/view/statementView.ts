// One statement on a screen: its linen by days, department by department, what it comes to, and what can be done.
import { asSeen, type Facts } from '#blocks/decision'
import { exportButton } from '#blocks/list'
import { recordRow } from '#blocks/record'
import { underWayWatch } from '#business/payments'
import {
  type DeptStatement,
  partsIn,
  type Signature,
  type StatementAnswer,
  sumOf,
} from '#business/statements'
import { html, nothing, render, setTitle, stateBox, type TemplateResult } from '#kit'
import { askAside, byId, distinct, type IsAsSeen, loadList, money, t } from '#runtime'
import { type GridLook, statementGrid } from './grid'
import './statementView.css'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)

export type Shown = TemplateResult | typeof nothing

/** A loaded statement. */
export interface Loaded {
  answer: StatementAnswer
  parts: DeptStatement[]
  /** Shows it as it is now. */
  reload: () => Promise<StatementAnswer | undefined>
  /** For whoever sends, signs or pays it: the company may have corrected it. */
  isAsSeen: IsAsSeen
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

/** What is agreed to: the bill, or what it will come to, and how it comes about. */
const agreedTo = ({ answer: { orderInfo }, parts }: Loaded): Facts => [
  [text('lblRealAmount'), money(orderInfo?.orderAmount ?? sumOf(parts, 'realAmount'))],
  ...parts.map(({ repInfo }): Facts[number] => [repInfo.cusComName, money(repInfo.realAmount)]),
]

/** "05-01_05-31" */
const monthAndDay = (date: unknown) => String(date ?? '').slice(5, 10)

/** Needs a `main` and a bar `footerNav` on the screen. */
export function statementView(options: StatementViewOptions): void {
  const main = document.querySelector('main')!
  const footer = byId('footerNav')
  document.body.classList.add('table-page')
  exportButton(() => options.exportUrl)

  let shown: Loaded
  const watch = underWayWatch(show)
  const isAsSeen = asSeen(
    () => agreedTo(shown),
    async () => {
      const answer = (await askAside(options.url, options.data)) as StatementAnswer | undefined
      if (answer?.reportInfo) showAnswer(answer)
    },
  )

  async function show(): Promise<StatementAnswer | undefined> {
    const answer = (await loadList(main, options.url, options.data, show)) as
      | StatementAnswer
      | undefined
    if (answer) showAnswer(answer)
    return answer
  }

  function showAnswer(answer: StatementAnswer): void {
    const { reportInfo } = answer
    footer.hidden = true
    if (!reportInfo) return void render(stateBox('empty', t('common.msgNoRecord')), main)
    const { startDate, endDate } = reportInfo
    setTitle(text('pageTitle'), `${monthAndDay(startDate)}_${monthAndDay(endDate)}`)
    shown = { answer, parts: partsIn(answer), reload: show, isAsSeen }
    watch({ bill: answer.orderInfo ? [answer.orderInfo.orderId] : [] })
    render(draw(options, shown), main)
    const actions = options.actions(shown).filter((each) => each !== nothing)
    footer.hidden = !actions.length
    render(actions, footer)
  }

  window.addEventListener('reloadList', show)
  show()
}
