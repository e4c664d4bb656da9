// Has the server fetch bookings from the platform now.
export { fetchForm } from './fetchForm'
