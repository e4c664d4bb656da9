// Where the linen is that belongs to a storage, told by its chips.
import {
  countColumn,
  nameColumn,
  type StorageCount,
  showInventory,
} from '#business/storages/inventory'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    // Each column of counts has a sum. The last is also marked as stock, as the final column of
    // the customer's inventory is. The rows come from the server already counted, and nothing is
    // worked out here.
    showInventory<StorageCount>('/storage/productChipInfo/countStorageData', [
      nameColumn((row) => row.product_name),
      countColumn(t('storageProductInventory.lblChips'), (row) => row.total, { sum: true }),
      countColumn(t('storageProductInventory.lblNew'), (row) => row.notoutcnt, { sum: true }),
      countColumn(t('storageProductInventory.lblBack'), (row) => row.getcnt, { sum: true }),
      countColumn(t('storageProductInventory.lblCustomer'), (row) => row.cuscnt, {
        sum: true,
        isStock: true,
      }),
    ])
  },
})
