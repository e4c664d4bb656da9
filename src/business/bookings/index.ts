// Hotel bookings made on a booking platform.
export type * from './booking'
