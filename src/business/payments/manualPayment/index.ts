// "手工入账": money that came in outside the system is booked for a bill or an instalment.
export { bookManually } from './manualPayment'
