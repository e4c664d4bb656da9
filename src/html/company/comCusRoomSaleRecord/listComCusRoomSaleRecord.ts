// How many rooms were occupied, day by day: for the hotel itself, or with `cusComId` for its washing company.
import { ListScreen } from '#blocks/list'
import type { ComCusRoomSaleRecord } from '#business/rooms'
import { addToTitleBar, html, icon } from '#kit'
import { fact, initWindowReady, t, UrlParam } from '#runtime'

const text = (key: string) => t(`comCusRoomSaleRecord.${key}`)

initWindowReady({
  plusReady() {
    // An absent id becomes an empty string, which does two things: the add button appears, as only
    // the hotel itself reports its rooms, and the list is asked for with an empty `cusComId`.
    const cusComId = UrlParam.param('cusComId') ?? ''
    if (!cusComId) {
      addToTitleBar(
        html`<button
          type="button"
          url="html/company/comCusRoomSaleRecord/addComCusRoomSaleRecord.html"
          aria-label=${t('common.btnAdd')}
        >${icon('plus')}</button>`,
      )
    }
    new ListScreen<ComCusRoomSaleRecord>({
      url: '/company/comCusRoomSaleRecord/ajax/loadComCusRoomSaleRecordList',
      params: { cusComId },
      // The heading is made from the day alone, so records of the same `saleDate` get the same
      // one.
      group: ({ saleDate }) => fact(text('lblSaleDate'), saleDate),
      // A record without a `qty` shows 0. The label is made without a value, so that the number
      // can stand beside it in bold.
      row: ({ typeName, qty }) =>
        html`<div>${fact(text('lblTypeName'), typeName)}</div>
          <div class="side">${fact(text('lblQty'))}<b class="amount">${qty ?? 0}</b></div>`,
    })
  },
})
