// The makers' menu with three entries to a row.
import { makerEntries, showStorageHome } from '#business/storages/home'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void showStorageHome(makerEntries('thirds')) })
