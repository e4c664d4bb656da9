// A long list under its letters, with a search field.
export { LetterList, type LetterListOptions } from './letterList'
