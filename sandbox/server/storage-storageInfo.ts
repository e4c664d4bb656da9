// /storage/storageInfo/…: the storages of a company.
import { type Calls, ok, page } from './call'

export const storageInfo: Calls = {
  '/storage/storageInfo/ajax/loadStorageInfoList': ({ params, staff, world }) => {
    const storages = world.storages.where(
      (storage) => storage.comId === staff.comId && storage.state === 1,
    )
    return ok(page(storages, params))
  },
}
