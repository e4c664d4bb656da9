// A whole list screen from one object: call, tabs with badges, query panel, row, row actions, ticked rows.

export { exportButton, offerExport } from './exporting'
export { HeldQuery, type QueryOptions } from './heldQuery'
export { keptTabs } from './keptTabs'
export { byContent, ListScreen, type ListScreenOptions, type ListTab } from './listScreen'
export { offerScreens } from './moreScreens'
export { given, type Query } from './query'
export {
  actionButtons,
  type Deletion,
  deleteAction,
  type RowAction,
  swipeItem,
} from './rowActions'
export type { Ticks } from './tickBar'
export { type StateChange, updateState } from './updateState'
