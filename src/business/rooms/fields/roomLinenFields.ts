/*
 * Lists the fields of one kind of linen in a room type, with ids as plain text and a preset
 * quantity of 1, before those of the stored record.
 */
import { type Field, text } from '#blocks/recordScreen'
import type { ComCusRoomProductRef } from '#business/rooms'
import { t } from '#runtime'
import { storedFields } from './storedFields'

const label = (key: string) => t(`comCusRoomProductRef.${key}`)

export const roomLinenFields = (): Field<ComCusRoomProductRef>[] => [
  text('roomId', label('lblRoomId')),
  text('productId', label('lblProductId')),
  text('refProductId', label('lblRefProductId')),
  text('qty', label('lblQty'), { preset: 1 }),
  text('note', label('lblNote')),
  ...storedFields<ComCusRoomProductRef>(),
]
