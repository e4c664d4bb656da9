// The business records: their types, and the rules that belong to a record and not to a screen.
export type * from './company'
