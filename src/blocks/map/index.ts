// Maps: choosing a position, showing one, and the mark beside what has a place.
export { answerPosition, type PickerMap, pickOnMap } from './pick'
export { mapButton, openPlace, placeButton } from './place'
export { showOnMap } from './show'
