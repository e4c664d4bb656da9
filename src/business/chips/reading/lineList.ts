// What was read, a line for each product.
import { nameAmong } from '#business/products'
import { html, nothing, type TemplateResult } from '#kit'
import { t } from '#runtime'
import { isKnown, type ReadLine } from './findProducts'
import type { ProductReader } from './productReader'
import './lineList.css'

/** What can be done about a line. */
export interface LineAction {
  text: string
  tap: (button: HTMLElement) => unknown
}

interface ShownLine {
  text: string
  isKnown: boolean
  action?: LineAction | undefined
}

export const lineList = (lines: ShownLine[]): TemplateResult | typeof nothing =>
  lines.length
    ? html`<ul class="card read-lines">
        ${lines.map(
          ({ text, isKnown, action }) =>
            html`<li class=${isKnown ? nothing : 'bad'}>
              <span>${text}</span>
              ${
                action
                  ? html`<button
                      type="button"
                      class="btn btn-small"
                      @click=${({ currentTarget }: Event) => action.tap(currentTarget as HTMLElement)}
                    >${action.text}</button>`
                  : nothing
              }
            </li>`,
        )}
      </ul>`
    : nothing

/** What one of the lines that were read says. */
export const lineText = (line: ReadLine, lines: ReadLine[]): string =>
  `${nameAmong(line, lines)}(${line.qty})`

interface LineActions {
  /** Pieces that stand for no product can be booked in; told with what narrows the choice of products, if anything. */
  bookIn?: Record<string, unknown>
  /** The pieces of a product can be moved to another. */
  move?: true
}

/** The lines of a reading. Without actions they only tell. */
export function readLines(
  products: ProductReader,
  { bookIn, move }: LineActions = {},
): TemplateResult | typeof nothing {
  const { read, lines } = products
  const actionOf = (line: ReadLine): LineAction | undefined => {
    if (isKnown(line)) {
      const tap = (button: HTMLElement) => products.move(button, line)
      return move && read && { text: t('addWorkCheckOrderByBleNew.btnEditProduct'), tap }
    }
    const tap = (button: HTMLElement) => products.bookIn(button, bookIn)
    return bookIn && read?.unbooked.length
      ? { text: t('addWorkCheckOrderByBleNew.btnNewIn'), tap }
      : undefined
  }
  return lineList(
    lines.map((line) => ({
      text: lineText(line, lines),
      isKnown: isKnown(line),
      action: actionOf(line),
    })),
  )
}
