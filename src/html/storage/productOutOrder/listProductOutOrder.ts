// What has left a storage, or was sent for a supply order; and the ways to send more.
import { choiceRow, customerRow, dateRangeRow, pickerRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import {
  type ContractOrderInfo,
  canDelete,
  canMerge,
  noteStates,
  noteTypes,
  sourceText,
  whyNotMerged,
} from '#business/deliveryNotes'
import { noteDeletion, noteRow } from '#business/deliveryNotes/list'
import { actionSheet, addToTitleBar, alert, html, icon } from '#kit'
import {
  comma,
  fact,
  initWindowReady,
  isCode,
  isMaker,
  isWasher,
  openWindow,
  plainText,
  t,
  UrlParam,
} from '#runtime'

/**
 * A const can't be used before its own line, so this stands above the call that sets up the page;
 * row below is a hoisted function and may come last.
 */
const text = (key: string) => t(`listProductOutOrder.${key}`)

initWindowReady({
  plusReady() {
    // Both default to an empty string when the address lacks them, so the list request carries the
    // two params either way.
    const { storageId = '', refFacOrderId = '' } = UrlParam.texts()
    // A maker's page gets no storage in its address; anybody else's is told which storage the
    // goods leave, as in storageId=7.
    const byChips = isMaker()
      ? '/html/storage/productOutOrder/addProductOutOrderByBleForFac.html'
      : `/html/storage/productOutOrder/addProductOutOrderByBle.html?storageId=${storageId}`

    // The value of each choice is the address itself, so what the sheet gives back can be opened
    // without a lookup.
    async function openMenu() {
      const address = await actionSheet(
        [
          { value: byChips, text: text('menuDevice') },
          {
            value: '/html/storage/productOutOrder/addProductOutOrder.html?storageId=',
            text: text('menuManual'),
          },
        ],
        { title: text('pageTitle') },
      )
      // An empty answer means that nothing was chosen, and the list stays as it is.
      if (address) openWindow(address)
    }

    // Gets the ticked notes from the list. canMerge judges each note by itself, while whyNotMerged
    // looks at the chosen ones together; a reason from it is shown and ends the merge before any
    // page opens.
    function merge(notes: ContractOrderInfo[]) {
      const reason = whyNotMerged(notes)
      if (reason) return alert(reason)
      // The washer's page asks for the merge form with a fee, the other one for the form without.
      // Whoever isn't a washer gets the second.
      const screen = isWasher()
        ? '/html/storage/productOutOrder/mergeOutOrders.html'
        : '/html/storage/productOutOrder/mergeOutOrdersForFac.html'
      // join without an argument puts commas between the ids: notes 12 and 15 open the page with
      // ?ids=12,15.
      openWindow(`${screen}?ids=${notes.map(({ id }) => id).join()}`)
    }

    addToTitleBar(
      html`<button type="button" aria-label=${text('btnMenu')} @click=${openMenu}>${icon('ellipsis')}</button>`,
    )
    new ListScreen<ContractOrderInfo>({
      url: '/company/contractOrderInfo/ajax/loadContractOrderInfoList',
      params: { storageId, refFacOrderId },
      queryTitle: text('dlgQueryTitle'),
      query: html`${dateRangeRow()}
        ${customerRow({ label: text('lblSelectCustomer'), sendsName: true })}
        ${pickerRow({
          kind: 'staff',
          label: text('lblSelectStaff'),
          key: 'staffId',
          name: 'staffCname',
          sendsName: true,
        })}
        ${choiceRow({
          name: 'orderType',
          label: text('lblOrderType'),
          choices: noteTypes(),
          all: text('optAll'),
        })}
        ${choiceRow({
          name: 'orderState',
          label: text('lblOrderState'),
          choices: noteStates(),
          all: text('optAll'),
        })}`,
      row,
      open: ({ id }) => `/html/storage/productOutOrder/listOutOrderDetail.html?orderId=${id}`,
      deletion: noteDeletion(canDelete),
      ticks: {
        name: 'orderIds',
        value: ({ id }) => id,
        can: canMerge,
        nothingTicked: text('msgNoOrder'),
        actions: [{ text: text('txtMerge'), id: 'btnMerge', tap: merge }],
      },
    })
  },
})

/**
 * Order type 2 changes two lines: the customer is left empty and the remark is filled in. Other
 * types show the customer in bold and keep the remark empty, even if the note has one. State 3
 * puts the state's name in the "bad" style, and state 4 tells noteRow that the note is done.
 * Product names come with line breaks between them, which become separators so that they fit one
 * line.
 */
function row(note: ContractOrderInfo) {
  const { orderType, orderState, orderStateName } = note
  return noteRow(note, {
    title: fact(text('lblOrderId'), note.id),
    lines: [
      [
        text('lblCusComName'),
        isCode(orderType, 2) ? '' : html`<b>${note.cusComName} ${note.cusDeptName}</b>`,
      ],
      [text('lblCreateTime'), note.createTime],
      [text('lblProductName'), plainText(note.productNames).replace(/\n/g, comma('、'))],
      [text('lblOrderType'), note.orderTypeName],
      [text('lblSourceType'), sourceText(note)],
      [text('lblFacOrderId'), note.refFacOrderId || ''],
      [
        text('lblOrderState'),
        isCode(orderState, 3) ? html`<span class="bad">${orderStateName}</span>` : orderStateName,
      ],
      [text('lblSender'), note.sendStaffName],
      [text('lblSendTime'), note.sendTime],
      [text('lblReceiveTime'), note.receiveTime],
      [text('lblTotalQty'), note.totalQty],
      [t('common.lblNote'), isCode(orderType, 2) ? note.note : ''],
    ],
    isDone: isCode(orderState, 4),
  })
}
