// What a company needs to be paid through the platform: its application for an account at a payment channel, and the
// merchant numbers that come of it.
export type { ApplyState, PayMerchantApplyment } from './applyment'
export type { ComMerchantInfo } from './merchantNumber'
export type { MerchantBank } from './payBank'
