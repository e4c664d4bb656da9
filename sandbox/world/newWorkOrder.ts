// A work order as it is when somebody has just handed it in, and its submission.
import type { CompanyInfo, CusRef } from '#business/companies'
import type { ProductInfo } from '#business/products'
import type { DeptInfo } from '#business/staff'
import type {
  SubmitOrder,
  WorkOrderDetail,
  WorkOrderInfo,
  WorkOrderLog,
  WorkOrderStaff,
} from '#business/workOrders'
import { cents } from './money'
import type { Person } from './people'

export interface WorkOrderLine extends WorkOrderDetail {
  /** What a piece costs, as it was agreed when it was written down; 0 as long as nothing is agreed. */
  washingPrice: number
}

export type WorkOrder = Omit<Required<WorkOrderInfo>, 'workOrderDetailList'> & {
  workOrderDetailList: WorkOrderLine[]
  /** The pieces it is about; none when it was written by hand. */
  chipCodes: string[]
  /** Those found when the linen was counted again: at check-in, or at the customer. None before that. */
  readCodes?: string[]
  /** It only charges for linen that came on a delivery note: nobody was owed it. */
  isFeeOnly?: true
}

export const asStaff = ({ staffId, nickname, loginName }: Person): WorkOrderStaff => ({
  staffId,
  nickname,
  loginName,
})

/** An entry that a person wrote, or the system. */
export const logEntry = (
  createTime: string,
  who: Person | undefined,
  note: string,
  { deptName = '', gps = '' } = {},
): WorkOrderLog => ({
  createTime,
  deptName,
  nickname: who?.nickname ?? '',
  loginName: who?.loginName ?? '',
  note,
  gps,
  showTel: 1,
})

export const newLine = (product: ProductInfo, getCount: number): WorkOrderLine => {
  const { productId, productName, refProductId, refSysProductId, spec, color } = product
  const counted = { getCount, oweCount: 0, realCount: 0, washingPrice: product.washingPrice }
  return { productId, productName, refProductId, refSysProductId, spec, color, ...counted }
}

/** What an order's linen costs; washing it again costs nothing. */
export const worthOf = ({
  washingType,
  workOrderDetailList: lines,
}: Pick<WorkOrder, 'washingType' | 'workOrderDetailList'>): number =>
  washingType === 1
    ? 0
    : cents(lines.reduce((sum, line) => sum + line.getCount * line.washingPrice, 0))

interface NewWorkOrder {
  orderType: 0 | 1
  washer: CompanyInfo
  customer: CompanyInfo
  /** Of the customer. */
  dept?: DeptInfo
  cusRef: CusRef
  /** The washing company's department that it is filled in for. */
  submitDept: DeptInfo
  staff: Person[]
  createTime: string
  lines: { product: ProductInfo; count: number }[]
  /** None when it was counted by hand. */
  chipCodes?: string[]
  /** The customer pays each order by itself. */
  paysOnline?: boolean
}

/** How an order is paid: by itself, with the month's bill, or from the customer's balance. */
export const paymentOf = (
  cusRef: CusRef,
  { orderType, paysOnline = false }: Pick<NewWorkOrder, 'orderType' | 'paysOnline'>,
): Pick<WorkOrder, 'needPay' | 'billType'> => ({
  needPay: paysOnline && cusRef.billWorkOrderType === orderType ? 1 : 0,
  billType: !paysOnline && cusRef.customerType === 1 ? 1 : 0,
})

export function newWorkOrder(given: NewWorkOrder): Omit<WorkOrder, 'orderId'> {
  const { orderType, washer, customer, dept, cusRef, submitDept, staff, createTime, lines } = given
  const { chipCodes = [] } = given
  const byHand = chipCodes.length === 0
  return {
    comId: washer.comId,
    comName: washer.comName,
    cusComId: customer.comId,
    cusComName: customer.comName,
    cusDeptId: dept?.deptId ?? 0,
    cusDeptName: dept?.deptName ?? '',
    cusAddress: customer.address,
    orderType,
    washingType: 0,
    sourceType: byHand ? 0 : orderType === 0 ? 1 : 2,
    state: 1,
    orderState: 0,
    orderStateName: orderType === 0 ? '' : '配送中',
    applyState: 0,
    applyReason: '',
    checkNote: '',
    payState: 0,
    ...paymentOf(cusRef, given),
    washingAmount: cents(
      lines.reduce((sum, { product, count }) => sum + count * product.washingPrice, 0),
    ),
    orderDate: `${createTime.slice(0, 10)} 00:00:00`,
    createTime,
    createUser: staff[0]!.staffId,
    submitDeptId: submitDept.deptId,
    submitDeptName: submitDept.deptName,
    totalQty: Math.max(
      chipCodes.length,
      lines.reduce((sum, each) => sum + each.count, 0),
    ),
    scanedQty: orderType === 0 ? chipCodes.length : 0,
    realQty: 0,
    gps: customer.gps,
    orderImage: '',
    note: '',
    assistList: staff.map(asStaff),
    workOrderDetailList: lines.map(({ product, count }) => newLine(product, count)),
    logList: [
      logEntry(createTime, staff[0], orderType === 0 ? '提交收货单' : '提交送货单', submitDept),
    ],
    chipCodes,
  }
}

/** Handed to the department, which shares its wage among those who worked on it. */
export const newSubmit = (order: WorkOrder, dept: DeptInfo): Omit<SubmitOrder, 'submitId'> => ({
  orderId: order.orderId,
  checkState: 0,
  checkStateName: '待审批',
  checkUserId: 0,
  checkUserName: '',
  checkDeptName: '',
  checkTime: '',
  checkNote: '',
  workAmount: dept.checkPrice,
  workerCount: order.assistList.length,
  staffList: order.assistList.map((staffInfo) => ({ staffInfo, staffName: staffInfo.nickname })),
})
