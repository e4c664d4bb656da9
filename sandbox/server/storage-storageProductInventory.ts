// /storage/storageProductInventory/…: how much linen lies in a storage, and how much customers have.
import { inAndOut } from '../world/inAndOut'
import { countGoods, countOfCustomer } from '../world/inventory'
import { type Calls, ok, page, type Request, refuse } from './call'
import { spreadsheet } from './download'

/**
 * Reports how much linen came in, went out and remains, by storage and by customer. The report on
 * screen and its spreadsheet both start from this function, so the same request gives both the
 * same figures. The other handlers count the present stock and do not look at the dates.
 */
function askedInAndOut({ params, staff, world }: Request) {
  const [from, to] = [params.text('startDate'), params.text('endDate')]
  const cusComId = params.number('cusComId')
  return inAndOut(world, {
    comId: staff.comId,
    cusComId,
    isWhole: !from && !to && !cusComId,
    // An empty `from` needs no test of its own, since every string is at least as great as an
    // empty one. An empty `to` does need one, as no date would be small enough to pass.
    isIn: (time) => time.slice(0, 10) >= from && (!to || time.slice(0, 10) <= to),
  })
}

export const storageProductInventory: Calls = {
  '/storage/storageProductInventory/ajax/loadStorageInventoryReport': (request) => {
    const { storages, kinds } = askedInAndOut(request)
    // The key joins product and sort, so product 405 with sort 2 is told under "405-2". The pair
    // has to be unique, because a later entry replaces an earlier one with the same key.
    const data = kinds.map(({ product, figures }) => [
      `${product.comProductId}-${product.sort}`,
      figures,
    ])
    const storageList = storages.map(({ storageId, storageName }) => ({ storageId, storageName }))
    return ok(Object.fromEntries(data), { extra: { storageList } })
  },

  '/storage/storageProductInventory/ajax/exportStorageInventoryReport': (request) => {
    const { storages, kinds } = askedInAndOut(request)
    // Each kind gives one row for each of its figures, and the storage's name is looked up by id
    // among the storages of the same report.
    const rows = kinds.flatMap(({ figures }) =>
      figures.map(({ storage_id, product_name, inqty, backqty, outqty, invqty }) => [
        storages.find(({ storageId }) => storageId === storage_id)!.storageName,
        product_name,
        inqty,
        backqty,
        outqty,
        invqty,
      ]),
    )
    // The headings stand in the same order as the values in the rows above, so a new column has to
    // be added in both places.
    return spreadsheet('出入库', [['仓库', '品类', '入库', '回收', '出库', '库存'], ...rows])
  },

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
    // The storage told here is simply the first one found for the company; the count itself does
    // not depend on it.
    const storageInfo = world.storages.find((each) => each.comId === staff.comId)
    return ok(countOfCustomer(world, staff.comId), { extra: { storageInfo } })
  },

  '/storage/storageProductInventory/ajax/loadCustomerInventory': ({ params, world }) => {
    const dept = params.number('cusDeptId')
    // The last argument limits the count to the department that was asked for.
    return ok(countOfCustomer(world, params.number('cusComId'), (cusDeptId) => cusDeptId === dept))
  },
}
