// The rows in which lists show delivery notes, and how one is deleted there.
export { noteDeletion } from './deletion'
export { noteRow } from './noteRow'
