// What linen comes to that was counted day by day: its rows and columns in a report table.
export { type FeeRow, feeColumns, feeRow } from './fees'
