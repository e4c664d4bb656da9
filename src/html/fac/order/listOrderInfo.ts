// Purchases: those that a laundry has made, or that a maker has received.
import { choiceRow, customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { isUnpaid } from '#business/payments'
import type { FacOrderInfo } from '#business/supplyOrders'
import {
  addressDates,
  orderDay,
  orderLines,
  paid,
  sumAndState,
  unlessDeletable,
} from '#business/supplyOrders/list'
import { addToTitleBar, html, icon, nothing } from '#kit'
import { initWindowReady, isMaker, isWasher, isZero, t } from '#runtime'

const text = (key: string) => t(`listFacOrder.${key}`)

/**
 * Both conditions must hold: nothing is paid, and the order is still in state 0. The same test
 * decides on the deletion and on the hint that stands in its place.
 */
const canDelete = (order: FacOrderInfo) => isUnpaid(order) && isZero(order.orderState)

/**
 * The states in which the sign time is shown. Number() makes a state that comes as text fit the
 * list, so '3' counts like 3.
 */
const isSigned = ({ orderState }: FacOrderInfo) => [2, 3, 4, 6].includes(Number(orderState))

/**
 * The title names the other side: a maker reads who has ordered, everybody else reads who sells.
 */
const row = (order: FacOrderInfo) =>
  orderLines(order, {
    title: isMaker() ? order.cusComName : order.comName,
    lines: [
      [text('lblId'), html`${order.id} <b class="bad">${order.note}</b>`],
      [text('lblSignTime'), isSigned(order) && order.signTime],
      [text('lblErpNo'), order.erpNo],
      [text('lblCreateTime'), orderDay(order)],
      [text('lblTotalQty'), order.totalQty],
      [text('lblPayType'), order.payTypeName],
      [text('lblPayState'), paid(order)],
    ],
    side: sumAndState(order),
  })

initWindowReady({
  plusReady() {
    const folder = '/html/fac/order'
    // The report is offered to everyone who opens the list, the new order to a laundry alone,
    // since buying is its side of the business.
    addToTitleBar(html`
      <button type="button" url="${folder}/listOrderInfoReportForFac.html" aria-label=${text('btnExport')}>
        ${icon('download')}
      </button>
      ${
        isWasher()
          ? html`<button type="button" url="${folder}/addOrderInfo.html" aria-label=${text('btnAddOrder')}>
              ${icon('plus')}
            </button>`
          : nothing
      }`)
    // A state or customer that wasn't chosen is left out altogether: spreading an empty string
    // adds no key. The dates are sent even when they are empty. The customer can be picked by a
    // maker alone, as a laundry would find itself there.
    new ListScreen<FacOrderInfo>({
      url: '/fac/facOrderInfo/loadFacOrderInfoList',
      presets: addressDates(),
      // Elsewhere an empty state stands for the unsigned ones.
      params: ({ startDate = '', endDate = '', orderState, cusComId }) => ({
        startDate,
        endDate,
        ...(orderState && { orderState }),
        ...(cusComId && { cusComId }),
      }),
      queryTitle: text('dlgQueryTitle'),
      query: html`${dateRangeRow({ isWhole: true })}
        ${isMaker() ? customerRow({ label: text('lblWashingCompany') }) : nothing}
        ${choiceRow({
          name: 'orderState',
          label: text('lblOrderState'),
          all: text('optAll'),
          choices: [1, 3, 2, 4].map((value) => ({ value, text: text(`opt${value}`) })),
        })}`,
      row,
      open: ({ id }) => `${folder}/showOrderInfo.html?id=${id}`,
      // Gets the same test as `can` below. If the two differed, a row could offer to delete and
      // say at once that it can't.
      actions: (order) => unlessDeletable(canDelete(order), text('txtCannotDelete')),
      deletion: {
        // Names the order by its number in the question, so that the user sees which one is meant.
        about: ({ id }) => `${text('lblId')} ${id}`,
        url: '/fac/facOrderInfo/updateState',
        // The number goes in an array even though one order is deleted at a time.
        data: ({ id }) => ({ id: [id] }),
        can: canDelete,
        done: t('common.msgDeleteSuccess'),
      },
      empty: text('txtNone'),
    })
  },
})
