// Maps: choosing a position, and showing one.
export { answerPosition, type PickerMap, pickOnMap } from './pick'
export { showOnMap } from './show'
