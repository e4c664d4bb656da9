// Maps: choosing a position, and showing one.
export { answerPosition, type PickerMap, pickOnMap } from './pick'
export { mapButton, openPlace, placeButton } from './place'
export { showOnMap } from './show'
