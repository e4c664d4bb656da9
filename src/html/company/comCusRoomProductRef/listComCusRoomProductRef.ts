// The linen of all types of rooms, line by line as it is stored.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { ComCusRoomProductRef } from '#business/rooms'
import { roomLinenFields } from '#business/rooms/fields'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

initWindowReady({
  plusReady() {
    // One set of fields serves both the query and the rows: each field becomes a text box to
    // search by, so a field added to `roomLinenFields` can be searched for here at once. The row
    // is given `id` as its only named field.
    const fields = roomLinenFields()
    new ListScreen<ComCusRoomProductRef>({
      url: '/company/comCusRoomProductRef/ajax/loadComCusRoomProductRefList',
      queryTitle: t('comCusRoomProductRef.dlgQuery'),
      query: html`${fields.map(({ name, label }) => textRow({ name: name!, label }))}`,
      row: listRow(fields, 'id'),
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () =>
            openWindow(`/html/company/comCusRoomProductRef/editComCusRoomProductRef.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/company/comCusRoomProductRef/ajax/updateState',
        // The id is wrapped in an array, as the other deletions of room data do: 9 becomes `{ id:
        // [9] }`.
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})
