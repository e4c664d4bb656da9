// The rooms of hotels: what each type is furnished with, and how many of them were occupied.
import type { RecordState } from '#runtime'

/** What is kept of everything that a washing company knows about a hotel's rooms. */
export interface OfHotel {
  id: number
  comId: number
  cusComId: number
  /** The floor: a department of the hotel, 0 for none. */
  cusDeptId: number
  state: RecordState
  createTime: string
  createUser: string
  updateTime: string
  updateUser: string
}

/** A type of room. */
export interface ComCusRoomInfo extends OfHotel {
  typeName: string
  roomQty: number
  /** In each room. */
  bedQty: number
  cusDeptName: string
  /** The same in a list. */
  deptName?: string
  productList?: ComCusRoomProductRef[]
}

/** Linen that belongs into each room of a type. */
export interface ComCusRoomProductRef extends OfHotel {
  roomId: number
  /** The hotel's product; empty where only the washing company has it so far. */
  productId: number | ''
  refProductId: number
  productName: string
  qty: number
  note: string
}

/** How many rooms of a type were occupied on one day. */
export interface ComCusRoomSaleRecord extends OfHotel {
  roomId: number
  typeName?: string
  saleDate: string
  qty: number
  /** Guests. */
  personQty: number
}
