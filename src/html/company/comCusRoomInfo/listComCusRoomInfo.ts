// The types of rooms that a hotel has.
import { ListScreen } from '#blocks/list'
import type { ComCusRoomInfo } from '#business/rooms'
import { addToTitleBar, html, icon, nothing } from '#kit'
import { fact, initWindowReady, openWindow, t, UrlParam } from '#runtime'

const text = (key: string) => t(`comCusRoomInfo.${key}`)

initWindowReady({
  plusReady() {
    // The hotel's id is needed twice: to limit the list to its rooms, and in the address of the
    // add button, so that a new type is filed for the same hotel.
    const cusComId = UrlParam.param('cusComId')
    addToTitleBar(
      html`<button
        type="button"
        url="html/company/comCusRoomInfo/addComCusRoomInfo.html?cusComId=${cusComId}"
        aria-label=${t('common.btnAdd')}
      >${icon('plus')}</button>`,
    )
    new ListScreen<ComCusRoomInfo>({
      url: '/company/comCusRoomInfo/ajax/loadComCusRoomInfoList',
      params: { cusComId },
      // A missing number of rooms or beds is shown as 0, while a missing `deptName` leaves out its
      // whole line.
      row: ({ typeName, roomQty, bedQty, deptName }) =>
        html`<div>
          <h3>${typeName}</h3>
          <p>${fact(text('lblTotal'), roomQty ?? 0)}</p>
          <p>${fact(text('lblBeds'), bedQty ?? 0)}</p>
          ${deptName ? html`<p>${fact(text('lblFloor'), deptName)}</p>` : nothing}
        </div>`,
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          // Only the id of the room type is handed on, not the hotel's.
          tap: () => openWindow(`/html/company/comCusRoomInfo/editComCusRoomInfo.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/company/comCusRoomInfo/ajax/updateState',
        // One id still goes out as an array, so type 5 is sent as `{ id: [5] }`.
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})
