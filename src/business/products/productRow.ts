// How a kind of linen is called: several can have the same name, and differ in size or colour.
import { html, type TemplateResult } from '#kit'

interface Kind {
  productName: string
  spec?: string
  color?: string
}

/** What tells those of one name apart. */
export const nameNote = ({ spec, color }: Pick<Kind, 'spec' | 'color'>, between = ' · '): string =>
  [spec, color].filter(Boolean).join(between)

/** As pickers list it. */
export const productRow = (kind: Kind): TemplateResult =>
  html`<h2>${kind.productName}</h2>
    <p>${nameNote(kind)}</p>`

/** On one line, as the heading of what is entered about it. */
export const productTitle = (kind: Kind): TemplateResult =>
  html`${kind.productName} <small>${nameNote(kind, ' ')}</small>`
