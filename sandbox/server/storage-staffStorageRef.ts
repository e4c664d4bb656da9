// /storage/staffStorageRef/…: who keeps a storage.
import { keeperOf } from '../world/storing'
import { type Calls, ok, type Request, refuse, save } from './call'

/** The storage that is asked about, if it is the company's own. */
const storageOf = ({ params, staff, world }: Request) => {
  // Storages that are unknown, inactive or another company's all come out as undefined, so callers
  // need one test only.
  const storage = world.storages.get(params.text('storageId'))
  return storage?.comId === staff.comId && storage.state === 1 ? storage : undefined
}

export const staffStorageRef: Calls = {
  '/storage/staffStorageRef/loadStaffStorageRefList': (request) => {
    const { world } = request
    const storage = storageOf(request)
    if (!storage) return refuse('仓库不存在！')
    const keepers = world.keepers.where(
      (each) => each.storageId === storage.storageId && each.state === 1,
    )
    return ok(
      keepers.map((keeper) => {
        // The assertion relies on every keeper's `staffId` having a person in the world; without
        // one, the whole list would fail.
        const { nickname, loginName } = world.people.get(keeper.staffId)!
        return { ...keeper, nickname, loginName }
      }),
    )
  },

  '/storage/staffStorageRef/saveStaffStorageRefList': save((request) => {
    const { params, world } = request
    const storage = storageOf(request)
    if (!storage) return refuse('仓库不存在！')
    const { storageId } = storage
    // This only adds keepers. Those who are not named in the request stay, and are removed one at
    // a time by `updateState`.
    for (const staffId of params.split('staffId').map(Number)) {
      // Whoever keeps the storage already is passed over, so that sending the same list twice
      // makes no second record.
      if (keeperOf(world, storageId, staffId)) continue
      world.keepers.add({ storageId, staffId, state: 1 })
    }
    return ok()
  }),

  '/storage/staffStorageRef/updateState': save(({ params, staff, world }) => {
    const keeper = world.keepers.get(params.list('id')[0])
    // The request names just the keeper's record, so the company is checked by way of the storage
    // it belongs to.
    if (world.storages.get(keeper?.storageId)?.comId !== staff.comId) {
      return refuse('记录不存在！')
    }
    // The record stays in the table; the list above leaves it out because it asks for state 1.
    keeper!.state = 3
    return ok()
  }),
}
