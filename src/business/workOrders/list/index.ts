// Lists of work orders, and paying several at once.
export { batchPayment, paymentTag } from './payment'
export {
  approvalTabs,
  orderTypeRow,
  sourceTypeRow,
  staffOrderList,
  type WorkOrderRow,
  withOrder,
  workerRow,
  workOrderRow,
} from './staffList'
