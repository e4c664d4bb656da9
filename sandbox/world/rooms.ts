// The rooms of hotels that report how many of them are occupied.
import type { ComCusRoomInfo, ComCusRoomProductRef, ComCusRoomSaleRecord } from '#business/rooms'
import { type Calendar, now } from './calendar'
import type { Linen } from './linen'
import type { People } from './people'
import { Table } from './table'

/**
 * Fills three tables that hang together by `roomId`: rooms are added first, and their ids then go
 * into the linen laid out in them and into the daily sales. The rows share the laundry's `comId`
 * and the paying hotel's `cusComId`.
 */
export interface Rooms {
  rooms: Table<ComCusRoomInfo, 'id'>
  roomLinen: Table<ComCusRoomProductRef, 'id'>
  roomSales: Table<ComCusRoomSaleRecord, 'id'>
}

/** What every record of a hotel's rooms begins with. */
export const stored = (createTime = now()) => ({
  cusDeptId: 0,
  state: 1 as const,
  createTime,
  createUser: '',
  updateTime: '',
  updateUser: '',
})

/** One hotel has three types of rooms, and has reported the last days. */
export function makeRooms({ cast }: People, { products }: Linen, calendar: Calendar): Rooms {
  const rooms = new Table<ComCusRoomInfo, 'id'>('id', 2101)
  const roomLinen = new Table<ComCusRoomProductRef, 'id'>('id', 2201)
  const roomSales = new Table<ComCusRoomSaleRecord, 'id'>('id', 2301)
  const of = { comId: cast.laundry.comId, cusComId: cast.payer.comId }
  // Linen in another state than 1 drops out here, before the first three kinds are picked for a
  // room.
  const linen = products.where(({ cusComId, state }) => cusComId === of.cusComId && state === 1)
  const set = { ...stored(calendar.time(60, '09:00:00')), ...of }
  for (const [typeName, roomQty, bedQty, cusDeptName] of [
    ['标准双床房', 40, 2, '3至6楼'],
    ['豪华大床房', 24, 1, ''],
    ['湖景套房', 6, 2, '顶楼'],
  ] as const) {
    const { id: roomId } = rooms.add({ ...set, typeName, roomQty, bedQty, cusDeptName })
    for (const { productId, refProductId, productName } of linen.slice(0, 3)) {
      // One piece of a kind for each bed: 2 in the room with two beds, 1 in the room with one.
      const line = { roomId, productId, refProductId, productName, qty: bedQty, note: '' }
      roomLinen.add({ ...set, ...line })
    }
  }
  for (let ago = 5; ago > 0; ago--) {
    for (const { id: roomId, roomQty } of rooms.rows) {
      // The further back, the fewer rooms are taken: of 40 rooms, 0.4 or 16 five days ago, and 0.8
      // or 32 yesterday. Today has no record, as the loop ends at 1.
      const qty = Math.round(roomQty * (0.9 - ago / 10))
      const day = { ...stored(calendar.time(ago, '20:00:00')), ...of, saleDate: calendar.day(ago) }
      roomSales.add({ ...day, roomId, qty, personQty: 1 })
    }
  }
  return { rooms, roomLinen, roomSales }
}
