// The rooms of hotels.
export type * from './room'
