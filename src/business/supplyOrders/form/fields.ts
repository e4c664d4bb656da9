import { phoneLink, recordRow, stepBar } from '#blocks/record'
import { type Field, lines, part, text } from '#blocks/recordScreen'
import type { FacOrderInfo } from '#business/supplyOrders'
import { html, nothing } from '#kit'
import { t } from '#runtime'
import { serviceTel } from '#settings'

const word = (key: string) => t(`addFacOrder.${key}`)

/** `first` is what this step is called. */
export const orderHead = (first: string): Field<FacOrderInfo> =>
  part({
    view: () => html`${stepBar([first, word('txtSign'), word('txtPay')], 0)}
      ${
        serviceTel
          ? html`<section class="card">
              ${recordRow(word('lblServiceTel'), phoneLink(serviceTel))}
            </section>`
          : nothing
      }`,
  })

/** Whom to ask for; `noteMax` is for a remark that is only that, and no part of a contract. */
export const contactFields = (noteMax?: number): Field<FacOrderInfo>[] => [
  text('linkName', word('lblLinkName'), { required: true, max: 50 }),
  text('linkTel', word('lblLinkTel'), { required: true, max: 11, check: 'mobile' }),
  lines('linkAddress', word('lblLinkAddress'), {
    required: true,
    max: 200,
    rows: 2,
    hint: word('txtLinkAddress'),
  }),
  lines('note', word('lblNote'), { max: noteMax, rows: noteMax ? 2 : 5 }),
]
