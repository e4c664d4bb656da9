// Lines of a record that are entered: each is about one thing, of which some is known and the rest is typed.
export { LineForm } from './lineForm'
export { type LineColumn, numbered } from './lineRows'
export { StoredLineForm } from './storedLineForm'
