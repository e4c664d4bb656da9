// How the books are read and kept.
export { companyFlowFields } from './companyFlowFields'
export {
  billCheckFields,
  paidBillFields,
  paidOrderFields,
  rebateFields,
  transactionFields,
  transferFields,
} from './registerFields'
