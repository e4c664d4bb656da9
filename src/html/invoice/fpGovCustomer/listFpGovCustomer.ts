// To whom a washing company makes out its invoices.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { FpGovCustomer } from '#business/invoices'
import { buyerFields } from '#business/invoices/records'
import { syncGovCustomer } from '#business/invoices/taxPlatform'
import { html } from '#kit'
import { byId, initWindowReady, openWindow, t } from '#runtime'

/**
 * Lists the buyers, searchable by three of their fields, with a way to edit or delete each. The
 * sync button fetches through syncGovCustomer and then refreshes this same list.
 */
const label = (name: string) => t(`fpGovCustomer.${name}`)

initWindowReady({
  plusReady() {
    const list = new ListScreen<FpGovCustomer>({
      url: '/invoice/fpGovCustomer/ajax/loadFpGovCustomerList',
      query: html`${['khfl', 'jm', 'nsrmc'].map((name) => textRow({ name, label: label(name) }))}`,
      queryTitle: label('dlgQuery'),
      row: listRow(buyerFields(), 'nsrmc', 'nsrsbh', 'khfl', 'jm', 'yh', 'zh'),
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/invoice/fpGovCustomer/editFpGovCustomer.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/invoice/fpGovCustomer/ajax/updateState',
        // The server gets the id inside an array even for a single buyer: 7 goes out as [7].
        data: ({ id }) => ({ id: [id] }),
      },
    })
    // The list is refreshed only if the sync reports success; otherwise the rows stay as they are.
    byId('btnSync').onclick = async () => {
      if (await syncGovCustomer()) list.refresh()
    }
  },
})
