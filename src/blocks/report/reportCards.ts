import { html, nothing, type TemplateResult } from '#kit'
import { type Report, reportTable } from './reportTable'

interface ReportPart<Row> {
  title?: string
  /** Without it there is only the title. */
  report?: Report<Row>
}

/** Several tables below each other, a card for each. */
export const reportCards = <Row>(parts: ReportPart<Row>[]): TemplateResult[] =>
  parts.map(
    ({ title, report }) =>
      html`<section class="card">
        ${title ? html`<h3>${title}</h3>` : nothing} ${report ? reportTable(report) : nothing}
      </section>`,
  )
