// The paid orders of all companies.
import { customerRow, dateRangeRow, pickerRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { PaidOrder } from '#business/finance'
import { paidOrderFields } from '#business/finance/books'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

// Once the window is ready, builds a list of paid orders that can be searched by date range, by
// receiving company and by paying customer. The screen object isn't kept, since nothing here calls
// on it afterwards.
initWindowReady({
  plusReady() {
    new ListScreen<PaidOrder>({
      url: '/order/orderInfo/ajax/loadPayedOrderList',
      // An order goes by its payment number here, so pay_no has to differ from row to row.
      key: ({ pay_no }) => pay_no,
      // The server's own spelling.
      query: html`${dateRangeRow()}
        ${pickerRow({
          kind: 'company',
          label: t('paidOrder.lblReceiver'),
          key: 'recieveComId',
          name: 'receiveComName',
          sendsName: true,
        })}
        ${customerRow({
          label: t('paidOrder.lblPayer'),
          params: { comId: -1 },
          sendsName: true,
        })}`,
      queryTitle: t('paidOrder.dlgQuery'),
      row: listRow(paidOrderFields(), 'title'),
    })
  },
})
