/*
 * Lists the fields that tell how many rooms and persons there were on a day, followed by those of
 * the stored record.
 */
import { type Field, text } from '#blocks/recordScreen'
import type { ComCusRoomSaleRecord } from '#business/rooms'
import { t } from '#runtime'
import { storedFields } from './storedFields'

const label = (key: string) => t(`comCusRoomSaleRecord.${key}`)

export const roomSaleFields = (): Field<ComCusRoomSaleRecord>[] => [
  text('roomId', label('lblRoomId')),
  text('saleDate', label('lblSaleDate')),
  text('qty', label('lblQty')),
  text('personQty', label('lblPersonQty')),
  ...storedFields<ComCusRoomSaleRecord>(),
]
