// The platform's and the companies' books: what was paid, by whom, and what it cost.
export type { FinCompanyFlowInfo } from './companyFlow'
export type {
  FinBillCheckInfo,
  FinFacOrderRebateInterestLog,
  FinTransferPayLog,
  PaidMonthlyBill,
  PaidOrder,
  TransactionLog,
} from './registers'
