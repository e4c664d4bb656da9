// Where linen is kept.
export type { StorageInfo } from './storage'
