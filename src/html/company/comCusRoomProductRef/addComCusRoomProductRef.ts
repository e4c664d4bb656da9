// A new line of a room's linen, as it is stored.
import { RecordForm } from '#blocks/recordScreen'
import { roomLinenFields } from '#business/rooms/fields'
import { initWindowReady, t } from '#runtime'

/**
 * These names decide alone what must be filled in: `required` comes after the spread below, so it
 * overrides what `roomLinenFields` says, also to false for a field that isn't listed. The form for
 * changes keeps the fields' own setting.
 */
const required = ['roomId', 'productId', 'id', 'comId', 'cusComId', 'createTime']

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: roomLinenFields().map((field) => ({
        ...field,
        required: required.includes(field.name!),
      })),
      save: '/company/comCusRoomProductRef/ajax/saveComCusRoomProductRef',
      isJson: true,
      failure: t('common.msgSystemError'),
      list: '/html/company/comCusRoomProductRef/listComCusRoomProductRef.html',
    })
  },
})
