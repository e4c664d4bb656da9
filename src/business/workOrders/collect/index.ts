// Collecting soiled linen by its chips, and the receipts for it.
export { Collection, type Owner } from './collection'
export { collectReceipts } from './collectReceipts'
export { chooseKnownCustomer } from './knownCustomers'
export { printSaved } from './printSaved'
export { alreadyInView, readLinenView } from './readLinen'
