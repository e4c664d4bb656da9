// A company's storages, and from each of them the way to what lies in it, comes in and goes out.
import { ListScreen } from '#blocks/list'
import { deleteByMerging } from '#blocks/merge'
import type { StorageInfo } from '#business/storages'
import { html, icon } from '#kit'
import { openWindow, t } from '#runtime'
import './storageList.css'

interface StorageListOptions {
  /** The screens that list what came into a storage, and what went out. */
  receipts: string
  deliveries: string
  /** Whether to delete a storage, in other words than for other records. */
  question?: string
}

/**
 * The entries are built once and shared by all rows, while each row adds its own storage to their
 * addresses. The callbacks reach for the list only when somebody taps, by which time it has been
 * assigned.
 */
export function showStorageList({ receipts, deliveries, question }: StorageListOptions): void {
  // Each address must come without a query, receipts and deliveries too, since a row appends its
  // own "?". Storage 7 named "A&B" gives "?storageId=7&storageName=A%26B": the encoding keeps a
  // name with "&" or "=" from breaking the address apart.
  const entries = [
    {
      text: t('listStorageInfo.btnQueryInv'),
      sign: icon('boxes'),
      url: '/html/storage/storageProductInventory.html',
    },
    { text: t('listStorageInfo.btnIn'), sign: icon('package-plus'), url: receipts },
    { text: t('listStorageInfo.btnOut'), sign: icon('package-minus'), url: deliveries },
    {
      text: t('listStorageInfo.btnInvStaff'),
      sign: icon('users'),
      url: '/html/storage/storageInfo/listStorageStaff.html',
    },
  ]
  const list = new ListScreen<StorageInfo>({
    url: '/storage/storageInfo/ajax/loadStorageInfoList',
    key: ({ storageId }) => storageId,
    pageSize: 100,
    row: ({ storageId, storageName }) =>
      html`<div>
        <h2>${storageName}</h2>
        <div class="entry-grid storage-entries">
          ${entries.map(
            ({ text, sign, url }) =>
              html`<button type="button" url=${`${url}?${new URLSearchParams({ storageId: String(storageId), storageName })}`}>
                ${sign}<span>${text}</span>
              </button>`,
          )}
        </div>
      </div>`,
    actions: (storage) => [
      {
        text: t('common.btnEdit'),
        tap: () =>
          openWindow(
            `/html/storage/storageInfo/editStorageInfo.html?storageId=${storage.storageId}`,
          ),
      },
      { text: t('common.btnDelete'), danger: true, tap: () => remove(storage) },
    ],
  })

  // The records are read at the moment of the tap, so they are what the list holds then. The
  // refresh waits for the dialog's promise and follows whatever it resolves to; a rejection skips
  // it.
  async function remove(storage: StorageInfo) {
    await deleteByMerging({
      record: storage,
      records: list.records,
      id: ({ storageId }) => storageId,
      name: ({ storageName }) => storageName,
      url: '/storage/storageInfo/ajax/updateState',
      // The storage to delete goes as storageId, the one chosen in its place as id: merging 7 into
      // 9 sends { storageId: 7, id: 9 }. Swapped, the request would name the wrong storage.
      data: ({ storageId }, into) => ({ storageId, id: into.storageId }),
      title: t('listStorageInfo.dlgTitle'),
      tip: [t('listStorageInfo.txtDeleteTip'), t('listStorageInfo.txtNewStorageTip')],
      nothingChosen: t('listStorageInfo.msgNoProduct'),
      onlyOne: t('listStorageInfo.msgForbidDelete'),
      question,
      done: t('common.msgDeleteSuccess'),
    })
    list.refresh()
  }
}
