import { figures, recordRow } from '#blocks/record'
import { type Choice, type Field, text } from '#blocks/recordScreen'
import type { OtaHotelInfo, OtaHotelRoom } from '#business/bookings'
import { html, nothing } from '#kit'
import { t } from '#runtime'

const label = (key: string, values: Record<string, unknown> = {}) => t(`otaHotel.${key}`, values)

const choicesOf = (name: string, values: number[]): Choice[] =>
  values.map((value) => ({ value, text: label(`${name}${value}`) }))
export const discounts = () => choicesOf('discountRatio', [70, 75, 80])
export const settleTypes = () => choicesOf('settleType', [1, 2])

/** The list tells codes and keys as they are. */
export const hotelRowFields = (): Field<OtaHotelInfo>[] => [
  text('hotelName', label('hotelName')),
  text('cusComName', t('common.lblCusComName')),
  text('discountRatio', label('discountRatio')),
  text('eid', label('lblEid')),
  text('settleType', label('settleType')),
  text('staffId', label('staffId')),
  text('checkState', label('checkState')),
  text('corpDate', label('corpDate')),
]

export const hotelViewFields = (): Field<OtaHotelInfo>[] => [
  text('cusComName', label('cusComId')),
  text('hotelName', label('hotelName')),
  text('discountRatio', label('discountRatio')),
  text('eid', label('eid')),
  text('settleType', label('settleType')),
  {
    label: label('grpRooms'),
    look: 'card',
    read: (_, { otaHotelRoomList }) => rooms(otaHotelRoomList),
  },
]

const rooms = (list: OtaHotelRoom[] | undefined) =>
  list?.length
    ? html`<section class="card">
        <h3>${label('grpRooms')}</h3>
        ${list.map(
          (room, index) =>
            html`${recordRow(label('lblRoomName', { number: index + 1 }), room.roomName)}
              ${figures(
                (['dailyPrice', 'weekendPrice', 'holidayPrice'] as const).map((name) => ({
                  label: label(name),
                  value: room[name],
                })),
              )}`,
        )}
      </section>`
    : nothing

const roomNames = [
  'id',
  'comId',
  'cusComId',
  'hotelId',
  'roomName',
  'dailyPrice',
  'weekendPrice',
  'holidayPrice',
  'note',
  'state',
  'createTime',
  'createUser',
  'updateTime',
  'updateUser',
] as const

/** A type of room as it is stored, to be put right by hand. The user gives a new one its key. */
export const roomFields = (isNew = false): Field<OtaHotelRoom>[] =>
  roomNames.map((name) =>
    text(name, t(`otaRoom.${name}`), {
      required: isNew && (name === 'id' || name === 'comId'),
    }),
  )
