// Customers whom washing companies put on the booking platform, with their types of rooms.
export { discounts, hotelRowFields, hotelViewFields, roomFields, settleTypes } from './fields'
export { hotelForm } from './hotelForm'
