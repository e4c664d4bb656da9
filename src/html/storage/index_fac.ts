// The storages of makers of linen.
import { makerEntries, showStorageMenu } from '#business/storages/menu'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void showStorageMenu(makerEntries()) })
