// Picker screens, which other screens show in a dialog to have something chosen.
export { listPicker } from './listPicker'
export { pagedPicker } from './pagedPicker'
export { pinButton } from './pin'
