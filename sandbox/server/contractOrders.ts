// How the server tells its clients about delivery notes; several modules answer with them.
import type { ContractOrderDetail, ContractOrderInfo } from '#business/deliveryNotes'
import type { World } from '../world'
import { linesOf } from '../world/deliveryNotes'
import type { Note, NoteLine } from '../world/notes'
import type { Request } from './call'

const typeNames = ['配货出库', '调拨出库', '新品送货', '盘点出库']
const stateNames = ['创建', '已出库', '部分签收', '合同签署中', '完成签收']

export const tellLine = ({ receivedQty, ...told }: NoteLine): ContractOrderDetail => ({
  ...told,
  productInfo: { productName: told.productName },
})

export function tellNote(world: World, note: Note): ContractOrderInfo {
  const { logList, ...told } = note
  const sender = world.people.get(note.staffId)
  const lines = linesOf(world, note)
  return {
    ...told,
    comName: world.companies.get(note.comId)?.comName ?? '',
    orderTypeName: typeNames[note.orderType]!,
    orderStateName: stateNames[note.orderState]!,
    cusCompanyInfo: { comName: note.cusComName },
    ...(sender && { staffInfo: { nickname: sender.nickname } }),
    productNames: lines.map(({ productName }) => `<span>${productName}</span>`).join('<br>'),
    contractOrderDetailList: lines.map(tellLine),
  }
}

/** Companies issue their own notes; the platform's administrators see everybody's. */
export function ownNote({ world, staff }: Request, id: string): Note | undefined {
  const note = world.notes.get(id)
  return note?.state === 1 && (note.comId === staff.comId || staff.superStaff) ? note : undefined
}

/** A note that is addressed to the company. */
export function noteFor({ world, staff }: Request, id: string): Note | undefined {
  const note = world.notes.get(id)
  return note?.state === 1 && note.cusComId === staff.comId ? note : undefined
}

/** Its customer hasn't got all of it, as far as anybody knows. Merged notes come as one. */
export const isToSign = ({ state, orderState, mergeToOrderId }: Note): boolean =>
  state === 1 && orderState !== 4 && !mergeToOrderId

export const missingNote = '出库单不存在！'

/** Why nothing can be done any more with a note that has become a part of another one. */
export const mergedAway = ({ mergeToOrderId }: Note): string => `已合并到出库单${mergeToOrderId}！`
