// Statements: what a washing company bills a customer month by month.
export type { BillSnapshot, CustomerBill, UnitBills, WashingBills } from './monthlyBill'
export type {
  DeptStatement,
  RepInfo,
  ReportInfo,
  Signature,
  StatementAnswer,
  StatementDay,
  StatementLine,
} from './statement'
