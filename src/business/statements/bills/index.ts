// What customers owe for a month, one row a customer: live, and as a bill check has kept it.
export { billColumns, billSummary, sumBills } from './bills'
