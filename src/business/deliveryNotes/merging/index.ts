// Several notes of a customer become one, with counts and prices put right.
export { showMergeForm } from './mergeForm'
