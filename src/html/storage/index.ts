// The storages of washing companies, and what hotels see of their linen.
import { showStorageHome, storageEntries } from '#business/storages/home'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void showStorageHome(storageEntries()) })
