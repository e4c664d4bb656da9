// Deleting a record by merging it into another one of its kind, which the user chooses.
export { deleteByMerging, type Merging } from './merge'
