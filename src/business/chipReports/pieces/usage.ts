/*
 * Draws one row of a usage report, whose button carries in its `url` attribute the address built
 * here for the list of that piece's uses.
 */
import { html, nothing, type TemplateResult } from '#kit'
import { json2parameter, t } from '#runtime'
import type { UsageRow } from './rows'

/**
 * A row without a month gives an address without `useMonth`, as spreading `undefined` adds no key.
 */
export const usesAddress = ({ chip_code: chipCode, use_month: useMonth }: UsageRow): string =>
  `/html/report/report/chips/showChipsUsedRecode.html?${json2parameter({ chipCode, ...(useMonth && { useMonth }) })}`

/** How often a piece was used; a tap tells when. */
export const usageRow = (row: UsageRow): TemplateResult =>
  html`<div>
      <h3>${row.product_name}</h3>
      <p>${row.chip_code}</p>
      ${row.use_month ? html`<p>${row.use_month}</p>` : nothing}
    </div>
    <div class="side">
      <p class="amount">${t('chipReports.txtUses', { count: row.chips_count ?? 0 })}</p>
      <button type="button" class="btn btn-small" url=${usesAddress(row)}>
        ${t('chipReports.btnUses')}
      </button>
    </div>`
