// A record in view: rows of label and value, figures side by side, its lines as a table, what was done about it.
export { type Column, lineTable, shownValue, sumRow } from './lineTable'
export { type LogEntry, logCard } from './log'
export { phoneButton, phoneLink } from './phone'
export { type Fact, factLines, figures, plainLabel, recordRow } from './recordRows'
export { stepBar } from './steps'
