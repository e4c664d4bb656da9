// "手工入账": money that came in outside the system is booked for a bill, an instalment or a commission.
export { bookManually } from './manualPayment'
