// Rows by days of a month, as columns of a report table.
export { byDay, type DayCounts, type DayEntry, dayColumns, withMark } from './dayGrid'
