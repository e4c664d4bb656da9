// Rows of fields that are filled in like a sheet of paper, many at a time and on a phone.
export { Grid, type GridColumn, type GridRow } from './grid'
export { nextField } from './steps'
