import { type Fact, factLines, phoneLink } from '#blocks/record'
import type { FacOrderInfo } from '#business/supplyOrders'
import { html, nothing, type TemplateResult } from '#kit'
import { dayIn, isZero, money, t, UrlParam } from '#runtime'
import './orderList.css'

const text = (key: string) => t(`listFacOrder.${key}`)

/** Links from elsewhere can name the days that an order was made between. */
export const addressDates = (): { startDate?: string; endDate?: string } => {
  const { startDate, endDate } = UrlParam.texts()
  return { startDate, endDate }
}

export const orderDay = ({ createTime }: FacOrderInfo): string => dayIn(createTime)

/** How many instalments are paid of how many; of a single payment its state in words. */
export const paid = ({ monthCount, repayMonthCount, payStateName }: FacOrderInfo): unknown =>
  isZero(monthCount) ? payStateName : `${repayMonthCount ?? 0} / ${monthCount}`

interface OrderLines {
  /** Who the order is with. */
  title: unknown
  lines: Fact[]
  /** Stands at the upper right: how the order is, what can be done. */
  side?: unknown
}

/** What it comes to, and how it stands. */
export const sumAndState = ({ totalAmount, orderStateName }: FacOrderInfo): TemplateResult =>
  html`<p class="amount">${money(totalAmount)}</p>
    <p>${orderStateName}</p>`

/** Whom to call and where the linen goes stands below the rest. */
export function orderLines(
  { linkName, linkTel, linkAddress }: FacOrderInfo,
  { title, lines, side }: OrderLines,
): TemplateResult {
  const all: Fact[] = [
    ...lines,
    [text('lblLinkName'), (linkName || linkTel) && html`${linkName} ${phoneLink(linkTel)}`],
    [text('lblLinkAddress'), linkAddress],
  ]
  return html`<div class="supply-order">
    ${side ? html`<div class="side">${side}</div>` : nothing}
    <h3>${title}</h3>
    ${factLines(all)}
  </div>`
}

/** Says in the place of the button why an order can't be deleted. */
export const unlessDeletable = (isDeletable: boolean, why: string) =>
  isDeletable ? [] : [{ text: why, css: 'muted', tap: () => {} }]
