// What makers of linen do in their storages.
import type { EntryGroup } from '#blocks/menu'
import { icon } from '#kit'
import { t } from '#runtime'
import { chipsCount, inOutCount, type StorageCounts, transferIn, transferOut } from './entries'

/**
 * Takes the layout first and returns what showStorageMenu calls at every draw, with {} before the
 * server has answered. So it must be called even for the default tiles: makerEntries(), not
 * makerEntries. Only the entry for incoming transfers uses the counts.
 */
export const makerEntries =
  (layout: EntryGroup['layout'] = 'tiles') =>
  (counts: StorageCounts): EntryGroup[] => [
    {
      tint: 'water',
      layout,
      entries: [
        {
          text: t('storageIndex.btnInventoryMgmt'),
          icon: icon('warehouse'),
          url: '/html/storage/storageInfo/listStorageInfo_fac.html',
          types: ['01', '03'],
        },
        transferOut(),
        transferIn(counts),
      ],
    },
    {
      title: t('storageIndex.grpReport'),
      tint: 'leaf',
      layout,
      types: ['01', '03'],
      entries: [inOutCount(), chipsCount()],
    },
  ]
