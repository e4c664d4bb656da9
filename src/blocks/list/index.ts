// A whole list screen from one object: call, tabs with badges, query panel, row, row actions, ticked rows.
export {
  type Deletion,
  ListScreen,
  type ListScreenOptions,
  type ListTab,
  type RowAction,
} from './listScreen'
export type { Ticks } from './tickBar'
export { type StateChange, updateState } from './updateState'
