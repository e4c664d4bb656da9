// Linen that a laundry rents out to its hotels.
import { customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { FacOrderInfo } from '#business/supplyOrders'
import { addressDates, orderLines, sumAndState, unlessDeletable } from '#business/supplyOrders/list'
import { addToTitleBar, html, icon } from '#kit'
import { initWindowReady, isCode, t } from '#runtime'

/**
 * Shows rentals in a list, with a button in the title bar for adding one and with deletion for
 * those not yet signed. `row` turns an order into its lines, and `isSigned` is the one test behind
 * both what a row offers and what may be deleted. The date range starts empty; `addressDates`
 * supplies presets beside it.
 */
const text = (key: string) => t(`listFacOrder.${key}`)

/**
 * Both `actions` and `deletion.can` rest on this test; if they used different ones, a row could
 * offer a deletion that is then refused, or the other way round.
 */
const isSigned = ({ orderState }: FacOrderInfo) => isCode(orderState, 3)

const row = (order: FacOrderInfo) =>
  orderLines(order, {
    title: order.cusComName,
    lines: [
      [t('showFacOrder.lblCreateTime'), order.createTime],
      [text('lblTotalQty'), order.totalQty],
      [text('lblPayType'), order.payTypeName],
    ],
    side: sumAndState(order),
  })

initWindowReady({
  plusReady() {
    const folder = '/html/fac/order'
    addToTitleBar(
      html`<button type="button" url="${folder}/addRentOrderInfo.html" aria-label=${text('btnAddRental')}>
        ${icon('plus')}
      </button>`,
    )
    new ListScreen<FacOrderInfo>({
      url: '/fac/facOrderInfo/loadRentOrderInfoList',
      presets: addressDates(),
      params: { startDate: '', endDate: '' },
      queryTitle: t('facOrderReport.dlgQueryTitle'),
      query: html`${dateRangeRow({ isWhole: true })} ${customerRow()}`,
      row,
      open: ({ id }) => `${folder}/showRentOrderInfo.html?id=${id}`,
      actions: (order) => unlessDeletable(!isSigned(order), text('txtSigned')),
      deletion: {
        // A missing name or time is filtered out, so no stray space is left in the text.
        about: ({ cusComName, createTime }) => [cusComName, createTime].filter(Boolean).join(' '),
        url: '/fac/facOrderInfo/updateState',
        // The call takes a list of ids even for a single order: id 7 goes out as `{ id: [7] }`.
        data: ({ id }) => ({ id: [id] }),
        can: (order) => !isSigned(order),
        question: text('askDeleteRental'),
        done: text('msgDeleted'),
      },
      empty: text('txtNone'),
    })
  },
})
