// Fields that are chosen (`…Into` fill fields of a screen's .html, `…Row` are drawn), short forms and what is wrong in them.
export {
  choiceRow,
  chosenRow,
  clearMark,
  customerRow,
  dateRangeRow,
  dateRow,
  fieldValue,
  type PickerKind,
  pick,
  pickDateInto,
  pickDeptInto,
  pickerRow,
  pickInto,
  put,
} from './chosenFields'
export { tellFault } from './faults'
export { FormSheet, noteField, textRow } from './formSheet'
