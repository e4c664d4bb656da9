// A line of a room's linen, as it is stored.
import { RecordView } from '#blocks/recordScreen'
import { roomLinenFields } from '#business/rooms/fields'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: roomLinenFields(),
      load: '/company/comCusRoomProductRef/ajax/loadComCusRoomProductRef',
    })
  },
})
