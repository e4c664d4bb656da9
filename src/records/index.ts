// The business records: their types, and the rules that belong to a record and not to a screen.
export * from './company'
export type * from './orderInfo'
export type * from './platform'
export type * from './product'
export type * from './storage'
export type * from './workOrder'
export * from './workOrderPayment'
export * from './workOrderRules'
