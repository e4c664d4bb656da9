/*
 * Draws the two price types as radio buttons and names them. It keeps no state: the checked button
 * follows from `chosen`, and a change only goes to `choose`, so the caller has to draw again.
 */
import type { PriceType } from '#business/products'
import { html, live, type TemplateResult } from '#kit'
import { t } from '#runtime'

export const typeName = (type: PriceType): string =>
  type ? t('listProductInfo.txtPriceType1') : t('listProductInfo.txtPriceType0')

/** How piece prices are given. */
export function typeChoice(
  chosen: PriceType,
  choose: (type: PriceType) => unknown,
): TemplateResult {
  // `live` compares with the button itself, so drawing again with an unchanged `chosen` takes back
  // a click that the caller turned down.
  const choice = (type: PriceType) =>
    html`<label class="dict-label">
      <input
        type="radio"
        name="priceType"
        value=${type}
        .checked=${live(chosen === type)}
        @change=${() => choose(type)}
      />${typeName(type)}
    </label>`
  const label = t('listProductInfo.lblPriceType')
  return html`<div class="row">
    <span>${label}</span>
    <span role="radiogroup" aria-label=${label}>
      ${choice(0)}${choice(1)}
    </span>
  </div>`
}
