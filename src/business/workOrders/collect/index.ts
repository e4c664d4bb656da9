// Collecting soiled linen by its chips, and the receipts for it.
export { chipOrderRepeats } from './chipOrderRepeats'
export { Collection, type Owner } from './collection'
export { collectReceipts } from './collectReceipts'
export { chooseKnownCustomer } from './knownCustomers'
export { linenAsSeen } from './linenAsSeen'
export { printSaved } from './printSaved'
export { alreadyInView, readLinenView } from './readLinen'
