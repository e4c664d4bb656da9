// How purchases are being paid: a row for each order, a column for each month.
export { type ReportRow, reportMonths, reportOf } from './report'
export { reportTable } from './reportTable'
