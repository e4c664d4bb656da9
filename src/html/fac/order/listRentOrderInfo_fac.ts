// What a maker's laundries rent out to their hotels, once it is signed.
import { customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { FacOrderInfo } from '#business/supplyOrders'
import { addressDates, orderDay, orderLines, sumAndState } from '#business/supplyOrders/list'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

/**
 * Lists rentals for reading: a row can be opened, but there is no adding and no deleting here. The
 * query values pass through a function before they are sent, because the chosen company has to go
 * out under another name and the order states are fixed.
 */
const text = (key: string) => t(`listFacOrder.${key}`)

/**
 * Two companies stand on each card: the customer as the title and the laundry, `comName`, in the
 * first line.
 */
const row = (order: FacOrderInfo) =>
  orderLines(order, {
    title: order.cusComName,
    lines: [
      [text('lblLaundry'), order.comName],
      [text('lblOrderDate'), orderDay(order)],
      [text('lblTotalQty'), order.totalQty],
      [text('lblPayType'), order.payTypeName],
    ],
    side: sumAndState(order),
  })

initWindowReady({
  plusReady() {
    // `params` sends the chosen `cusComId` as `comId`: 52 goes out as 52, and no choice as -1. The
    // states 2, 3 and 4 go with every query, whatever the user has filled in.
    new ListScreen<FacOrderInfo>({
      url: '/fac/facOrderInfo/loadRentOrderInfoList',
      presets: addressDates(),
      // -1 stands for all laundries.
      params: ({ cusComId, startDate = '', endDate = '' }) => ({
        startDate,
        endDate,
        comId: cusComId || -1,
        orderStates: [2, 3, 4],
      }),
      queryTitle: text('dlgQueryTitle'),
      query: html`${dateRangeRow({ isWhole: true })}
        ${customerRow({ label: text('lblWashingCompany') })}`,
      row,
      open: ({ id }) => `/html/fac/order/showRentOrderInfo.html?id=${id}`,
      empty: text('txtNone'),
    })
  },
})
