// The lines of all invoices.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import { type FpOrderDetail, lineNames } from '#business/invoices'
import { lineFields } from '#business/invoices/records'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

// Lists invoice lines with a text search for every name in lineNames, so a name added there also
// needs a label in the fpOrderDetail texts. Each row can be edited or deleted.
initWindowReady({
  plusReady() {
    new ListScreen<FpOrderDetail>({
      url: '/invoice/fpOrderDetail/ajax/loadFpOrderDetailList',
      query: html`${lineNames.map((name) => textRow({ name, label: t(`fpOrderDetail.${name}`) }))}`,
      queryTitle: t('fpOrderDetail.dlgQuery'),
      row: listRow(lineFields(), 'spmc'),
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/invoice/fpOrderDetail/editFpOrderDetail.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/invoice/fpOrderDetail/ajax/updateState',
        // Wrapped in an array even for one line: id 7 is sent as [7].
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})
