// A supply order for the maker's storekeepers: how many of what go where, and no amounts.
import { deliver, orderRows, progress, purchaseView } from '#business/supplyOrders/view'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    purchaseView((reload) => ({
      fields: [
        orderRows.id(),
        orderRows.buyer(t('showFacOrder.lblBuyer')),
        orderRows.payType(),
        orderRows.useChip(),
        orderRows.createTime(),
        progress(reload),
        orderRows.goods(),
        orderRows.totalQty(),
        ...orderRows.contact(),
      ],
      actions: [deliver(() => true)],
    }))
  },
})
