// Changes a line of a room's linen, as it is stored.
import { RecordForm } from '#blocks/recordScreen'
import { roomLinenFields } from '#business/rooms/fields'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: roomLinenFields(),
      load: '/company/comCusRoomProductRef/ajax/loadComCusRoomProductRef',
      save: '/company/comCusRoomProductRef/ajax/updateComCusRoomProductRef',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
