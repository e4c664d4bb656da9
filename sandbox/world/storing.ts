// Who keeps the storages of the sample world, and what moves between them.
import type { CompanyProductInfo } from '#business/products'
import type { StaffStorageRef, StorageInfo, StorageTransferOrderInfo } from '#business/storages'
import type { Calendar } from './calendar'
import type { Linen } from './linen'
import type { Delivering } from './notes'
import type { People } from './people'
import { changeLoose, type Receipts } from './receipts'
import { Table } from './table'

/** Names are told by the person's own record. */
type Keeper = Omit<StaffStorageRef, 'nickname' | 'loginName'>

export interface Storing {
  keepers: Table<Keeper, 'id'>
  transfers: Table<StorageTransferOrderInfo, 'id'>
}

export function makeStoring({ cast, members }: People, linen: Linen, calendar: Calendar): Storing {
  const keepers = new Table<Keeper, 'id'>('id', 1201)
  const transfers = new Table<StorageTransferOrderInfo, 'id'>('id', 1401)
  const transfer = (
    out: StorageInfo,
    into: StorageInfo,
    { comProductId, productName }: CompanyProductInfo,
    qty: number,
    orderState: StorageTransferOrderInfo['orderState'],
  ) =>
    transfers.add({
      outStorageId: out.storageId,
      outStorageName: out.storageName,
      inStorageId: into.storageId,
      inStorageName: into.storageName,
      sourceType: 0,
      orderState,
      orderStateName: ['待调出', '待入库', '已入库'][orderState]!,
      qty,
      note: '',
      createTime: calendar.time(transfers.rows.length % 5, '10:25:00'),
      state: 1,
      storageTransferOrderDetailList: [{ refProductId: comProductId, productName, qty }],
    })

  for (const { comId } of [cast.laundry, cast.maker]) {
    const [main, second] = linen.storages.where((each) => each.comId === comId)
    // Without chips, so that no piece that is read lies anywhere else than it says.
    const goods = linen.companyProducts.where((each) => each.comId === comId && each.workType === 1)
    transfer(main!, second!, goods[0]!, 40, 1)
    transfer(second!, main!, goods[1]!, 120, 1)
    transfer(main!, second!, goods[2]!, 30, 0)
    transfer(main!, second!, goods[1]!, 60, 2)
    const staff = members.where(
      (each) => each.comId === comId && each.state === 1 && each.roles.includes('ROLE_WAREHOUSING'),
    )
    for (const { staffId } of staff.slice(0, 2)) {
      keepers.add({ storageId: main!.storageId, staffId, state: 1 })
    }
  }
  return { keepers, transfers }
}

/** One storage becomes part of another, with its linen, its keepers and whatever is on its way there. */
export function mergeStorage(
  world: Linen & Storing & Receipts & Delivering,
  old: StorageInfo,
  into: StorageInfo,
) {
  const { storageId, storageName } = into
  const isOld = (id: number) => id === old.storageId
  for (const chip of world.chips.where((each) => isOld(each.storageId))) chip.storageId = storageId
  for (const pile of world.loose.where((each) => isOld(each.storageId))) {
    changeLoose(world, storageId, pile.productId, pile.qty)
    world.loose.remove(pile.id)
  }
  for (const receipt of world.receipts.where((each) => isOld(each.storageId))) {
    receipt.storageId = storageId
  }
  for (const note of world.notes.where((each) => isOld(each.storageId))) {
    Object.assign(note, { storageId, storageName })
  }
  for (const keeper of world.keepers.where((each) => isOld(each.storageId))) {
    if (keeperOf(world, storageId, keeper.staffId)) keeper.state = 3
    else keeper.storageId = storageId
  }
  for (const transfer of world.transfers.rows) {
    if (isOld(transfer.outStorageId)) {
      Object.assign(transfer, { outStorageId: storageId, outStorageName: storageName })
    }
    if (isOld(transfer.inStorageId)) {
      Object.assign(transfer, { inStorageId: storageId, inStorageName: storageName })
    }
  }
  old.state = 3
}

export const keeperOf = ({ keepers }: Storing, storageId: number, staffId: number) =>
  keepers.find(
    (each) => each.storageId === storageId && each.staffId === staffId && each.state === 1,
  )
