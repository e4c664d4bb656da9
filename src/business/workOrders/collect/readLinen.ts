// What was read of soiled linen, as it is shown where it is collected.
import { lineTable } from '#blocks/record'
import { type LinenGroup, piecesOf, type ReadLinen } from '#business/chips/owners'
import { html, live, nothing, type TemplateResult } from '#kit'
import { fact, t } from '#runtime'
import './readLinen.css'

/** All that was read: a card for each customer, ticked while its linen is to be collected, and what is in no card. */
export function readLinenView(
  linen: ReadLinen,
  isChosen: (group: LinenGroup) => boolean,
  choose: (group: LinenGroup, isChosen: boolean) => void,
): TemplateResult {
  const { groups, unknownQty, notInQty, hasInQty } = linen
  const rest = (key: string, count: number) =>
    html`<span>${fact(t(`addWorkOrderInfoByBle.${key}`))}<b>${count}</b></span>`
  return html`${groups.map((group) => groupCard(group, isChosen, choose))}
    ${
      unknownQty > 0 || hasInQty > 0
        ? html`<p class="linen-rest">
            ${unknownQty > 0 ? rest('unknownTagQty', notInQty) : nothing}
            ${hasInQty > 0 ? rest('hasGetTagQty', hasInQty) : nothing}
          </p>`
        : nothing
    }`
}

function groupCard(
  group: LinenGroup,
  isChosen: (group: LinenGroup) => boolean,
  choose: (group: LinenGroup, isChosen: boolean) => void,
): TemplateResult {
  const { cusComId, cusComName } = group.cusInfo
  const box = html`<input
    type="checkbox"
    name="cusComIdSubmit"
    value=${cusComId ?? nothing}
    .checked=${live(isChosen(group))}
    @change=${(event: Event) => choose(group, (event.target as HTMLInputElement).checked)}
  />`
  return html`<section class="card linen-group">
    <label class="row">
      ${cusComId ? box : nothing}
      <b>${cusComId ? cusComName : t('addWorkOrderInfoByBle.lblNoCustomer')}</b>
      <span class="amount">${piecesOf(group)}</span>
    </label>
    <ul>
      ${group.productList.map(
        ({ productName, qty }) =>
          html`<li><span>${productName}</span><b class="amount">${qty}</b></li>`,
      )}
    </ul>
  </section>`
}

/** Pieces that can't be collected again, as they have been already. */
export const alreadyInView = ({ alreadyIn }: ReadLinen): TemplateResult =>
  html`<section class="card">
    <h3>${t('addWorkOrderInfoByBle.lblHasGet')}</h3>
    ${lineTable(alreadyIn, [
      {
        title: t('common.lblCusComName'),
        value: ({ cusComName, cusDeptName }) => [cusComName, cusDeptName].filter(Boolean).join(' '),
      },
      { title: t('common.thProduct'), value: ({ productName }) => productName },
      { title: t('common.thQty'), kind: 'count', value: ({ qty }) => qty },
    ])}
  </section>`
