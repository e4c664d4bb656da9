// Lists of work orders, and paying several at once.
export { payBatch, workOrderWatch } from './payBatch'
export { batchPayment } from './payment'
export {
  approvalTabs,
  cancellation,
  orderKey,
  orderTypeRow,
  sourceTypeRow,
  staffOrderList,
  type WorkOrderRow,
  withOrder,
  workerRow,
  workOrderRow,
} from './staffList'
