// How the platform divides what companies are paid: who receives a part of it, and payments that still wait for it.
export type { FinDistributionCompanyRef } from './receiver'
export { receiverFields, receiverViewFields } from './receiverFields'
export type { SplitLine, UnsharedPayment } from './unshared'
