// How the books are read and kept.
export { companyFlowFields } from './companyFlow'
export {
  billCheckFields,
  paidBillFields,
  paidOrderFields,
  rebateFields,
  transactionFields,
  transferFields,
} from './registers'
