// Lists on which several delivery notes of a customer are put before it.
import type { ContractSendOrderDetail, ContractSendOrderInfo } from '#business/deliveryNotes'
import { now } from './calendar'
import { kept } from './deliveryNotes'
import type { Note } from './notes'
import type { Person } from './people'
import type { World } from './world'

/**
 * Puts notes of one customer on a new list; name and id come from the first note, so `notes` must
 * not be empty.
 */
export function putOnList(
  world: World,
  staff: Person,
  notes: Note[],
  lines: ContractSendOrderDetail[],
): ContractSendOrderInfo {
  const { note, updateUser, ...base } = kept(staff)
  const { cusComId, cusComName } = notes[0]!
  const day = now().slice(0, 10)
  // The number is the day and a running count: the third list gets `FH202405173` on 17 May 2024.
  // `totalQty` counts notes, not pieces.
  return world.sendLists.add({
    ...base,
    orderNo: `FH${day.replaceAll('-', '')}${world.sendLists.rows.length + 1}`,
    cusComId,
    cusComName,
    deliveryDate: day,
    receiveDate: '',
    totalQty: notes.length,
    orderState: 1,
    contractSendOrderDetailList: lines,
  })
}
