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

/** In a list of others, where size and colour are only told if its name comes twice. */
export function nameAmong(kind: Kind, kinds: Kind[]): string {
  const { productName } = kind
  const note = nameNote(kind, ' ')
  const isShared = kinds.some(
    (other) => other.productName === productName && nameNote(other, ' ') !== note,
  )
  return isShared && note ? `${productName} ${note}` : productName
}

/** As pickers list it. */
export const productRow = (kind: Kind): TemplateResult =>
  html`<h2>${kind.productName}</h2>
    <p>${nameNote(kind)}</p>`

/** On one line, as the heading of what is entered about it. */
export const productTitle = (kind: Kind): TemplateResult =>
  html`${kind.productName} <small>${nameNote(kind, ' ')}</small>`
