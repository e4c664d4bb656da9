// A new type of room of a hotel.
import { roomForm } from '#business/rooms/form'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const cusComId = UrlParam.param('cusComId')
    roomForm({
      save: '/company/comCusRoomInfo/ajax/saveComCusRoomInfo',
      list: `/html/company/comCusRoomInfo/listComCusRoomInfo.html?cusComId=${cusComId}`,
    })
  },
})
