// The older storage menu.
import { showStorageMenu, storageEntries } from '#business/storages/menu'
import { initWindowReady } from '#runtime'

// Builds the entries with `isOld` set and shows them once the page is ready.
initWindowReady({ plusReady: () => void showStorageMenu(storageEntries({ isOld: true })) })
