// Marketing messages: what a washing company sends out to win customers.
export type { AdvInfo } from './advInfo'
export { advInfoFields, sentLists } from './fields'
export { advRow } from './row'
