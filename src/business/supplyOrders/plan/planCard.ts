import { type Fact, factLines } from '#blocks/record'
import { html, nothing, type TemplateResult } from '#kit'
import './planCard.css'

export interface PlanRow {
  heading?: string
  /** The address that a tap on it opens. */
  open?: string
  lines: Fact[]
  /** What has come in for it, payment by payment. */
  payments?: Fact[][]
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

export const planCard = (title: string, rows: PlanRow[]): TemplateResult =>
  html`<details class="card pay-plan" open>
    <summary>${title}</summary>
    <ol>${rows.map(row)}</ol>
  </details>`
