// /ota/otaRoomPrice/…: what rooms booked on the booking platform are settled at.
import { isOwn } from './bookings'
import { type Calls, forAdministrators, ok, page, type Request, save } from './call'

/** The names under which rooms of this customer were booked, and those under which they are offered. */
function roomTypes({ world }: Request, of: { comId: number; cusComId: number }): string[] {
  // Both companies must match: the same customer may be served by another laundry under other
  // names.
  const isOf = (record: { comId: number; cusComId: number }) =>
    record.comId === of.comId && record.cusComId === of.cusComId
  // Claims that wait for approval count as well, so prices can be prepared before then.
  const eids = world.hotelClaims
    .where((claim) => claim.state === 1 && isOf(claim))
    .map(({ otaEid }) => otaEid)
  const booked = world.bookings.where(({ eid }) => eids.includes(eid))
  // Names from bookings come first, and the Set drops repeats: booked A, B, A and offered B, C
  // give A, B, C.
  return [
    ...new Set([
      ...booked.map(({ roomType }) => roomType),
      ...world.listedRooms.where(isOf).map(({ roomName }) => roomName),
    ]),
  ]
}

export const settlePrices: Calls = {
  '/ota/otaRoomPrice/ajax/loadOtaRoomPriceList': (request) => {
    const { params, staff, world } = request
    // A comId that is absent or 0 means the caller's own company.
    const asked = {
      comId: params.number('comId') || staff.comId,
      cusComId: params.number('cusComId'),
    }
    const prices = world.settlePrices.where(
      ({ comId, cusComId }) => comId === asked.comId && cusComId === asked.cusComId,
    )
    // A pair that isn't the caller's gets an empty page and no room types, not a refusal.
    const isSeen = isOwn(request, asked)
    return ok(page(isSeen ? prices : [], params), {
      extra: { roomTypeList: isSeen ? roomTypes(request, asked) : [] },
    })
  },

  ...forAdministrators({
    '/ota/otaRoomPrice/ajax/saveOrUpdate': save(({ params, world }) => {
      const sent = params.json
      // The body is a bare array, so its fields are named "[0].roomType", "[1].roomType" and so
      // on. The first row without a roomType ends the loop.
      for (let row = 0; sent.has(`[${row}].roomType`); row++) {
        const of = {
          comId: sent.number(`[${row}].comId`),
          cusComId: sent.number(`[${row}].cusComId`),
          roomType: sent.text(`[${row}].roomType`),
        }
        // A price that is missing, null or empty is stored as an empty text and not as 0. Either
        // way the booking is then settled at what the guest pays.
        const price = sent.has(`[${row}].price`) ? sent.number(`[${row}].price`) : ('' as const)
        // Company, customer and type of room together are the key, so saving a row again changes
        // its price and adds no second record.
        const known = world.settlePrices.find(
          (each) =>
            each.comId === of.comId &&
            each.cusComId === of.cusComId &&
            each.roomType === of.roomType,
        )
        if (known) known.price = price
        else world.settlePrices.add({ ...of, price })
      }
      return ok()
    }),
  }),
}
