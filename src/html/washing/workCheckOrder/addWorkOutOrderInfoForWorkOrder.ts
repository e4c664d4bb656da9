// Whoever packs for a customer here delivers it, too, perhaps with others.
import { fieldValue, pickerRow } from '#blocks/form'
import {
  linesOf,
  Packing,
  ReadPacks,
  readTip,
  shortColumns,
  slipPrinting,
} from '#business/dispatch/packing'
import { loadCustomerProducts } from '#business/products'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'
import { findPosition } from '#runtime/services'

let gps: string | undefined

initWindowReady({
  plusReady() {
    new Packing({
      source: (place, events) => new ReadPacks(place, events),
      opens: 'all',
      loadProducts: loadCustomerProducts,
      columns: shortColumns,
      more: {
        view: () =>
          html`<section class="card">
            ${pickerRow({
              kind: 'staff',
              label: t('addWorkOutOrderInfoForWorkOrder.lblAssist'),
              key: 'assistId',
              name: 'assistName',
              isMultiple: true,
            })}
          </section>`,
        fields: ['assistId', 'assistName'],
      },
      below: () => readTip(),
      url: '/washing/workOutOrderInfo/ajax/saveWorkOutOrderInfoForWorkOrder',
      order: (packs) => ({
        assistId: fieldValue('assistId'),
        assistName: fieldValue('assistName'),
        gps,
        workOutOrderDetailList: linesOf(packs),
      }),
      stored: slipPrinting('workOrderPrintFlag', linesOf, { largeCustomer: false }),
      list: '/html/washing/workCheckOrder/listWorkOutOrderInfo.html',
    })
    findPosition((found) => {
      gps = found
    })
  },
})
