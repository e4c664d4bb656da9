// Statements: what a washing company bills a customer month by month.
export {
  type BillSnapshot,
  type CustomerBill,
  lastMonth,
  type UnitBills,
  type WashingBills,
} from './monthlyBill'
export { payTag } from './payTag'
export {
  amountsIn,
  type DeptStatement,
  partsIn,
  type RepInfo,
  type ReportInfo,
  type Signature,
  type StatementAnswer,
  type StatementDay,
  type StatementLine,
  sumOf,
} from './statement'
