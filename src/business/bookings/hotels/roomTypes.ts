// The types of rooms on the form for a hotel.
import { LineForm, numbered } from '#blocks/lineForm'
import { type Field, type FormPart, part } from '#blocks/recordScreen'
import type { OtaHotelInfo, OtaHotelRoom } from '#business/bookings'
import { t } from '#runtime'

const text = (key: string, values: Record<string, unknown> = {}) => t(`otaHotel.${key}`, values)

const names = ['roomName', 'dailyPrice', 'weekendPrice', 'holidayPrice'] as const

/** The id of one that isn't stored yet is empty; numbers are as typed. */
interface RoomLine extends Record<(typeof names)[number], string | number> {
  /** Stays the same when it gets an id. */
  key: string
  id: number | ''
}

const emptyRoom = (key: string): RoomLine => ({
  key,
  id: '',
  roomName: '',
  dailyPrice: '',
  weekendPrice: '',
  holidayPrice: '',
})

const ADDED = 1
const KEPT = 2
const REMOVED = 3

/** A new hotel begins with one type of room; of a stored one it is also told what has become of each. */
export function roomTypes(isStored: boolean): Field<OtaHotelInfo> {
  /** As the server has them. */
  let stored: RoomLine[] = []

  /** Keys of those that were added and sent, by their names. */
  let sent: Record<string, string> = {}

  /** In the order of the form, with those that were removed. */
  const all = (): RoomLine[] => {
    const { lines } = rooms
    const known = stored.map((room) => lines.find(({ key }) => key === room.key) ?? room)
    return [...known, ...lines.filter(({ id }) => !id)]
  }
  const numberOf = ({ key }: RoomLine) => all().findIndex((room) => room.key === key) + 1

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
    id: ({ key }) => key,
    columns: [price('dailyPrice'), price('weekendPrice'), price('holidayPrice')],
    adding: {
      text: text('btnAddRoom'),
      choose: async () => [emptyRoom(`new${Date.now()}`)],
    },
    deletesAll: isStored,
    askDelete: false,
    fields: () => {
      const rows = all().map((room) => {
        const values = Object.fromEntries(names.map((name) => [name, room[name]]))
        if (!room.id) sent[room.roomName] = room.key
        const tmpState = !room.id ? ADDED : rooms.wasDeleted(room) ? REMOVED : KEPT
        return isStored ? { ...values, tmpState, id: room.id } : values
      })
      return numbered('otaHotelRoomList', rows)
    },
  })
  if (!isStored) rooms.give([emptyRoom('first')])

  /** A save without an answer may have stored a room that was added here: it stays the same line. */
  const keyOf = ({ id, roomName }: OtaHotelRoom): string => {
    const isKnown = stored.find((room) => room.id === id)
    const added = rooms.lines.find((room) => !room.id && room.roomName === roomName)
    return isKnown?.key ?? sent[roomName] ?? added?.key ?? String(id)
  }

  /** A page that is loaded again must know, too, which of the lines may be stored. */
  const whole: FormPart = {
    view: () => rooms.view(),
    begin: (changed) => rooms.begin(changed),
    get fields() {
      return rooms.fields
    },
    get news() {
      return rooms.news
    },
    get draft() {
      const lines = rooms.draft
      return lines && { lines, stored, sent }
    },
    restore(draft) {
      stored = draft.stored
      sent = draft.sent
      rooms.restore(draft.lines)
    },
  }

  return {
    ...part<OtaHotelInfo>(whole),
    async prepare(loading) {
      const hotel: OtaHotelInfo | undefined = (await loading)?.data
      if (!isStored || !hotel) return true
      stored = (hotel.otaHotelRoomList ?? []).map((room) => ({
        key: keyOf(room),
        id: room.id,
        roomName: room.roomName,
        dailyPrice: room.dailyPrice,
        weekendPrice: room.weekendPrice,
        holidayPrice: room.holidayPrice,
      }))
      rooms.give(stored.filter((room) => !rooms.wasDeleted(room)))
      return true
    },
  }
}
