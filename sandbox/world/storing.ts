// Who keeps the storages of the sample world.
import type { StaffStorageRef, StorageInfo } from '#business/storages'
import type { Linen } from './linen'
import type { Delivering } from './notes'
import type { People } from './people'
import { changeLoose, type Receipts } from './receipts'
import { Table } from './table'
import type { Transfers } from './transfers'

/** Names are told by the person's own record. */
type Keeper = Omit<StaffStorageRef, 'nickname' | 'loginName'>

export interface Storing {
  keepers: Table<Keeper, 'id'>
}

/**
 * Gives the first storage of the laundry and of the maker up to two keepers: active members with
 * the warehousing role, in the order of the table. A company with such members must have a
 * storage, as `main` is read without a check.
 */
export function makeStoring({ cast, members }: People, linen: Linen): Storing {
  const keepers = new Table<Keeper, 'id'>('id', 1201)
  for (const { comId } of [cast.laundry, cast.maker]) {
    const [main] = linen.storages.where((each) => each.comId === comId)
    const staff = members.where(
      (each) => each.comId === comId && each.state === 1 && each.roles.includes('ROLE_WAREHOUSING'),
    )
    for (const { staffId } of staff.slice(0, 2)) {
      keepers.add({ storageId: main!.storageId, staffId, state: 1 })
    }
  }
  return { keepers }
}

/** One storage becomes part of another, with its linen, its keepers and whatever is on its way there. */
export function mergeStorage(
  world: Linen & Storing & Receipts & Delivering & Transfers,
  old: StorageInfo,
  into: StorageInfo,
) {
  const { storageId, storageName } = into
  const isOld = (id: number) => id === old.storageId
  for (const chip of world.chips.where((each) => isOld(each.storageId))) chip.storageId = storageId
  // Loose linen is a quantity per product, so it is booked on the target through `changeLoose`.
  // The old row then goes, or the pieces would be counted twice.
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
  // Whoever keeps the target already has the old entry retired instead of moved, so that nobody is
  // listed twice. A moved entry counts at once for the entries after it.
  for (const keeper of world.keepers.where((each) => isOld(each.storageId))) {
    if (keeperOf(world, storageId, keeper.staffId)) keeper.state = 3
    else keeper.storageId = storageId
  }
  // Both ends are tested on their own: a transfer between the two storages ends up with the target
  // at either end.
  for (const transfer of world.transfers.rows) {
    if (isOld(transfer.outStorageId)) {
      Object.assign(transfer, { outStorageId: storageId, outStorageName: storageName })
    }
    if (isOld(transfer.inStorageId)) {
      Object.assign(transfer, { inStorageId: storageId, inStorageName: storageName })
    }
  }
  // The record stays in the table with state 3, so `old` and `into` have to be different storages.
  old.state = 3
}

/**
 * Retired entries don't count; without an active one the result is undefined.
 */
export const keeperOf = ({ keepers }: Storing, storageId: number, staffId: number) =>
  keepers.find(
    (each) => each.storageId === storageId && each.staffId === staffId && each.state === 1,
  )
