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
    const sum = true
    showInventory<StorageCount>('/storage/productChipInfo/countStorageData', [
      nameColumn((row) => row.product_name),
      countColumn(t('storageProductInventory.lblChips'), (row) => row.total, { sum }),
      countColumn(t('storageProductInventory.lblNew'), (row) => row.notoutcnt, { sum }),
      countColumn(t('storageProductInventory.lblBack'), (row) => row.getcnt, { sum }),
      countColumn(t('storageProductInventory.lblCustomer'), (row) => row.cuscnt, {
        sum,
        isStock: true,
      }),
    ])
  },
})
