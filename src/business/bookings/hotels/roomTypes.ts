// The types of rooms on the form for a hotel.
import { LineForm, numbered } from '#blocks/lineForm'
import { type Field, part } from '#blocks/recordScreen'
import type { OtaHotelInfo, OtaHotelRoom } from '#business/bookings'
import { t } from '#runtime'

const text = (key: string, values: Record<string, unknown> = {}) => t(`otaHotel.${key}`, values)

const names = ['roomName', 'dailyPrice', 'weekendPrice', 'holidayPrice'] as const

/** Numbers are as typed. */
interface RoomLine extends Record<(typeof names)[number], string | number> {
  /** Of one that isn't stored yet, what stands for it here. */
  id: OtaHotelRoom['id'] | `new${number}`
}

const emptyRoom = (): RoomLine => ({
  id: `new${Date.now()}`,
  roomName: '',
  dailyPrice: '',
  weekendPrice: '',
  holidayPrice: '',
})

const isNew = ({ id }: RoomLine): boolean => String(id).startsWith('new')

const ADDED = 1
const KEPT = 2
const REMOVED = 3

/** A new hotel begins with one type of room; of a stored one it is also told what has become of each. */
export function roomTypes(isStored: boolean): Field<OtaHotelInfo> {
  /** In the order of the form, with those that were removed. */
  const numberOf = ({ id }: RoomLine) => rooms.all.findIndex(({ line }) => line.id === id) + 1

  const price = (name: 'dailyPrice' | 'weekendPrice' | 'holidayPrice') => ({
    name,
    title: text(name),
    kind: 'amount' as const,
    required: true,
  })
  const rooms: LineForm<RoomLine> = new LineForm<RoomLine>({
    heading: text('grpRooms'),
    title: {
      name: 'roomName',
      label: (room) => text('lblRoomName', { number: numberOf(room) }),
      hint: (room) => text(numberOf(room) === 1 ? 'phFirstRoom' : 'phRoom'),
    },
    id: ({ id }) => id,
    columns: [price('dailyPrice'), price('weekendPrice'), price('holidayPrice')],
    adding: {
      text: text('btnAddRoom'),
      choose: async () => [emptyRoom()],
    },
    deletesAll: isStored,
    askDelete: false,
    fields: () => {
      const rows = rooms.all.map(({ line, isDeleted }) => {
        const values = Object.fromEntries(names.map((name) => [name, line[name]]))
        if (!isStored) return values
        const tmpState = isDeleted ? REMOVED : isNew(line) ? ADDED : KEPT
        return { ...values, tmpState, id: isNew(line) ? '' : line.id }
      })
      return numbered('otaHotelRoomList', rows)
    },
  })
  if (!isStored) rooms.give([emptyRoom()], 'first')

  return {
    ...part<OtaHotelInfo>(rooms),
    async prepare(loading) {
      const hotel: OtaHotelInfo | undefined = (await loading)?.data
      if (!isStored || !hotel) return true
      rooms.load(
        (hotel.otaHotelRoomList ?? []).map((room) => ({
          id: room.id,
          roomName: room.roomName,
          dailyPrice: room.dailyPrice,
          weekendPrice: room.weekendPrice,
          holidayPrice: room.holidayPrice,
        })),
      )
      return true
    },
  }
}
