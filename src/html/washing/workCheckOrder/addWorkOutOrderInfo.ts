// Clean linen is sent out: packs are put together for a customer, to be taken over by a driver.
import {
  fullColumns,
  kindsOf,
  linesOf,
  Packing,
  ReadPacks,
  readTip,
  showRoomSales,
  slipPrinting,
} from '#business/dispatch/packing'
import { loadProductsToPack } from '#business/products'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new Packing({
      source: (place, events) => new ReadPacks(place, events),
      opens: 'owed',
      loadProducts: loadProductsToPack,
      columns: fullColumns,
      below: (cusComId) =>
        readTip(
          html`<button
            type="button"
            class="btn btn-small"
            id="btnShowRoomSaleData"
            @click=${() => showRoomSales(cusComId)}
          >${t('addWorkOutOrderInfo.btnShowRoomSaleData')}</button>`,
        ),
      url: '/washing/workOutOrderInfo/ajax/saveWorkOutOrderInfo',
      order: (packs) => ({ workOutOrderDetailList: linesOf(packs) }),
      stored: slipPrinting('workOutOrderPrintFlag', kindsOf),
      list: '/html/washing/workCheckOrder/listWorkOutOrderInfo.html',
    })
  },
})
