// A record in view: one row for each thing that is known of it.

import { html, nothing, type TemplateResult } from '#kit'
import { fact } from '#runtime'
import './recordRows.css'

type Shown = TemplateResult | typeof nothing

/** Some texts end like the line of a printed form; here the label stands apart from its value anyway. */
export const plainLabel = (text: string): string => text.replace(/[：:]$/, '')

const isKnown = (value: unknown) => ![undefined, null, false, '', nothing].includes(value as string)

/** People write remarks in several lines. */
const inLines = (value: unknown) =>
  typeof value === 'string' && value.includes('\n')
    ? html`<span class="text-lines">${value}</span>`
    : value

export type Fact = [label: string, value: unknown]

/** What a row of a list tells, one line each; what isn't known has no line. */
export const factLines = (facts: Fact[]): Shown[] =>
  facts.map(([label, value]) =>
    isKnown(value) ? html`<p>${fact(plainLabel(label))}${inLines(value)}</p>` : nothing,
  )

/** Label and value; no row at all without a value. */
export function recordRow(label: string, value: unknown, id?: string): Shown {
  if (!isKnown(value)) return nothing
  return html`<div class="row" id=${id ?? nothing}><span>${plainLabel(label)}</span><output>${inLines(value)}</output></div>`
}

/** Counts or amounts side by side, the label small above each. */
export function figures(
  list: { label: string; value: unknown; css?: string; id?: string }[],
  id?: string,
): Shown {
  return html`<dl class="figures" id=${id ?? nothing}>
    ${list.map(
      ({ label, value, css = '', id: valueId }) =>
        html`<div>
          <dt>${label}</dt>
          <dd class=${css} id=${valueId ?? nothing}>${value}</dd>
        </div>`,
    )}
  </dl>`
}
