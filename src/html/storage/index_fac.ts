// The storages of makers of linen.
import { makerEntries, showStorageHome } from '#business/storages/home'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void showStorageHome(makerEntries()) })
