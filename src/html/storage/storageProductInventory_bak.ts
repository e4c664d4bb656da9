// What came into a storage and went out, in an older way of counting.
import {
  countColumn,
  type GoodsCount,
  nameColumn,
  showInventory,
} from '#business/storages/inventory'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    showInventory<GoodsCount>(
      '/storage/storageProductInventory/ajax/loadStorageProductInventoryList',
      [
        nameColumn((row) => row.productName),
        countColumn(t('storageProductInventory.lblInQty'), (row) => row.totalQty),
        countColumn(t('storageProductInventory.lblUnknownIn'), (row) => row.unknownInQty),
        countColumn(t('storageProductInventory.lblOutQty'), (row) => row.outedQty),
        countColumn(
          t('storageProductInventory.lblInvQty'),
          // More can have been sent out than was ever booked in.
          ({ systemQty }) => (Number(systemQty) < 0 ? 0 : systemQty),
          { isStock: true },
        ),
        countColumn(t('storageProductInventory.lblFlowQty'), (row) => row.workCheckQty, {
          isStock: true,
        }),
      ],
    )
  },
})
