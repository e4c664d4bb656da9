// Choosing a position on a map, showing one, and the mark beside what has a place.
export { answerPosition, pickOnMap } from './pick'
export { mapButton, openPlace, placeButton } from './place'
export { showOnMap } from './show'
