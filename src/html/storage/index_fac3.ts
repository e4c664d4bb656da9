// The makers' menu with three entries to a row.
import { makerEntries, showStorageMenu } from '#business/storages/menu'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void showStorageMenu(makerEntries('thirds')) })
