// Linen that was counted at a customer: how a count is shown, and approved.
export { approve, withdrawApproval } from './approval'
export { showStockCheck } from './checkView'
