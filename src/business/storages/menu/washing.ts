// What washing companies do in their storages, and hotels with the linen they use. Roles make no difference here: whoever
// may come this far sees what the company's type has.
import type { EntryGroup } from '#blocks/menu'
import { appRuntime } from '#host'
import { icon } from '#kit'
import { isAdministrator, t } from '#runtime'
import { chipsCount, inOutCount, type StorageCounts, transferIn, transferOut } from './entries'

/**
 * Leaving out the options, or isOld alone, gives the newer menu; the empty default object keeps
 * storageEntries() from failing when it takes them apart.
 */
interface StorageEntryOptions {
  /** The older menu, three entries to a row, lacks the newest of them. */
  isOld?: boolean
}

/**
 * Works in two steps: the choice of menu is fixed once, and the returned function builds all
 * groups anew for every draw of showStorageMenu. So isAdministrator() and appRuntime() are asked
 * again each time, and their answers may change between draws. An inOrderCount of 3 becomes the
 * badge of the incoming transfers; the first draw passes {}, which leaves that badge undefined.
 */
export const storageEntries =
  ({ isOld = false }: StorageEntryOptions = {}) =>
  (counts: StorageCounts): EntryGroup[] => {
    // Both groups share this layout, so the older menu keeps three to a row in its reports as
    // well.
    const layout = isOld ? 'thirds' : 'tiles'
    // The shared transfer entries come with types 01 and 03. Here the types stand after the
    // spread, so that 01 alone replaces them; put before it, they would be overwritten and 03
    // would be back. With isOld the conditions of five entries turn false, the report group loses
    // type 02, and the entry for disabling chips has no types of its own. That entry still asks
    // for an administrator in either menu, whereas the reclaim check needs both an administrator
    // and the newer menu.
    return [
      {
        tint: 'water',
        layout,
        entries: [
          {
            text: t('storageIndex.btnStorageMgmt'),
            icon: icon('warehouse'),
            url: '/html/storage/storageInfo/listStorageInfo.html',
            types: ['01', '03'],
          },
          {
            text: t('storageIndex.btnReceive'),
            icon: icon('package-check'),
            url: '/html/company/contractOrderInfo/listContractOrderInfo_customer.html',
            types: ['01'],
          },
          {
            text: t('storageIndex.btnCusInv'),
            icon: icon('hotel'),
            url: '/html/storage/productOutOrder/showCusInventory.html',
            types: ['01'],
          },
          { ...transferOut(), types: ['01'] },
          { ...transferIn(counts), types: ['01'] },
          {
            text: t('storageIndex.btnCheckInv'),
            icon: icon('clipboard-check'),
            url: '/html/storage/stgCheckOrderInfo/listStgCheckOrderInfo.html',
            types: ['01'],
          },
          {
            text: t('storageIndex.btnRepair'),
            icon: icon('shopping-basket'),
            url: '/html/washing/workRepairOrderInfo/listRepairOrderInfo.html',
            types: ['01'],
            when: !isOld,
          },
          {
            text: t('storageIndex.btnDisableChips'),
            icon: icon('tag-x'),
            url: '/html/storage/productChipInfo/disableChips.html',
            types: isOld ? undefined : ['01'],
            when: isAdministrator(),
          },
          {
            text: t('storageIndex.btnChangeChips'),
            icon: icon('tag'),
            url: '/html/washing/workCheckOrder/updateChipProductId.html',
            types: ['01'],
            when: !isOld,
          },
          {
            text: t('storageIndex.btnReclaimCheck'),
            icon: icon('shield-check'),
            url: '/html/washing/reclaimCheck/addReclaimCheck.html',
            types: ['01'],
            when: !isOld && isAdministrator(),
          },
          {
            text: t('storageIndex.btnBindQrCode'),
            icon: icon('qr-code'),
            url: '/html/sys/sysQrCode/bindSysQrCode.html',
            when: !isOld && !!appRuntime(),
          },
        ],
      },
      {
        title: t('storageIndex.grpReport'),
        tint: 'leaf',
        layout,
        types: isOld ? ['01', '03'] : ['01', '02', '03'],
        entries: [
          inOutCount(),
          {
            text: t('storageIndex.btnChipsFlow'),
            icon: icon('route'),
            url: '/html/report/report/chips/showChipsFlowList.html',
            types: ['01'],
          },
          chipsCount(),
          {
            text: t('storageIndex.btnChipsRate'),
            icon: icon('repeat'),
            url: '/html/report/report/chips/showChipsRate.html',
            types: ['01'],
          },
          {
            text: t('storageIndex.btnChipsUsage'),
            icon: icon('chart-column'),
            url: '/html/report/report/chips/showChipsUsage.html',
            types: ['01'],
          },
          {
            text: t('storageIndex.btnNotUsed'),
            icon: icon('hourglass'),
            url: '/html/report/report/chips/showChipsNotUsed.html',
            types: ['01'],
          },
          {
            text: t('storageIndex.btnTimeout'),
            icon: icon('clock-exclamation-point'),
            url: '/html/report/report/chips/showTimeoutChip.html',
            types: ['01', '02'],
          },
          {
            text: t('storageIndex.btnNotOut'),
            icon: icon('factory'),
            url: '/html/report/report/chips/showCompanyNotOutChip.html',
            types: ['01', '02'],
            when: !isOld,
          },
        ],
      },
    ]
  }
