// Picker screens, which other screens show in a dialog to have something chosen.
export { type ListPickerOptions, listPicker } from './listPicker'
export { type PagedPickerOptions, pagedPicker } from './pagedPicker'
export { pinButton } from './pin'
export { productRow } from './productRow'
