// /company/contractOrderInfo/ajax/…: what becomes of a delivery note: claimed, handed back, billed, corrected, deleted.
import { now } from '../world/calendar'
import { linesOf, withdraw } from '../world/deliveryNotes'
import { billNote } from '../world/noteBilling'
import { receiptContract, revoke } from '../world/signing'
import { ask, type Calls, ok, refuse, save } from './call'
import { mergedAway, missingNote, ownNote, tellNote } from './contractOrders'

export const contractOrderStates: Calls = {
  /** A driver takes the goods out, or puts them back. */
  '/company/contractOrderInfo/ajax/updateSendInfo': save((request) => {
    const { params, staff, world } = request
    const note = ownNote(request, params.text('id'))
    if (!note) return refuse(missingNote)
    // A request without `sendState` counts as a claim; with the field, any value but 1 hands the
    // note back.
    const isClaim = !params.has('sendState') || params.number('sendState') === 1
    if (note.mergeToOrderId) return refuse(mergedAway(note))
    if (isClaim) {
      // A claim by the same driver goes through again and renews `sendTime`; only somebody else's
      // claim blocks it.
      if (note.staffId && note.staffId !== staff.staffId) {
        return refuse(`${note.sendStaffName}已经领取了该出库单！`)
      }
      const { staffId, nickname: sendStaffName } = staff
      Object.assign(note, { staffId, sendStaffName, sendTime: now() })
      // Only a note in state 0 moves on to 1. One that is already further keeps its state and
      // merely gets its driver.
      if (note.orderState === 0) note.orderState = 1
    } else {
      // Handing back works only in state 1, so a note that has moved beyond it cannot fall back to
      // 0 this way.
      if (note.staffId !== staff.staffId || note.orderState !== 1) {
        return refuse('只能退回自己领取的出库单！')
      }
      Object.assign(note, { staffId: 0, sendStaffName: '', sendTime: '', orderState: 0 })
    }
    const chipState = isClaim ? 1 : 0
    // Chips refer to a line of the note by `detailId` and not to the note itself, so the ids of
    // the lines are gathered first.
    const lines = new Set(linesOf(world, note).map(({ id }) => id))
    for (const chip of world.noteChips.where(({ detailId }) => lines.has(detailId))) {
      chip.chipState = chipState
    }
    return ok()
  }),

  '/company/contractOrderInfo/ajax/generateWorkOrder': save((request) => {
    const note = ownNote(request, request.params.text('id'))
    if (!note) return refuse(missingNote)
    if (note.mergeToOrderId) return refuse(mergedAway(note))
    // The flag keeps a note from being billed a second time.
    if (note.feeFlag === 1) return refuse('该出库单已计洗涤费！')
    billNote(request.world, request.staff, note)
    return ok()
  }),

  '/company/contractOrderInfo/ajax/updateContractOrderInfo': save((request) => {
    const { params, world } = request
    const note = ownNote(request, params.text('id'))
    if (!note) return refuse(missingNote)
    const { orderDate, note: text, totalQty } = note
    const customer = world.companies.get(params.text('cusComId'))
    if (!customer) return refuse('请选择客户！')
    // An empty date keeps the old one, as an order needs a date. Total and remark keep theirs only
    // if the field is absent, so an empty remark clears the old text.
    Object.assign(note, {
      cusComId: customer.comId,
      cusComName: customer.comName,
      orderDate: params.text('orderDate') || orderDate,
      totalQty: params.has('totalQty') ? params.number('totalQty') : totalQty,
      note: params.has('note') ? params.text('note') : text,
      staffId: params.number('staffId'),
      sendStaffName: world.people.get(params.text('staffId'))?.nickname ?? '',
      updateTime: now(),
    })
    return ok(tellNote(world, note))
  }),

  /** What has left the storage is deleted only if the user is sure of it. */
  '/company/contractOrderInfo/ajax/updateState': save((request) => {
    const { params, world } = request
    // The id may come as a list or as a single value; of a list only the first entry is used.
    const note = ownNote(request, params.list('id')[0] ?? params.text('id'))
    if (!note) return refuse(missingNote)
    if (note.mergeToOrderId) return refuse(`已合并到出库单${note.mergeToOrderId}，不能删除！`)
    // Asking changes nothing. The deletion runs when the same request comes back with
    // `confirmFlag` 1; a note still in state 0 goes without a question.
    if (note.orderState !== 0 && params.number('confirmFlag') !== 1) {
      return ask('该出库单的布草已经出库，删除后未签收的布草将退回仓库，确定要删除吗？')
    }
    withdraw(world, note)
    const contract = receiptContract(world, note)
    // The receipt is revoked along with its note, so that nobody is left to sign for a delivery
    // that was withdrawn.
    if (contract) revoke(world, contract)
    return ok()
  }),
}
