// What a washing company bills a customer for a period within one month, and what the server tells of it.
import type { CusRef } from '#business/companies'
import type { OrderInfo } from '#business/payments'
import { type Answer, addAmounts } from '#runtime'

/** One making: the statements of all customers, or of one. */
export interface ReportInfo {
  reportId: number
  comId: number
  startDate: string
  endDate: string
  cusComName: string
  totalAmount: number
  createTime: string
  nickname: string
}

export interface RepInfo {
  repId: number
  reportId: number
  /** The washing company. */
  comId: number
  comName: string
  cusComId: number
  cusComName: string
  /** 0 for the whole customer. */
  cusDeptId: number
  /** 1 deliveries are billed, less what came back to be washed again; otherwise collections. */
  workOrderBillType: 0 | 1
  /** As the work orders come to. */
  totalAmount: number
  /** What is to be paid; the washing company can change it until it sends the statement. */
  realAmount: number
  realAmountNote: string
  note: string
  /** 1 once the customer can see it. */
  sendState: 0 | 1
  /** 1 paid, 2 in part. */
  payState: 0 | 1 | 2
}

export interface StatementDay {
  orderDate: string
  cnt: number
  /** Came back to be washed again. */
  backCnt?: number
}

export interface StatementLine {
  productName: string
  /** 0 counted by hand, otherwise by chips. */
  sourceType: number
  productPrice: number
  /** A list of `StatementDay` as JSON. */
  statisticsContent: string
}

export interface Signature {
  /** A picture as a data address. */
  content: string
  signCname: string
  createTime: string
  staffId: number
}

/** The statement of a department, or of a customer that has none. */
export interface DeptStatement {
  repInfo: RepInfo
  datas: StatementLine[]
  signList?: Signature[]
}

/** What the calls for one statement answer; the statements of its departments stand in `datas` or in `data`. */
export interface StatementAnswer extends Answer<Record<string, DeptStatement> | undefined> {
  datas?: Record<string, DeptStatement>
  reportInfo?: ReportInfo
  cusInfo?: Pick<RepInfo, 'comId' | 'comName' | 'sendState' | 'realAmountNote'>
  signList?: Signature[]
  orderInfo?: OrderInfo
  cusRef?: CusRef
}

/** The statements of the departments, in the order of their keys. */
export const partsIn = ({ datas, data }: StatementAnswer): DeptStatement[] =>
  Object.values(datas ?? data ?? {}).filter((part) => part?.repInfo)

/** What they come to together. */
export const sumOf = (parts: DeptStatement[], field: 'totalAmount' | 'realAmount'): number =>
  addAmounts(parts.map(({ repInfo }) => repInfo[field]))

/** Of all its departments together. */
export function amountsIn(answer: StatementAnswer) {
  const parts = partsIn(answer)
  return {
    totalAmount: sumOf(parts, 'totalAmount'),
    realAmount: sumOf(parts, 'realAmount'),
    realAmountNote: answer.cusInfo?.realAmountNote ?? '',
  }
}
