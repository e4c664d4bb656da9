// How much linen there is of each kind, in a storage or with a customer.
export type { CustomerCount, GoodsCount, StorageCount } from './counts'
export { countColumn, countTable, nameColumn, showInventory } from './inventory'
