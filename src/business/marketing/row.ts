/*
 * Renders one AdvInfo as a block of labelled facts, using the names the server adds instead of the
 * codes.
 */
import { html, nothing, type TemplateResult } from '#kit'
import { fact, t } from '#runtime'
import type { AdvInfo } from './advInfo'
import './marketing.css'

/** A message among others: what it says, to whom, and how far its review is. */
export function advRow(adv: AdvInfo): TemplateResult {
  // Label and value come or go together, so an empty value leaves no lone label behind.
  const said = (key: string, value: unknown) =>
    value ? html`<span>${fact(t(`advInfo.${key}`))}${value}</span>` : nothing
  return html`<div class="adv-row">
    <p>${said('lblAdvType', adv.advTypeName)}</p>
    <h2>${said('lblTitle', adv.title)}</h2>
    <p>${said('lblArea', adv.areaName)} ${said('lblMedia', adv.advMediaName)}</p>
    ${adv.content ? html`<blockquote aria-label=${t('advInfo.lblText')}>${adv.content}</blockquote>` : nothing}
    <p>${said('lblSendTime', adv.sendTime)} ${said('lblCheckState', adv.checkState)}</p>
  </div>`
}
