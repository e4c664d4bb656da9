// /ota/otaBookOrderInfo/…: rooms booked on the booking platform.
import type { OtaBookOrderInfo, UnclaimedHotel } from '#business/bookings'
import { type Booking, fetchBookings } from '../world/bookings'
import { now } from '../world/calendar'
import type { World } from '../world/world'
import { claimsFor, companyAsked } from './bookings'
import { type Calls, ok, page, type Request, refuse, save } from './call'

/** The codes for fetching go to the platform's own phone. */
const codePhone = '13800009001'

/**
 * The position is the code: orderStatus 2 reads as 已确认. The empty first entry keeps 0 free, so
 * entries can't be reordered or dropped. The same goes for statementStates.
 */
const orderStates = ['', '未确认', '已确认', '已入住', '取消中', '已取消', '已离店']
const statementStates = ['', '未结算', '已结算', '审核中']

/** Without a price of its own a type of room is settled at what the guest pays. */
function tell(world: World, booking: Booking): OtaBookOrderInfo {
  // Takes three fields out of what is sent. The list can still filter by billOrderId, because it
  // works on the full bookings.
  const { eid, nightPrice, billOrderId, ...told } = booking
  const claim = world.hotelClaims.find(({ state, otaEid }) => state === 1 && otaEid === eid)
  // Without a claim the customer is undefined and no price matches.
  const known = world.settlePrices.find(
    ({ cusComId, roomType }) => cusComId === claim?.cusComId && roomType === booking.roomType,
  )
  // A stored price can be an empty text, which Number() turns into 0, and 0 falls through to
  // nightPrice. For 3 days and 2 rooms, a price of 200 gives 1200; with no price and a nightPrice
  // of 260 it is 1560.
  const night = Number(known?.price) || nightPrice
  return {
    ...told,
    totalPrice: night * booking.dayCount * booking.roomNumber,
    orderStatusName: orderStates[booking.orderStatus]!,
    statementStatusName: statementStates[booking.statementStatus]!,
  }
}

/** A company sees the bookings of a hotel once its claim is approved. */
function seen(request: Request): Booking[] {
  const { bookings } = request.world
  // This is the table's own array, so callers mustn't sort or change it in place; list() filters
  // first and so gets a new one.
  if (companyAsked(request) === -1) return bookings.rows
  const cusComId = request.params.number('cusComId')
  // A cusComId of 0, or none, means all customers. Hotels are matched by eid, the one field that
  // bookings and claims share.
  const eids = claimsFor(request)
    .filter((claim) => claim.checkState === 1 && (!cusComId || claim.cusComId === cusComId))
    .map(({ otaEid }) => otaEid)
  return bookings.where(({ eid }) => eids.includes(eid))
}

function list(request: Request) {
  const { params, world } = request
  // Any text includes the empty one, so an absent filter lets everything pass.
  const has = (name: 'orderId' | 'hotelName', booking: Booking) =>
    booking[name].includes(params.text(name))
  // has() must come first: number() reads an absent field as 0 and would keep only bookings with 0
  // there.
  const is = (
    name: 'orderStatus' | 'roomNumber' | 'statementStatus' | 'settleFlag' | 'billOrderId',
    booking: Booking,
  ) => !params.has(name) || params.number(name) === booking[name]
  const rows = seen(request).filter(
    (booking) =>
      has('orderId', booking) &&
      has('hotelName', booking) &&
      is('orderStatus', booking) &&
      is('roomNumber', booking) &&
      is('statementStatus', booking) &&
      is('settleFlag', booking) &&
      is('billOrderId', booking) &&
      booking.checkOut >= params.text('checkOutStart') &&
      booking.checkOut <= (params.text('checkOutEnd') || '9'),
  )
  // Latest check-out first, and on the same day the higher id, so that pages keep a steady order.
  const newest = rows.sort((a, b) => b.checkOut.localeCompare(a.checkOut) || b.id - a.id)
  return ok(
    page(
      newest.map((booking) => tell(world, booking)),
      params,
    ),
  )
}

export const otaBookOrderInfo: Calls = {
  '/ota/otaBookOrderInfo/ajax/loadOtaBookOrderInfoList': list,
  '/ota/otaBookOrderInfo/ajax/loadCusOtaBookOrderInfoList': list,

  '/ota/otaBookOrderInfo/ajax/loadOtaBookOrderInfo': (request) => {
    const { params, staff, world } = request
    const booking = world.bookings.get(params.text('id'))
    // includes() compares by identity, so seen() has to hand out the table's own records and not
    // copies.
    const isSeen = booking && (staff.superStaff || seen(request).includes(booking))
    return isSeen ? ok(tell(world, booking)) : refuse('订单不存在！')
  },

  '/ota/otaBookOrderInfo/ajax/loadNotClaimHotel': ({ world }) => {
    // Claims still waiting for approval count too, in line with saveOtaCustomerRef, which refuses
    // a second claim on such a hotel.
    const claimed = world.hotelClaims.where(({ state }) => state === 1).map(({ otaEid }) => otaEid)
    const hotels = new Map<string, UnclaimedHotel>()
    for (const { eid, hotelName } of world.bookings.rows) {
      // Keyed by eid, so a hotel with many bookings appears once, under the name in the last of
      // them.
      if (!claimed.includes(eid)) hotels.set(eid, { eid, hotelName })
    }
    return ok([...hotels.values()])
  },

  '/ota/otaBookOrderInfo/ajax/getOtaSmsCode': ({ site }) => {
    site.sendSmsCode(codePhone)
    return ok()
  },

  '/ota/otaBookOrderInfo/ajax/syncOtaOrderList': save(({ params, site, world }) => {
    // The code is checked before anything is fetched. Without a checkOut, today's date is used.
    if (!site.takeSmsCode(codePhone, params.text('smsCode')))
      return refuse('验证码不正确或已失效！')
    fetchBookings(world, params.text('checkOut') || now().slice(0, 10))
    return ok()
  }),
}
