// /storage/storageInfo/…: the storages of a company.
import { mergeStorage } from '../world/storing'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import type { Params } from './params'

/**
 * Lets a company list, add, change and merge its storages, and counts the transfers on their way
 * to them. Single storages are found among those that `own` gives, so an inactive one or another
 * company's is treated as missing. Only the three fields read here are taken from a request, which
 * keeps it from changing the company or the state.
 */
const read = (params: Params) => ({
  storageName: params.text('storageName'),
  address: params.text('address'),
  description: params.text('description'),
})

/** Companies see their own storages only. */
const own = ({ world, staff }: Request) =>
  world.storages.where((storage) => storage.comId === staff.comId && storage.state === 1)

/**
 * `field` names the parameter that holds the id, because a merge has to find two storages in one
 * request.
 */
const find = (request: Request, field = 'storageId') => {
  const id = request.params.number(field)
  return own(request).find((storage) => storage.storageId === id)
}

const missing = () => refuse('仓库不存在！')

export const storageInfo: Calls = {
  '/storage/storageInfo/ajax/loadStorageInfoList': (request) =>
    ok(page(own(request), request.params)),

  '/storage/storageInfo/ajax/loadStorageInfo': (request) => {
    const storage = find(request)
    return storage ? ok(storage) : missing()
  },

  '/storage/storageInfo/ajax/saveStorageInfo': save(({ params, staff, world }) =>
    ok(world.storages.add({ ...read(params), comId: staff.comId, state: 1 })),
  ),

  '/storage/storageInfo/ajax/updateStorageInfo': save((request) => {
    const storage = find(request)
    // `Object.assign` changes the stored record itself and returns it, so the answer shows the new
    // values.
    return storage ? ok(Object.assign(storage, read(request.params))) : missing()
  }),

  '/storage/storageInfo/ajax/updateState': save((request) => {
    const [old, into] = [find(request), find(request, 'id')]
    if (!old || !into) return missing()
    // With `storageId` and `id` both 7, the storage would be merged into itself, so this is
    // refused before `mergeStorage` is called.
    if (old === into) return refuse('新仓库与要删除的仓库不能一样！')
    mergeStorage(request.world, old, into)
    return ok()
  }),

  '/storage/storageInfo/loadStorageCountInfo': (request) => {
    const ids = own(request).map((storage) => storage.storageId)
    // Only transfers into the company's own active storages count; those that merely leave one do
    // not.
    const waiting = request.world.transfers.where(
      (each) => each.state === 1 && each.orderState === 1 && ids.includes(each.inStorageId),
    )
    return ok({ inOrderCount: waiting.length })
  },
}
