// /storage/storageProductInventory/…: how much linen lies in a storage, and how much customers have.
import { countGoods, countOfCustomer } from '../world/inventory'
import { type Calls, ok, page, refuse } from './call'

export const storageProductInventory: Calls = {
  '/storage/storageProductInventory/ajax/loadStorageProductInventoryList': (request) => {
    const { params, staff, world } = request
    const storageInfo = world.storages.get(params.text('storageId'))
    if (storageInfo?.comId !== staff.comId) return refuse('仓库不存在！')
    return ok(page(countGoods(world, storageInfo.storageId), params), { extra: { storageInfo } })
  },

  '/storage/storageProductInventory/ajax/loadStorageProductInventoryListForCustomer': ({
    staff,
    world,
  }) => {
    const storageInfo = world.storages.find((each) => each.comId === staff.comId)
    return ok(countOfCustomer(world, staff.comId), { extra: { storageInfo } })
  },

  '/storage/storageProductInventory/ajax/loadCustomerInventory': ({ params, world }) => {
    const dept = params.number('cusDeptId')
    return ok(countOfCustomer(world, params.number('cusComId'), (cusDeptId) => cusDeptId === dept))
  },
}
