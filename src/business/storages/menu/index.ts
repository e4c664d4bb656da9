// The menus from which people go about their storages.
export { makerEntries } from './maker'
export { showStorageMenu } from './storageMenu'
export { storageEntries } from './washing'
