// Lists of bookings: what they are asked for, and what their rows tell.
export { bookingQuery } from './query'
export { bookingRow, bookingRowForPlatform, bookingView, isSettled } from './row'
