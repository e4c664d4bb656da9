// Rows by days of a month, as columns of a report table.
export { byDay, type DayEntry, dayColumns, withMark } from './dayGrid'
