// The lists in which delivery notes are shown, their rows, and how a note is deleted there.
export { noteDeletion } from './deletion'
export { noteRow } from './noteRow'
export { driverOf, sentNoteAddress, sentNotes, sentNotesQuery } from './sentNotes'
