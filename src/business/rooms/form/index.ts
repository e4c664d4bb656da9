// The form for a type of room.
export { roomForm } from './roomForm'
