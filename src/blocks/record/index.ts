// A record in view: rows of label and value, figures side by side, its lines as a table.
export { type Column, lineTable, shownValue, sumRow } from './lineTable'
export { phoneButton, phoneLink } from './phone'
export { type Fact, factLines, figures, plainLabel, recordRow } from './recordRows'
export { stepBar } from './steps'
