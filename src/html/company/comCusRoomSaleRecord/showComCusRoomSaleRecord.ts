// How many rooms of a type were occupied on one day, as it is stored.
import { RecordView } from '#blocks/recordScreen'
import { roomSaleFields } from '#business/rooms/fields'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: roomSaleFields(),
      load: '/company/comCusRoomSaleRecord/ajax/loadComCusRoomSaleRecord',
    })
  },
})
