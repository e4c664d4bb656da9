// Soiled linen that was read by its chips, sorted by the server into customers and products.
import { lineTable } from '#blocks/record'
import { html, live, nothing, type TemplateResult } from '#kit'
import { type Answer, ajax, isOk, t } from '#runtime'
import './readLinen.css'

interface Kind {
  productName: string
  qty: number
}

/** The pieces of one customer; without a company those that belong to nobody yet. */
export interface LinenGroup {
  cusInfo: { cusComId?: number; cusComName: string }
  productList: Kind[]
}

export interface ReadLinen {
  /** The codes that this is about. */
  codes: string[]
  groups: LinenGroup[]
  /** Pieces that were collected before, or lie in a storage; by customer and product in `alreadyIn`. */
  hasInQty: number
  alreadyIn: (Kind & { cusComName: string; cusDeptName: string })[]
  /** Codes that are in no group. */
  unknownQty: number
  /** Those of them that the server has never seen. */
  notInQty: number
}

export const piecesOf = ({ productList }: LinenGroup): number =>
  productList.reduce((sum, { qty }) => sum + Number(qty), 0)

/** The server's refusal comes back as it is: what it means is the screen's to tell. */
export async function sortReadLinen(codes: string[]): Promise<ReadLinen | Answer | undefined> {
  const answer = await ajax<LinenGroup[]>({
    url: '/washing/productInfo/ajax/findCusAndProductByChipCode',
    type: 'post',
    data: { chipCode: codes.join(','), chipState: 1 },
  })
  if (!answer || !isOk(answer)) return answer
  const groups = answer.data ?? []
  const hasInQty = Number(answer.hasInQty) || 0
  const unknownQty = codes.length - groups.reduce((sum, group) => sum + piecesOf(group), 0)
  const alreadyIn = answer.hasGetProductList ?? []
  return { codes, groups, hasInQty, alreadyIn, unknownQty, notInQty: unknownQty - hasInQty }
}

export const isSorted = (result: ReadLinen | Answer): result is ReadLinen => 'groups' in result

/** All that was read: a card for each customer, ticked while its linen is to be collected, and what is in no card. */
export function readLinenView(
  linen: ReadLinen,
  isChosen: (group: LinenGroup) => boolean,
  choose: (group: LinenGroup, isChosen: boolean) => void,
): TemplateResult {
  const { groups, unknownQty, notInQty, hasInQty } = linen
  const rest = (key: string, count: number) =>
    html`<span>${t(`addWorkOrderInfoByBle.${key}`)}：<b>${count}</b></span>`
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
        value: ({ cusComName, cusDeptName }) => `${cusComName} ${cusDeptName}`,
      },
      { title: t('common.thProduct'), value: ({ productName }) => productName },
      { title: t('common.thQty'), kind: 'count', value: ({ qty }) => qty },
    ])}
  </section>`
