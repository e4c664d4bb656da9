import { type Field, text } from '#blocks/recordScreen'
import type { OfHotel } from '#business/rooms'
import { t } from '#runtime'

const label = (key: string) => t(`comCusRoomInfo.${key}`)

/** A record as it is stored, for whoever has to set it right by hand. */
export function storedFields<T extends OfHotel>(): Field<T>[] {
  const fields: Field<OfHotel>[] = [
    text('id', label('lblId')),
    text('comId', label('lblComId')),
    text('cusComId', label('lblCusComId')),
    text('cusDeptId', label('lblCusDeptId'), { preset: 0 }),
    text('state', label('lblState')),
    text('createTime', label('lblCreateTime')),
    text('createUser', label('lblCreateUser')),
    text('updateTime', label('lblUpdateTime')),
    text('updateUser', label('lblUpdateUser')),
  ]
  // They ask for nothing else that a record has.
  return fields as unknown as Field<T>[]
}
