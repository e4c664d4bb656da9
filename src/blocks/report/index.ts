// A screen that is a report: a table that is loaded as a whole, searched, and kept as a spreadsheet.

export { bandsBy } from './bands'
export { type ReportPart, reportCards } from './reportCards'
export { type Query, ReportScreen, type ReportScreenOptions } from './reportScreen'
export { type Band, type Report, type ReportColumn, reportTable } from './reportTable'
