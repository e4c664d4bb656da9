// A type of room, as it is stored.
import { RecordView } from '#blocks/recordScreen'
import { roomFields } from '#business/rooms/fields'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView({
      fields: roomFields(),
      load: '/company/comCusRoomInfo/ajax/loadComCusRoomInfo',
    })
  },
})
