// A screen that is a report: a table that is loaded as a whole, searched, and kept as a spreadsheet.

export { bandsBy } from './bands'
export { reportCards } from './reportCards'
export { ReportScreen } from './reportScreen'
export { type Report, type ReportColumn, reportTable } from './reportTable'
