// The form with which a distributor is registered.
export { copyForm, editForm, registrationForm } from './distributorForm'
