import { type Fact, factLines } from '#blocks/record'
import {
  type ContractOrderDetail,
  type ContractOrderInfo,
  lineTitle,
  mergedInto,
  sentOf,
} from '#business/deliveryNotes'
import { html, nothing, type TemplateResult } from '#kit'
import { fact, t } from '#runtime'
import './noteRow.css'

interface NoteRow {
  title: unknown
  /** Those without a value are left out. */
  lines: Fact[]
  /** What was sent with it. */
  goods?: ContractOrderDetail[]
  /** Nobody has to do anything about it any more. */
  isDone?: boolean
}

/** A delivery note in a list: whose it is, what is known of it, and the goods. */
export const noteRow = (
  note: Pick<ContractOrderInfo, 'mergeToOrderId'>,
  { title, lines, goods, isDone }: NoteRow,
): TemplateResult =>
  html`<div class=${isDone ? 'note-done' : nothing}>
    <h3>${title}</h3>
    ${
      // Its goods stand on the other note too: nobody is to pack them twice.
      mergedInto(note)
        ? html`<p><b>${fact(t('deliveryNotes.lblMergedInto'), mergedInto(note))}</b></p>`
        : nothing
    }
    ${factLines(lines)}
    ${
      goods?.length
        ? html`<ul class="note-goods">
            ${goods.map(
              (line) =>
                html`<li>
                  <span>${lineTitle(line)}</span
                  ><b class="amount">${sentOf(line)}</b>
                </li>`,
            )}
          </ul>`
        : nothing
    }
  </div>`
