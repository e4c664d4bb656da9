// The menus from which people go about their storages.
export { makerEntries } from './maker'
export { showStorageHome } from './storageHome'
export { storageEntries } from './washing'
