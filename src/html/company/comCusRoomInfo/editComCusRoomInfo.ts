// Changes a type of room.
import { roomForm } from '#business/rooms/form'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // Passing `load` makes the shared room form start from a stored type; no `list` address is
    // given here.
    roomForm({
      load: '/company/comCusRoomInfo/ajax/loadComCusRoomInfo',
      save: '/company/comCusRoomInfo/ajax/updateComCusRoomInfo',
    })
  },
})
