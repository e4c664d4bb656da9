// Lists of work orders, and paying several at once.
export { payOnline, workOrderWatch } from './onlinePayment'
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
