// Larger pieces that screens share. `src/html/dev/blocks.html` shows them with sample data.

/** Reading linen chips: device, count and buttons. */
export { ChipReader, type ChipReaderOptions } from './chipReader'
/** Fields that are chosen: `…Into` fill fields of a screen's .html, `…Row` are drawn, as in a query panel. */
export * from './chosenFields'
/** The viewer of the server's PDF documents. */
export * from './document'
/** Short forms tell what is wrong beneath the field. */
export { tellFault } from './faults'
/** A small form in a sheet that keeps what is typed. */
export { FormSheet, noteField } from './formSheet'
/** Home menus: `openHome` with what differs by company type. */
export * from './home'
/** A long list under its letters, with a search field. */
export { LetterList, type LetterListOptions } from './letterList'
/** The lines of a record: head in view, numbers below each other, sums. */
export { type Column, lineTable, type TableOptions } from './lineTable'
/** A whole list screen from one object: call, tabs with badges, query panel, row, row actions, ticked rows. */
export { ListScreen, type ListScreenOptions, type ListTab, type RowAction } from './list/listScreen'
export type { BatchAction, Ticks } from './list/tickBar'
/** Choosing a position on a map, showing one, and the mark beside what has a place. */
export * from './map'
/** The entries of a menu screen in their groups, each telling who sees it. */
export { drawMenu, type Entry, type EntryGroup } from './menu'
/** Passwords are sent as their digest. */
export { changePassword, digest } from './password'
/** A telephone number as a link. */
export { phoneLink } from './phone'
/** Pictures of a record, shown or taken. */
export * from './photos'
/** What picker screens are made of. */
export * from './picker'
/** Paper receipts, and the printer with its dialog. */
export * from './receipt'
/** A record in view: rows of label and value, figures side by side. */
export { figures, recordRow } from './recordRows'
/** The camera looking for a code. */
export { scan } from './scanner'
/** The button that sends a code to a phone, with its wait. */
export { initSmsCode, type SmsCodeOptions } from './smsCode'
/** Buttons that a script adds to the title bar. */
export { addToTitleBar } from './titleBar'
/** Deciding on submitted work orders. */
export { type Decision, decide } from './workOrder/approval'
/** Work orders written by hand with lines that are read by their chips. */
export { ChipOrderForm } from './workOrder/chipOrderForm'
/** Receipts for linen that is collected. */
export * from './workOrder/collectReceipts'
/** A saved work order that is corrected. */
export { CorrectionForm, type CorrectionOptions } from './workOrder/correctionForm'
/** One work order for the hotel it was recorded for. */
export * from './workOrder/customerOrder'
/** Confirming that deliveries have arrived. */
export * from './workOrder/delivery'
/** The collect entry leads to the form that was used last. */
export { rememberForm } from './workOrder/lastForm'
/** Work orders written by hand. */
export { OrderForm } from './workOrder/orderForm'
/** The receipt of a saved order. */
export { orderReceipt } from './workOrder/orderReceipt'
/** The whole screen of one work order for the washing company's staff. */
export { OrderScreen, type OrderScreenOptions } from './workOrder/orderScreen'
/** One work order in view, whole or piece by piece. */
export * from './workOrder/orderView'
/** How work orders are paid: a tag that tells, and ticks and dialog by which a list's unpaid ones are paid together. */
export * from './workOrder/payment'
/** After the save of an order that is printed. */
export { printSaved } from './workOrder/printSaved'
/** Linen read by its chips, sorted by customer. */
export * from './workOrder/readLinen'
/** Dispatch orders that are taken out to their customer. */
export { openSending, type SendingOptions } from './workOrder/sending'
/** Lists of work orders for the washing company's staff. */
export * from './workOrder/staffList'
/** Orders that wait to be submitted by another department. */
export { WaitingOrders, type WaitingOrdersOptions } from './workOrder/waitingOrders'
