// A customer gets more linen than it had: the order counts the pieces by product, and names its packs beside them.
import { fullColumns, kindsOf, Packing, ReadPacks, readTip } from '#business/dispatch/packing'
import { loadProductsToPack } from '#business/products'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new Packing({
      source: (place, events) => new ReadPacks(place, events),
      opens: 'owed',
      loadProducts: loadProductsToPack,
      columns: fullColumns,
      below: () => readTip(),
      url: '/washing/workRepairOrderInfo/ajax/saveWorkRepairOrderInfo',
      order: (packs) => ({
        workRepairOrderDetailList: kindsOf(packs),
        workRepairOrderChipRefList: packs.map(({ id }) => ({ checkOrderId: id })),
      }),
    })
  },
})
