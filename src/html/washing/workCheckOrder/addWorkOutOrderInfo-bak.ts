// An older way to send clean linen out: packs are known by the numbers that stand on them.
import { linesOf, Packing } from '#business/dispatch/packing'
import { loadCustomerProducts } from '#business/products'
import { initWindowReady } from '#runtime'
import { NumberedPacks } from './numberedPacks'
import { printsNumbers } from './numberSlips'

initWindowReady({
  plusReady() {
    let packs: NumberedPacks
    new Packing({
      source(place, events) {
        packs = new NumberedPacks(place, events)
        return packs
      },
      hasNoDepts: true,
      loadProducts: ({ cusComId }) => loadCustomerProducts({ cusComId }),
      columns: (_, { cusComId }) => packs.columns(cusComId),
      url: '/washing/workOutOrderInfo/ajax/saveWorkOutOrderInfo',
      order: (packs) => ({ workOutOrderDetailList: linesOf(packs) }),
      stored: printsNumbers(),
      list: '/html/washing/workCheckOrder/listWorkOutOrderInfo.html',
    })
  },
})
