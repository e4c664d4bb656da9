// The storages of a company: their list, and the fields of their forms.
export { storageFields } from './storageFields'
export { showStorageList } from './storageList'
