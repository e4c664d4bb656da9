// The menu of everything that is done in storages. It stands at once; what waits there is told a moment later.
import { drawMenu, type EntryGroup } from '#blocks/menu'
import { ajax, isOk } from '#runtime'
import type { StorageCounts } from './entries'

export async function showStorageMenu(
  entries: (counts: StorageCounts) => EntryGroup[],
): Promise<void> {
  const draw = (counts: StorageCounts) => drawMenu(document.querySelector('main')!, entries(counts))
  const count = async () => {
    const answer = await ajax<StorageCounts>({ url: '/storage/storageInfo/loadStorageCountInfo' })
    // A menu is as good without its counts.
    if (isOk(answer)) draw(answer?.data ?? {})
  }
  draw({})
  // Something that was waiting has been dealt with.
  window.addEventListener('reloadList', count)
  await count()
}
