// The linen that a hotel has.
import {
  type CustomerCount,
  countColumn,
  nameColumn,
  showInventory,
} from '#business/storages/inventory'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    showInventory<CustomerCount>(
      '/storage/storageProductInventory/ajax/loadStorageProductInventoryListForCustomer',
      [
        nameColumn((row) => row.product_name),
        countColumn(t('storageProductInventory.lblInQty'), (row) => row.total_qty),
        countColumn(t('storageProductInventory.lblOutQty'), (row) => row.owe_count),
        countColumn(t('storageProductInventory.lblInvQty'), (row) => row.invqty, { isStock: true }),
      ],
    )
  },
})
