// Linen that went missing with a work order, and the reports on it.
export { lostOrders, type OwedRow, owedColumns, owedQuery, owedText } from './owed'
