// The paid monthly bills of certain washing companies.
import { dateRangeRow, textRow } from '#blocks/form'
import { byContent, ListScreen, offerExport } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { PaidMonthlyBill } from '#business/finance'
import { paidBillFields } from '#business/finance/books'
import { html } from '#kit'
import { initWindowReady, t, withCommas } from '#runtime'

// Builds the list of paid monthly bills and attaches an export to it. The receivers are typed as
// free text, which passes through withCommas on its way to the server.
initWindowReady({
  plusReady() {
    const list = new ListScreen<PaidMonthlyBill>({
      url: '/order/orderInfo/sys/loadPayedMonthlyOrderInfoList',
      // A bill that was paid in parts has a row for each.
      key: byContent,
      query: html`${dateRangeRow()}
        ${textRow({
          name: 'recieveComId',
          label: t('paidOrder.lblReceiveIds'),
          hint: t('paidOrder.phReceiveIds'),
        })}`,
      // The spread comes first so that the rewritten ids replace the typed ones; the other way
      // round the raw text would win.
      params: (query) => ({ ...query, recieveComId: withCommas(query.recieveComId) }),
      queryTitle: t('paidOrder.dlgQuery'),
      row: listRow(paidBillFields(), 'title'),
    })
    // The export is given the list itself, which is why the list is kept in a constant.
    offerExport(list, '/order/orderInfo/sys/exportPayedMonthlyOrderInfoList')
  },
})
