// Larger pieces that screens share. `src/html/dev/blocks.html` shows them with sample data.

/** Fields that are chosen: `…Into` fill fields of a screen's .html, `…Row` are drawn, as in a query panel. */
export * from './chosenFields'
/** A whole list screen from one object: call, tabs with badges, query panel, row, row actions, ticked rows. */
export { ListScreen, type ListScreenOptions, type ListTab, type RowAction } from './list/listScreen'
export type { BatchAction, Ticks } from './list/tickBar'
/** A telephone number as a link. */
export { phoneLink } from './phone'
/** Lists of work orders for the washing company's staff. */
export * from './workOrder/staffList'
