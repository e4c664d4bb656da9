// What the storage menus have in common.
import type { Entry } from '#blocks/menu'
import { icon } from '#kit'
import { t } from '#runtime'

/** How many things wait, by the name that the server gives each count. */
export interface StorageCounts {
  /** Transfers on their way to a storage of the user's company. */
  inOrderCount?: number | string
}

export const transferOut = (): Entry => ({
  text: t('storageIndex.btnTransferOut'),
  icon: icon('package-minus'),
  url: '/html/storage/storageTransferOrderInfo/listStorageTransferOrderInfo.html',
  types: ['01', '03'],
})

export const transferIn = ({ inOrderCount }: StorageCounts): Entry => ({
  text: t('storageIndex.btnTransferIn'),
  icon: icon('package-plus'),
  url: '/html/storage/storageTransferOrderInfo/listStorageTransferOrderInfoForInOrder.html',
  types: ['01', '03'],
  badge: inOrderCount,
})

export const inOutCount = (): Entry => ({
  text: t('storageIndex.btnInOutCount'),
  icon: icon('arrow-left-right'),
  url: '/html/report/storage/showStorageInOutReport.html',
  types: ['01', '03'],
})

export const chipsCount = (): Entry => ({
  text: t('storageIndex.btnChipsCount'),
  icon: icon('tags'),
  url: '/html/report/report/chips/showChipsInfo.html',
  types: ['01', '02', '03'],
})
