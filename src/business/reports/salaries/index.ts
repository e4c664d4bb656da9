// What staff earn with the linen that they collect and deliver.

export { type PayrollRow, payroll } from './payroll'
export type { ProductLine, SalaryDetail, SalaryReport } from './salary'
export { periodOf, salaryOf, wholeDates } from './salary'
