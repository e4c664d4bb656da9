// The storages of washing companies, and what hotels see of their linen.
import { showStorageMenu, storageEntries } from '#business/storages/menu'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void showStorageMenu(storageEntries()) })
