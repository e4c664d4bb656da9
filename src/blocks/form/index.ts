// Fields that are chosen (`…Into` fill fields of a screen's .html, `…Row` are drawn), short forms and what is wrong in them.
export {
  choiceRow,
  chosenRow,
  customerRow,
  dateRangeRow,
  dateRow,
  fieldValue,
  pickDateInto,
  pickDeptInto,
  pickerRow,
  pickInto,
  put,
} from './chosenFields'
export { tellFault } from './faults'
export { FormSheet, noteField } from './formSheet'
