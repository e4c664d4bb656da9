// With which logins companies act at the tax bureau.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import { type FpMerchantInfo, merchantNames } from '#business/invoices'
import { merchantFields } from '#business/invoices/records'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

/**
 * Lists the logins with a search row for each name in `asked`, and lets one be edited or deleted.
 * The names come from merchantNames, so a name added there becomes searchable here too.
 */
const label = (name: string) => t(`fpMerchantInfo.${name}`)
/**
 * Values that the search starts with; a name without an entry gets undefined and so no starting
 * value.
 */
const begins: Record<string, string> = { grantState: '0', state: '1' }
/**
 * Leaves dlmm out of the search; the rows are built from merchantFields and do not depend on this
 * filter.
 */
const asked = merchantNames.filter((name) => name !== 'dlmm')

initWindowReady({
  plusReady() {
    new ListScreen<FpMerchantInfo>({
      url: '/invoice/fpMerchantInfo/ajax/loadFpMerchantInfoList',
      query: html`${asked.map((name) => textRow({ name, label: label(name), value: begins[name] }))}`,
      queryTitle: label('dlgQuery'),
      row: listRow(merchantFields(), 'comName'),
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/invoice/fpMerchantInfo/editFpMerchantInfo.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/invoice/fpMerchantInfo/ajax/updateState',
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})
