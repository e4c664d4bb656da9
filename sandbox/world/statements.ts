// The statements that washing companies have made. What is done with them stands in `makeStatements.ts`.
import type { RepInfo, ReportInfo, Signature, StatementLine } from '#business/statements'
import { Table } from './table'

export type Own = Omit<RepInfo, 'totalAmount' | 'realAmount' | 'sendState' | 'payState'>

/** What one department owes, or a customer without departments. */
export interface Statement extends Own {
  totalAmount: number
  realAmount: number
  lines: StatementLine[]
  signList: Signature[]
  isSent: boolean
  /** What bills it; 0 while nothing is to be paid. */
  orderId: number
}

/** A customer with departments gets theirs together: this one has nothing of its own. */
export interface Cover extends Own {
  parts: number[]
}

export interface Statements {
  batches: Table<Omit<ReportInfo, 'totalAmount'>, 'reportId'>
  statements: Table<Statement | Cover, 'repId'>
}

export const noStatements = (): Statements => ({
  batches: new Table('reportId', 760001),
  statements: new Table('repId', 770001),
})
