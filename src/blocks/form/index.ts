// Fields that are chosen (`…Into` fill fields of a screen's .html, `…Row` are drawn), records marked in a sheet, short
// forms and what is wrong in them.

export { type ChoiceSheetOptions, openChoices } from './choiceSheet'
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
export { type FieldRow, type RowField, tells, toldBy } from './rowFields'
export { wantsNext } from './wantsNext'
