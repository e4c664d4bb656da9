// All supply orders by how far they have come, for the administrators of the platform.
import { choiceRow, dateRangeRow, textRow } from '#blocks/form'
import { given, ListScreen, type ListTab, type RowAction, updateState } from '#blocks/list'
import { isUnpaid } from '#business/payments'
import type { FacOrderInfo } from '#business/supplyOrders'
import { addressDates, orderDay, orderLines, paid, sumAndState } from '#business/supplyOrders/list'
import { addToTitleBar, html, icon } from '#kit'
import { initWindowReady, isCode, isZero, t } from '#runtime'

const text = (key: string) => t(`listFacOrder.${key}`)

/**
 * The first word of each entry is the name of the tab and also ends its text key, as in
 * `tabUnsigned`. The other part goes to the server as it stands. Void orders are found by `state`,
 * a field apart from the `orderState` that the other tabs use.
 */
const tabs = (): ListTab[] =>
  (
    [
      ['Unsigned', { orderState: '', payState: 0 }],
      ['Signed', { orderState: 3 }],
      ['Confirmed', { orderState: 1 }],
      ['Sent', { orderState: 2 }],
      ['Received', { orderState: 4 }],
      ['Void', { state: 2 }],
    ] as const
  ).map(([name, params]) => ({ name, params, text: text(`tab${name}`) }))

/**
 * Whatever isn't type 0 is treated as a rental. This decides on the tag, the mark of the row and
 * the screen that opens.
 */
const isRental = ({ orderType }: FacOrderInfo) => !isZero(orderType)

/** The others are declared void, and stay to be seen: what somebody has paid for, and what waits for the maker. */
const canDelete = (order: FacOrderInfo) => isUnpaid(order) && !isCode(order.orderState, 3)

/**
 * An administrator belongs to neither side, so both are named: the customer as title, the seller
 * in the first line.
 */
const row = (order: FacOrderInfo) =>
  orderLines(order, {
    title: order.cusComName,
    lines: [
      [text('lblSeller'), order.comName],
      [text('lblId'), order.id],
      [text('lblSignTime'), order.signTime],
      [text('lblCreateTime'), orderDay(order)],
      [text('lblTotalQty'), order.totalQty],
      [text('lblPayType'), order.payTypeName],
      [text('lblPayState'), paid(order)],
    ],
    side: html`<p><span class="tag">${text(isRental(order) ? 'txtRental' : 'txtPurchase')}</span></p>
      ${sumAndState(order)}`,
  })

initWindowReady({
  plusReady() {
    const folder = '/html/fac/order'
    // Uses `list`, which is declared further down. That works because `tap` runs after a touch on
    // a row, when the list has long been built; reading it while the page is set up would throw.
    const declareVoid = (order: FacOrderInfo): RowAction => ({
      text: text('btnVoid'),
      danger: true,
      async tap(button) {
        // The order is updated first and the list afterwards. After a refusal the list is loaded
        // again too, as the order may have changed since it was shown.
        const isVoid = await updateState({
          url: '/fac/facOrderInfo/forbid',
          data: { id: [order.id] },
          button,
          question: text('askVoid'),
          about: `${text('lblId')} ${order.id}`,
          done: text('msgVoided'),
          afterRefusal: list.refresh,
        })
        // Without this the order would stay under its former tab. If the user says no, there is
        // nothing to load.
        if (isVoid) list.refresh()
      },
    })
    addToTitleBar(
      html`<button type="button" url="${folder}/addOrderInfo.html" aria-label=${text('btnAddOrder')}>
        ${icon('plus')}
      </button>`,
    )
    // The values of the tab are spread last and win over a query of the same name. They also keep
    // an empty orderState, which must reach the server for the first tab.
    const list: ListScreen<FacOrderInfo> = new ListScreen<FacOrderInfo>({
      url: '/fac/facOrderInfo/loadFacOrderInfoListForSys',
      tabs: tabs(),
      // The first tab asks for an empty state, of those without a contract.
      params: (query, tab) => ({ ...given(query), ...tab.params }),
      queryTitle: text('dlgQueryTitle'),
      query: html`${dateRangeRow(addressDates())}
        ${choiceRow({
          name: 'orderType',
          label: text('lblOrderType'),
          all: text('optAll'),
          choices: [
            { value: 0, text: text('optPurchase') },
            { value: 1, text: text('optRental') },
          ],
        })}
        ${textRow({ name: 'cusComName', label: t('common.lblCusComName') })}`,
      row,
      isMarked: isRental,
      // Rentals have a screen of their own, chosen by the same test as the tag in the row.
      open: (order) =>
        `${folder}/${isRental(order) ? 'showRentOrderInfo' : 'showOrderInfoForSys'}.html?id=${order.id}`,
      // A row offers one of the two or neither. An unpaid order in state 1 can be deleted and gets
      // no second button; a paid one, or one in state 3, can be declared void; once its `state` is
      // 2 that isn't offered again.
      actions: (order) => (canDelete(order) || isCode(order.state, 2) ? [] : [declareVoid(order)]),
      deletion: {
        about: ({ id }) => `${text('lblId')} ${id}`,
        url: '/fac/facOrderInfo/updateState',
        // An array, as for declaring void, though it holds one number.
        data: ({ id }) => ({ id: [id] }),
        can: canDelete,
        question: text('askDelete'),
        done: text('msgDeleted'),
      },
      empty: text('txtNone'),
    })
  },
})
