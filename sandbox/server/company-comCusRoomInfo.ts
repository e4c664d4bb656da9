// /company/comCusRoomInfo/…: the types of rooms that hotels have, with the linen of each.
import type { ComCusRoomInfo } from '#business/rooms'
import type { World } from '../world'
import { termsOf } from '../world/people'
import { stored } from '../world/rooms'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import type { Params } from './params'

/**
 * Stricter than the list: the user's company must be the room's comId, and the room must be in
 * state 1. A hotel that sees its room in the list gets undefined here.
 */
const find = ({ staff, world }: Request, id = ''): ComCusRoomInfo | undefined => {
  const room = world.rooms.get(id)
  return room?.comId === staff.comId && room.state === 1 ? room : undefined
}

const missing = () => refuse('房型不存在！')

/**
 * Shared by saving and updating. The ids of the room and of both companies are left out, so an
 * update cannot move a room to another hotel.
 */
const read = (sent: Params) => ({
  typeName: sent.text('typeName'),
  roomQty: sent.number('roomQty'),
  bedQty: sent.number('bedQty'),
  cusDeptId: sent.number('cusDeptId'),
  cusDeptName: sent.text('cusDeptName'),
})

/** Lines with an id are changed, the others are new. */
function storeLinen(world: World, room: ComCusRoomInfo, sent: Params): void {
  const { id: roomId, comId, cusComId } = room
  for (let index = 0; sent.has(`productList[${index}].refProductId`); index++) {
    const number = (name: string) => sent.number(`productList[${index}].${name}`)
    const refProductId = number('refProductId')
    const known = world.roomLinen.get(number('id'))
    // An id counts only when that line belongs to this room. Any other id leads to a new line, so
    // the linen of another room is not changed through this form. For a known line only the
    // quantity is taken.
    if (known?.roomId === roomId) {
      known.qty = number('qty')
      continue
    }
    // The name on the line comes from the company's product and not from the form.
    const { productName } = world.companyProducts.get(refProductId)!
    world.roomLinen.add({
      ...stored(),
      roomId,
      comId,
      cusComId,
      refProductId,
      productName,
      note: '',
      productId: number('productId') || '',
      qty: number('qty'),
    })
  }
}

export const comCusRoomInfo: Calls = {
  /** A hotel sees its own rooms, a washing company those of its customers. */
  '/company/comCusRoomInfo/ajax/loadComCusRoomInfoList': ({ params, staff, world }) => {
    // A cusComId of 0 switches the filter off.
    const cusComId = params.number('cusComId')
    const rooms = world.rooms
      .where((room) => room.state === 1 && [room.comId, room.cusComId].includes(staff.comId))
      .filter((room) => !cusComId || room.cusComId === cusComId)
      .map((room) => ({ ...room, deptName: room.cusDeptName }))
    return ok(page(rooms, params))
  },

  '/company/comCusRoomInfo/ajax/loadComCusRoomInfo': (request) => {
    const room = find(request, request.params.text('id'))
    if (!room) return missing()
    const productList = request.world.roomLinen.where(({ roomId }) => roomId === room.id)
    return ok({ ...room, productList })
  },

  '/company/comCusRoomInfo/ajax/saveComCusRoomInfo': save(({ params, staff, world }) => {
    const { comId } = staff
    const cusComId = params.json.number('cusComId')
    // The terms are checked before anything is added. The room has to be added before its linen,
    // since each line carries the room's id.
    if (!termsOf(world, { comId, cusComId })) return refuse('客户不存在！')
    const room = world.rooms.add({ ...stored(), comId, cusComId, ...read(params.json) })
    storeLinen(world, room, params.json)
    return ok()
  }),

  '/company/comCusRoomInfo/ajax/updateComCusRoomInfo': save((request) => {
    const { params, world } = request
    const room = find(request, params.json.text('id'))
    if (!room) return missing()
    Object.assign(room, read(params.json))
    // Removal comes before storing. A line that stands both in delRefId and in productList is
    // therefore removed and then added again as a new one. Ids of other rooms' lines are passed
    // over.
    for (const id of params.split('delRefId')) {
      if (world.roomLinen.get(id)?.roomId === room.id) world.roomLinen.remove(id)
    }
    storeLinen(world, room, params.json)
    return ok()
  }),

  '/company/comCusRoomInfo/ajax/updateState': save((request) => {
    const room = find(request, request.params.list('id')[0])
    if (!room) return missing()
    // The record and its linen stay in their tables; state 3 merely hides the room from find and
    // from the list.
    room.state = 3
    return ok()
  }),
}
