import { figures } from '#blocks/record'
import { html, nothing, type TemplateResult } from '#kit'
import { fact, money, t } from '#runtime'
import './shareRow.css'

export const shareText = (key: string): string => t(`shareInfo.${key}`)

type Line = [label: string, value: unknown, css?: string]

interface ShareRowOptions {
  /** Of the whole row. */
  css?: string
  title: string
  /** Each holds what belongs together. What has no value isn't there. */
  lines: Line[][]
  /** Side by side. */
  amounts: Line[]
  /** What can be done with it. */
  buttons?: TemplateResult
}

const isBlank = (value: unknown) => value === undefined || value === null || value === ''

const told = ([label, value, css = '']: Line) =>
  html`<span>${fact(label)}<span class=${css}>${value}</span></span>`

/** A share in a list: whose bill and whose share, then the money. */
export const shareRow = ({
  css = '',
  title,
  lines,
  amounts,
  buttons,
}: ShareRowOptions): TemplateResult =>
  html`<div class="share ${css}">
    <h3>${title}</h3>
    ${lines
      .map((line) => line.filter(([, value]) => !isBlank(value)))
      .map((line) => (line.length ? html`<p>${line.map(told)}</p>` : nothing))}
    ${figures(amounts.map(([label, value, css]) => ({ label, value: money(value), css })))}
    ${buttons ? html`<div class="choices-below">${buttons}</div>` : nothing}
  </div>`

export const orderButton = ({ orderId }: { orderId: number }): TemplateResult =>
  html`<button
    type="button"
    class="btn btn-small"
    url="html/order/orderInfo/showOrderInfo.html?orderId=${orderId}"
  >${shareText('btnOrderDetail')}</button>`
