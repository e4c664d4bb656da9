// Sets right how many rooms were occupied, as it is stored.
import { RecordForm } from '#blocks/recordScreen'
import { roomSaleFields } from '#business/rooms/fields'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: roomSaleFields(),
      load: '/company/comCusRoomSaleRecord/ajax/loadComCusRoomSaleRecord',
      save: '/company/comCusRoomSaleRecord/ajax/updateComCusRoomSaleRecord',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
