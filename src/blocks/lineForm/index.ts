// Lines of a record that are entered: chosen from a picker, then counted or priced.
export { type LineColumn, LineForm, type LineFormOptions, numbered } from './lineForm'
