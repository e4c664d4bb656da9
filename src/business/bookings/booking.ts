// Rooms that hotels sell on a booking platform. The server fetches the bookings made there; what they bring counts in the
// hotel's washing bill.
import type { RecordState } from '#runtime'

export interface OtaBookOrderInfo {
  id: number
  /** The platform on which it was booked. */
  otaName: string
  /** Its number there. */
  orderId: string
  hotelName: string
  roomType: string
  pricePlan: string
  roomNumber: number
  /** 1 not confirmed, 2 confirmed, 3 arrived, 4 being cancelled, 5 cancelled, 6 departed. */
  orderStatus: 1 | 2 | 3 | 4 | 5 | 6
  orderStatusName: string
  checkIn: string
  checkOut: string
  dayCount: number
  otaCreateTime: string
  totalPrice: number
  /** The fetching that brought it, or changed it last. */
  batchNo: string
  updateTime: string
  /** What the platform says: 1 not settled, 2 settled, 3 under review. */
  statementStatus: 1 | 2 | 3
  statementStatusName: string
  /** 1: settled here. */
  settleFlag: 0 | 1
}

interface Stored {
  state: RecordState
  createTime: string
  createUser: string
  updateTime: string
  updateUser: string
}

/** A washing company says that a hotel of the platform is its customer; administrators of ours approve it. */
export interface OtaCustomerRef extends Stored {
  id: number
  comId: number
  comName: string
  cusComId: number
  cusComName: string
  /** The hotel's key on the platform. */
  otaEid: string
  hotelName: string
  checkState: 0 | 1
  checkTime: string
}

/** A hotel that nobody has claimed yet. */
export interface UnclaimedHotel {
  eid: string
  hotelName: string
}

/** A customer whom its washing company puts on the platform. */
export interface OtaHotelInfo {
  id: number
  comId: number
  cusComId: number
  cusComName: string
  /** On the platform. */
  hotelName: string
  /** What is left of the price, in percent. */
  discountRatio: 70 | 75 | 80
  eid: string
  /** Who gets the money: 1 the washing company, 2 the hotel. */
  settleType: 1 | 2
  staffId: number | ''
  checkState: 0 | 1
  corpDate: string
  otaHotelRoomList?: OtaHotelRoom[]
}

export interface OtaHotelRoom extends Stored {
  id: number
  comId: number
  cusComId: number
  hotelId: number
  roomName: string
  dailyPrice: number
  weekendPrice: number
  holidayPrice: number
  note: string
}

/** What a night in a type of room is settled at. */
export interface OtaRoomPrice {
  id: number
  comId: number
  cusComId: number
  roomType: string
  price: number | ''
}
