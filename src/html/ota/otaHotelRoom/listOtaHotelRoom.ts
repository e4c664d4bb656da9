// The types of rooms on the booking platform, as they are stored.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { OtaHotelRoom } from '#business/bookings'
import { roomFields } from '#business/bookings/hotels'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

// Lists the types of rooms, with a search form and rows that are both made from the same fields,
// and offers editing and deletion by id.
initWindowReady({
  plusReady() {
    // Shared by the search form and the rows, so a field added to roomFields turns up in both.
    // Each needs a name, since textRow is given it unchecked.
    const fields = roomFields()
    new ListScreen<OtaHotelRoom>({
      url: '/ota/otaHotelRoom/ajax/loadOtaHotelRoomList',
      queryTitle: t('otaRoom.dlgQuery'),
      query: html`${fields.map(({ name, label }) => textRow({ name: name!, label }))}`,
      row: listRow(fields, 'roomName'),
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/ota/otaHotelRoom/editOtaHotelRoom.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/ota/otaHotelRoom/ajax/updateState',
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})
