import { type Fact, factLines } from '#blocks/record'
import { html, nothing, type TemplateResult } from '#kit'
import { t } from '#runtime'
import './planCard.css'

export interface PlanRow {
  heading?: string
  /** The address that a tap on it opens. */
  open?: string
  lines: Fact[]
  /** What has come in for it, payment by payment. */
  payments?: Fact[][]
  /** Nothing is to be done about it any more. */
  isSettled?: boolean
  state?: { text: string; look: 'good' | 'wait' | 'bad' }
  button?: unknown
}

const row = ({ heading, open, lines, payments = [], state, button }: PlanRow) =>
  html`<li>
    <div class="list-item" url=${open ?? nothing}>
      <div>${heading ? html`<h3>${heading}</h3>` : nothing} ${factLines(lines)}</div>
      <div class="side">
        ${state ? html`<p><span class="tag tag-${state.look}">${state.text}</span></p>` : nothing}
        ${button || nothing}
      </div>
    </div>
    ${payments.map((payment) => html`<div class="payment">${factLines(payment)}</div>`)}
  </li>`

/** What is settled is folded away as long as something is left: the next one to pay is what people come for. */
export function planCard(title: string, rows: PlanRow[]): TemplateResult {
  const left = rows.filter(({ isSettled }) => !isSettled)
  const settled = left.length ? rows.filter(({ isSettled }) => isSettled) : []
  return html`<details class="card pay-plan" open>
    <summary>${title}</summary>
    ${
      settled.length
        ? html`<details class="settled">
            <summary>${t('showFacOrder.lblSettled', { count: settled.length })}</summary>
            <ol>${settled.map(row)}</ol>
          </details>`
        : nothing
    }
    <ol>${(left.length ? left : rows).map(row)}</ol>
  </details>`
}
