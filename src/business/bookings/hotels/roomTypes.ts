// The types of rooms on the form for a hotel.
import { numbered, StoredLineForm } from '#blocks/lineForm'
import { type Field, part } from '#blocks/recordScreen'
import type { OtaHotelInfo, OtaHotelRoom } from '#business/bookings'
import { t } from '#runtime'

const text = (key: string, values: Record<string, unknown> = {}) => t(`otaHotel.${key}`, values)

const names = ['roomName', 'dailyPrice', 'weekendPrice', 'holidayPrice'] as const

/** Numbers are as typed. */
interface RoomLine extends Record<(typeof names)[number], string | number> {
  /** Of one that isn't stored yet, what stands for it here. */
  id: OtaHotelRoom['id'] | string
}

const emptyRoom = (id: string): RoomLine => ({
  id,
  roomName: '',
  dailyPrice: '',
  weekendPrice: '',
  holidayPrice: '',
})

const states = { added: 1, kept: 2, deleted: 3 }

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
  const rooms: StoredLineForm<RoomLine> = new StoredLineForm<RoomLine>({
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
      choose: async () => [emptyRoom(`new ${Date.now()}`)],
    },
    deletesAll: isStored,
    askDelete: false,
    fields: (all) =>
      numbered(
        'otaHotelRoomList',
        all.map(({ line, state }) => ({
          ...Object.fromEntries(names.map((name) => [name, line[name]])),
          ...(isStored && { tmpState: states[state], id: state === 'added' ? '' : line.id }),
        })),
      ),
  })

  return {
    ...part<OtaHotelInfo>(rooms),
    complete: ({ data }) =>
      rooms.load(isStored ? (data?.otaHotelRoomList ?? []) : [emptyRoom('first')]),
  }
}
