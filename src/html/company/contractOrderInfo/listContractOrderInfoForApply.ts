// Drivers claim the notes whose goods they take out, and hand back what they don't.
import { choiceRow } from '#blocks/form'
import { type ContractOrderInfo, canHandBack } from '#business/deliveryNotes'
import { noteRow, sentNoteAddress, sentNotes, sentNotesQuery } from '#business/deliveryNotes/list'
import { alert, html, nothing } from '#kit'
import { initWindowReady, isZero, save, t } from '#runtime'

/**
 * Lists notes with a button that claims one or hands it back, depending on its state. After a
 * successful save the new state is remembered per record and the list redrawn, without loading it
 * again; a refused save refreshes the list instead. Row and button both consult that memory, so a
 * moved note shows its new state and loses its button.
 */
const text = (key: string) => t(`listContractOrderInfoForApply.${key}`)

/**
 * The two moves have the same shape, so one button can serve both. sendState goes to the server;
 * the rest are keys of texts, of which stateAfter is a full key from another group.
 */
const claim = {
  sendState: 1,
  button: 'btnApplySend',
  question: 'msgConfirmSend',
  done: 'msgClaimed',
  stateAfter: 'listProductOutOrder.opt1',
}
const handBack = {
  sendState: 0,
  button: 'btnApplyCancel',
  question: 'msgConfirmCancel',
  done: 'msgCancelled',
  stateAfter: 'listProductOutOrder.opt0',
}

/**
 * An open note, with orderState 0, can be claimed. Any other can be handed back if canHandBack
 * allows it, or else has no move.
 */
function moveOf(note: ContractOrderInfo) {
  if (isZero(note.orderState)) return claim
  return canHandBack(note) ? handBack : undefined
}

initWindowReady({
  plusReady() {
    /** Claimed or handed back since the list was loaded, with the state that followed. */
    const moved = new WeakMap<ContractOrderInfo, string>()

    const list = sentNotes({
      query: html`${sentNotesQuery()}
        ${choiceRow({
          name: 'isClaimed',
          label: text('lblIsClaimed'),
          choices: [0, 1].map((value) => ({ value, text: text(`optClaimed${value}`) })),
        })}`,
      // isClaimed itself isn't sent but turned into states: '1' asks for orderStates '1,3', and
      // everything else, including no choice, for state 0 with staffId -1.
      params: ({ isClaimed, ...query }) => ({
        ...query,
        mergeToOrderId: 0,
        ...(isClaimed === '1' ? { orderStates: '1,3' } : { orderStates: 0, staffId: -1 }),
      }),
      open: undefined,
      row: (note) => html`<div>
        ${noteRow(note, {
          title: note.cusComName,
          lines: [
            [text('lblOrderDate'), note.orderDate],
            [text('lblTotalQty'), note.totalQty],
            [text('lblOrderStatus'), moved.get(note) ?? note.orderStateName],
          ],
          goods: note.contractOrderDetailList,
        })}
        <div class="choices-below">
          ${moveButton(note)}
          <button type="button" class="btn btn-small" url=${sentNoteAddress(note)}>
            ${text('lblOrderDetail')}
          </button>
        </div>
      </div>`,
    })

    // A note that has been moved offers no second move until fresh records replace it, because its
    // orderState is still the one from before.
    function moveButton(note: ContractOrderInfo) {
      const move = moveOf(note)
      if (!move || moved.has(note)) return nothing
      const tap = async ({ currentTarget }: Event) => {
        const saved = await save({
          url: '/company/contractOrderInfo/ajax/updateSendInfo',
          type: 'get',
          button: currentTarget as HTMLElement,
          question: text(move.question),
          about: `${note.cusComName} ${note.orderDate}`,
          data: { id: note.id, sendState: move.sendState },
          // Somebody else may have been faster.
          afterRefusal: list.refresh,
        })
        if (!saved) return
        // The list may have been loaded again while the user was being asked.
        const state = t(move.stateAfter)
        // Matched by id, since after a reload the list holds other objects than the note this
        // button was drawn for, and the memory goes by object.
        for (const each of list.records) if (each.id === note.id) moved.set(each, state)
        list.redraw()
        // Comes after the redraw, so that the new state stands behind the message.
        await alert(text(move.done))
      }
      return html`<button type="button" class="btn btn-small btn-primary" @click=${tap}>
        ${text(move.button)}
      </button>`
    }
  },
})
