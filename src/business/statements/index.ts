// Statements: what a washing company bills a customer month by month.
export {
  type BillSnapshot,
  type CustomerBill,
  lastMonth,
  type UnitBills,
  type WashingBills,
} from './monthlyBill'
export type {
  DeptStatement,
  RepInfo,
  ReportInfo,
  Signature,
  StatementAnswer,
  StatementDay,
  StatementLine,
} from './statement'
