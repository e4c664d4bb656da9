// The older storage menu.
import { showStorageHome, storageEntries } from '#business/storages/home'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void showStorageHome(storageEntries({ isOld: true })) })
