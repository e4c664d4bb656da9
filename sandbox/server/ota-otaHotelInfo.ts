// /ota/otaHotelInfo/… and /ota/otaHotelRoom/…: customers whom washing companies put on the booking platform, with their
// types of rooms.
import type { OtaHotelRoom } from '#business/bookings'
import type { World } from '../world'
import { termsOf } from '../world/people'
import { stored } from '../world/rooms'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import type { Params } from './params'
import { recordCalls } from './records'

type Hotel = World['listedHotels']['rows'][number]

/**
 * An unknown id and a hotel of another company both give undefined, and so the same refusal.
 */
const own = ({ staff, world }: Request, id = ''): Hotel | undefined => {
  const hotel = world.listedHotels.get(id)
  return hotel?.comId === staff.comId ? hotel : undefined
}
const missing = () => refuse('记录不存在！')

/**
 * The customer's name is looked up for each answer and not stored with the hotel. The customer
 * must exist as a company, or this throws.
 */
const tell = (world: World, hotel: Hotel) => ({
  ...hotel,
  cusComName: world.companies.get(hotel.cusComId)!.comName,
})

/**
 * Shared by saving and updating. Absent fields come out as 0 or an empty text, so an update has to
 * send all five or it blanks the rest. The casts check nothing at run time.
 */
const read = (sent: Params) => ({
  cusComId: sent.number('cusComId'),
  hotelName: sent.text('hotelName'),
  discountRatio: sent.number('discountRatio') as Hotel['discountRatio'],
  eid: sent.text('eid'),
  settleType: sent.number('settleType') as Hotel['settleType'],
})

const REMOVED = 3

/** Rooms without an id are new; the others say what has become of them. */
function storeRooms(world: World, { id: hotelId, comId, cusComId }: Hotel, sent: Params): void {
  // Stops at the first index without a roomName: rows 0, 1 and 3 store only two rooms. A room to
  // be removed must therefore send its name as well.
  for (let index = 0; sent.has(`otaHotelRoomList[${index}].roomName`); index++) {
    const text = (name: string) => sent.text(`otaHotelRoomList[${index}].${name}`)
    // An empty price becomes 0, as Number('') is 0.
    const values = {
      roomName: text('roomName'),
      dailyPrice: Number(text('dailyPrice')),
      weekendPrice: Number(text('weekendPrice')),
      holidayPrice: Number(text('holidayPrice')),
    }
    const known = world.listedRooms.get(text('id'))
    // True for a missing id, an unknown one and one that belongs to another hotel. The last is
    // added as a new room, so a request can't change rooms of a hotel other than its own.
    if (known?.hotelId !== hotelId) {
      world.listedRooms.add({ ...stored(), comId, cusComId, hotelId, note: '', ...values })
    } else if (Number(text('tmpState')) === REMOVED) world.listedRooms.remove(known.id)
    else Object.assign(known, values)
  }
}

/**
 * The fields that recordCalls should take as numbers; absent ones become 0.
 */
const numbers = ['cusComId', 'hotelId', 'dailyPrice', 'weekendPrice', 'holidayPrice'] as const

export const listedHotels: Calls = {
  '/ota/otaHotelInfo/ajax/loadOtaHotelInfoList': ({ params, staff, world }) => {
    // Compared as text because staffId can be an empty text while the others are numbers. has()
    // lets an absent filter pass.
    const is = (name: 'cusComId' | 'discountRatio' | 'settleType' | 'staffId', hotel: Hotel) =>
      !params.has(name) || params.text(name) === String(hotel[name])
    const hotels = world.listedHotels.where(
      (hotel) =>
        hotel.comId === staff.comId &&
        is('cusComId', hotel) &&
        is('discountRatio', hotel) &&
        is('settleType', hotel) &&
        is('staffId', hotel) &&
        hotel.hotelName.includes(params.text('hotelName')) &&
        hotel.eid.includes(params.text('eid')),
    )
    return ok(
      page(
        hotels.reverse().map((hotel) => tell(world, hotel)),
        params,
      ),
    )
  },

  '/ota/otaHotelInfo/ajax/loadOtaHotelInfo': (request) => {
    const { params, world } = request
    const hotel = own(request, params.text('id'))
    if (!hotel) return missing()
    // Rooms are kept apart from hotels and joined here by hotelId, under the name that
    // storeRooms() reads them back from.
    const otaHotelRoomList = world.listedRooms.where(({ hotelId }) => hotelId === hotel.id)
    return ok({ ...tell(world, hotel), otaHotelRoomList })
  },

  '/ota/otaHotelInfo/ajax/saveOtaHotelInfo': save(({ params, staff, world }) => {
    const { comId } = staff
    const values = read(params)
    if (!termsOf(world, { comId, cusComId: values.cusComId })) return refuse('客户不存在！')
    // What the request can't choose: a new hotel starts with checkState 0 and no staff member.
    const given = { comId, staffId: '' as const, checkState: 0 as const, corpDate: '' }
    // The hotel is added first, because its rooms need the id that add() gives it.
    storeRooms(world, world.listedHotels.add({ ...given, ...values }), params)
    return ok()
  }),

  '/ota/otaHotelInfo/ajax/updateOtaHotelInfo': save((request) => {
    const { params, world } = request
    const hotel = own(request, params.text('id'))
    if (!hotel) return missing()
    // Object.assign() changes the stored hotel and returns it, so rooms added now get the new
    // cusComId.
    storeRooms(world, Object.assign(hotel, read(params)), params)
    return ok()
  }),

  '/ota/otaHotelInfo/ajax/updateState': save((request) => {
    const hotel = own(request, request.params.list('id')[0])
    if (!hotel) return missing()
    // Taken out of the table altogether, unlike a claim on a hotel, which only changes its state.
    request.world.listedHotels.remove(hotel.id)
    return ok()
  }),

  ...recordCalls<OtaHotelRoom>('/ota/otaHotelRoom/ajax/', 'OtaHotelRoom', {
    table: (world) => world.listedRooms,
    isJson: true,
    // Gives an object with just the names in `numbers`.
    read: (sent) => Object.fromEntries(numbers.map((name) => [name, sent.number(name)])),
    begin: { state: 1 },
    search: ['id', 'roomName', 'hotelId', 'cusComId', 'note'],
  }),
}
