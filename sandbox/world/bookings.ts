// Rooms that hotels sell on a booking platform: the bookings made there, whose customers the hotels are, what a night is
// settled at.
import type {
  OtaBookOrderInfo,
  OtaCustomerRef,
  OtaHotelInfo,
  OtaHotelRoom,
  OtaRoomPrice,
} from '#business/bookings'
import { type Calendar, now } from './calendar'
import type { People } from './people'
import { stored } from './rooms'
import { Table } from './table'

/** The number under which bookings went into a bill. */
export const settlement = 775001

/** As it was fetched. What it is settled at follows from the prices that the platform's administrators set. */
export interface Booking
  extends Omit<OtaBookOrderInfo, 'orderStatusName' | 'statementStatusName' | 'totalPrice'> {
  /** The hotel's key on the booking platform. */
  eid: string
  /** What the guest pays there for a night. */
  nightPrice: number
  /** The settlement that it went into; 0 while there is none. */
  billOrderId: number
}

export interface Bookings {
  bookings: Table<Booking, 'id'>
  hotelClaims: Table<OtaCustomerRef, 'id'>
  listedHotels: Table<Omit<OtaHotelInfo, 'otaHotelRoomList' | 'cusComName'>, 'id'>
  listedRooms: Table<OtaHotelRoom, 'id'>
  settlePrices: Table<OtaRoomPrice, 'id'>
}

interface PlatformHotel {
  eid: string
  hotelName: string
  /** With what the guest pays for a night. */
  rooms: [roomType: string, nightPrice: number][]
}

const claimed: PlatformHotel = {
  eid: 'YS330106',
  hotelName: '云舍酒店（西溪店）',
  rooms: [
    ['标准双床房', 328],
    ['豪华大床房', 398],
    ['湖景套房', 688],
  ],
}
const waiting: PlatformHotel = {
  eid: 'WC330102',
  hotelName: '望潮国际大酒店',
  rooms: [
    ['江景大床房', 568],
    ['行政套房', 988],
  ],
}
const unclaimed: PlatformHotel = {
  eid: 'YX330502',
  hotelName: '眠山小院精品民宿',
  rooms: [['亲子家庭房', 458]],
}
/** Nobody has booked there before the first fetching. */
const unknown: PlatformHotel = {
  eid: 'TX330110',
  hotelName: '听溪商务酒店',
  rooms: [['阳光大床房', 268]],
}

/** One of each hotel, as the platform tells it; `from` is the first day of departure. */
export function fetchBookings(world: Bookings, from: string): void {
  const batchNo = now().replace(/\D/g, '')
  for (const hotel of [claimed, waiting, unclaimed, unknown]) {
    const given = { checkOut: from, dayCount: 1, orderStatus: 2 as const, batchNo }
    addBooking(world, hotel, { ...given, checkIn: dayBefore(from), otaCreateTime: now() })
  }
}

const dayBefore = (day: string): string => {
  const date = new Date(`${day}T00:00:00Z`)
  date.setUTCDate(date.getUTCDate() - 1)
  return date.toISOString().slice(0, 10)
}

type Stay = Pick<
  Booking,
  'checkIn' | 'checkOut' | 'dayCount' | 'orderStatus' | 'otaCreateTime' | 'batchNo'
>

function addBooking(
  { bookings }: Pick<Bookings, 'bookings'>,
  { eid, hotelName, rooms }: PlatformHotel,
  stay: Stay & Partial<Booking>,
): void {
  const place = bookings.rows.length
  const [roomType, nightPrice] = rooms[place % rooms.length]!
  const booking = bookings.add({
    eid,
    hotelName,
    roomType,
    nightPrice,
    otaName: '远方订房',
    orderId: '',
    pricePlan: place % 2 ? '含双早' : '不含早',
    roomNumber: 1 + (place % 2),
    statementStatus: 1,
    settleFlag: 0,
    billOrderId: 0,
    updateTime: stay.otaCreateTime,
    ...stay,
  })
  booking.orderId = `YF${stay.otaCreateTime.slice(0, 10).replace(/-/g, '')}${booking.id}`
}

export function makeBookings({ cast }: People, calendar: Calendar): Bookings {
  const { laundry, payer, large } = cast
  const world: Bookings = {
    bookings: new Table('id', 776001),
    hotelClaims: new Table('id', 2401),
    listedHotels: new Table('id', 2501),
    listedRooms: new Table('id', 25101),
    settlePrices: new Table('id', 25201),
  }
  const { hotelClaims, listedHotels, listedRooms, settlePrices } = world
  for (const [hotel, customer, checkState] of [
    [claimed, payer, 1],
    [waiting, large, 0],
  ] as const) {
    hotelClaims.add({
      ...stored(calendar.time(60, '10:00:00')),
      comId: laundry.comId,
      comName: laundry.comName,
      cusComId: customer.comId,
      cusComName: customer.comName,
      otaEid: hotel.eid,
      hotelName: hotel.hotelName,
      checkState,
      checkTime: checkState ? calendar.time(59, '09:00:00') : '',
    })
  }

  for (const [hotel, departures] of [
    [claimed, [62, 58, 51, 45, 38, 33, 20, 14, 9, 4, 1, -2]],
    [waiting, [25, 6, -1]],
    [unclaimed, [3, -4]],
  ] as const) {
    for (const ago of departures) {
      const otaCreateTime = calendar.time(ago + 6, '12:30:00')
      addBooking(world, hotel, {
        checkIn: calendar.day(ago + 2),
        checkOut: calendar.day(ago),
        dayCount: 2,
        otaCreateTime,
        batchNo: otaCreateTime.replace(/\D/g, ''),
        orderStatus: ago > 0 ? 6 : 2,
        ...(ago > 30 && { settleFlag: 1, statementStatus: 2, billOrderId: settlement }),
      })
    }
  }

  const of = { comId: laundry.comId, cusComId: payer.comId }
  const { id: hotelId } = listedHotels.add({
    ...of,
    hotelName: claimed.hotelName,
    eid: claimed.eid,
    discountRatio: 80,
    settleType: 1,
    staffId: '',
    checkState: 1,
    corpDate: calendar.day(60),
  })
  for (const [roomName, price] of claimed.rooms) {
    listedRooms.add({
      ...stored(calendar.time(60, '11:00:00')),
      ...of,
      hotelId,
      roomName,
      note: '',
      dailyPrice: price,
      weekendPrice: price + 60,
      holidayPrice: price + 200,
    })
  }
  const [[roomType, price]] = claimed.rooms as [[string, number]]
  settlePrices.add({ ...of, roomType, price: Math.round(price * 0.8) })
  return world
}
