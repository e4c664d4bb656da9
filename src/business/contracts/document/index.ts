// What was signed, or is to be signed, as a document.
export { sheetActions, sheetRows } from './sheetActions'
