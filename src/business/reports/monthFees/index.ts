// The fees of this month, day by day: for the washing company, for its customer, and the form that exports any period.
export { exportForm } from './exportForm'
export { customerFees, monthOutput, ownFees } from './screens'
