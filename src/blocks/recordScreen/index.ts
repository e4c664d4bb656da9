// The screens of a record from one table of fields: `RecordForm` makes or changes it, `RecordView` shows it, `listRow`
// is for its list.
export { deletion, type RecordAction } from './actions'
export { area, chosen, date, picked, place } from './chosen'
export { type Choice, choice, radio, ticks, toggle } from './coded'
export {
  advice,
  type Field,
  type FieldOptions,
  type FormPart,
  forgets,
  hiddenInput,
  leads,
  type OpenForm,
  part,
  section,
  unseen,
  type Values,
  warning,
} from './field'
export { listRow } from './listRow'
export { eachPicture, pictures } from './pictures'
export { RecordForm, type RecordFormOptions } from './recordForm'
export { RecordView } from './recordView'
export { type Patience, Suggestions, suggesting } from './suggesting'
export { amount, count, lines, secret, text } from './typed'
