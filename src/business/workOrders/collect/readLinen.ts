// Soiled linen that was read by its chips, sorted by the server into customers and products.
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

export const isSorted = (result: ReadLinen | Answer | undefined): result is ReadLinen =>
  !!result && 'groups' in result

/** One card for each customer, ticked while its linen is to be collected. */
export function linenGroups(
  { groups }: ReadLinen,
  isTicked: (group: LinenGroup) => boolean,
  onTick: (group: LinenGroup, isTicked: boolean) => void,
): TemplateResult[] {
  return groups.map((group) => {
    const { cusComId, cusComName } = group.cusInfo
    const box = html`<input
      type="checkbox"
      name="cusComIdSubmit"
      value=${cusComId ?? nothing}
      .checked=${live(isTicked(group))}
      @change=${(event: Event) => onTick(group, (event.target as HTMLInputElement).checked)}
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
  })
}
