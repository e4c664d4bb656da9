// How a work order is called, counted and shown, and what may be done with it. Codes come as numbers or as their
// digits, and fields may be missing.

import type { CusRef } from '#business/companies'
import { type Answer, dayIn, hasRole, isCode, isHotel, isZero, managers, money, t } from '#runtime'
import type { SubmitOrder, WorkOrderDetail, WorkOrderInfo, WorkOrderLog } from './workOrder'

type Order = Partial<WorkOrderInfo>
type Submit = Partial<SubmitOrder> | null | undefined

/** Who looks at an order: some numbers are not for everybody. */
export type Reader = 'staff' | 'approver' | 'customer' | 'deliverer'

const number = (value: unknown): number => Number(value) || 0

export const isCollection = ({ orderType }: Order): boolean => isZero(orderType)
export const isDelivery = ({ orderType }: Order): boolean => isCode(orderType, 1)
export const isByHand = ({ sourceType }: Order): boolean => isZero(sourceType)
export const isRewash = ({ washingType }: Order): boolean => isCode(washingType, 1)

/** The day that an order is of, without the time that the server sends along. */
export const orderDay = ({ orderDate }: Order): string => dayIn(orderDate)

// What codes are called

export const orderTypeName = (order: Order): string =>
  isCollection(order) ? t('common.txtGet') : t('common.txtSend')

/** Names an order among others: a hotel can have several on one day, and by several washing companies. */
export const orderTitle = (order: Order): string =>
  [
    orderDay(order),
    isHotel() ? order.comName : order.cusComName,
    order.cusDeptName,
    orderTypeName(order),
  ]
    .filter(Boolean)
    .join(' ')

/** How many pieces it is about, where the server tells. */
export const piecesText = ({ totalQty }: Order): string =>
  totalQty === undefined ? '' : t('listWorkOrderInfo.txtPieces', { count: totalQty })

export const orderName = (order: Order): string =>
  `${orderTitle(order)} ${piecesText(order)}`.trim()

/** An order without the code is a normal collection. */
export const washingTypeName = ({ washingType }: Order): string =>
  number(washingType) === 0
    ? t('showWorkOrderInfo.txtWashingType')
    : t('showWorkOrderInfo.txtWashingTypeBack')

export const sourceTypeName = ({ sourceType }: Order): string =>
  t(`showWorkOrderInfo.txtSourceType${number(sourceType)}`, '')

/** The choices of a query panel. */
export const orderTypes = () => [
  { value: 0, text: t('common.optGetType') },
  { value: 1, text: t('common.optSendType') },
]
export const sourceTypes = () =>
  ([0, 1, 2, 4] as const).map((sourceType) => ({
    value: sourceType,
    text: sourceTypeName({ sourceType }),
  }))

/** What the first count column is called. */
export function countTitle(order: Order, reader?: Reader): string {
  if (!isDelivery(order)) return t('common.lblGetQty')
  return t(reader === 'customer' ? 'common.lblCheckQty' : 'common.lblSendQty')
}

const isForStaff = (reader: Reader): boolean => reader === 'staff' || reader === 'approver'

/** Whether somebody has counted what came in or arrived. What is collected by hand is counted only once. */
const isCounted = (order: Order): boolean =>
  realQty(order) > 0 && (!isByHand(order) || (isDelivery(order) && isCode(order.orderState, 1)))

/** What the second count column tells, and what it is called; none where there is nothing to tell. */
export function secondCount(
  order: Order,
  reader: Reader = 'staff',
): { title: string; value(line: WorkOrderDetail): number } | undefined {
  if (isByHand(order)) {
    const value = ({ oweCount }: WorkOrderDetail) => number(oweCount)
    if (!isDelivery(order)) return { title: t('common.lblBackQty'), value }
    if (reader === 'deliverer') return { title: t('common.lblOweQty'), value }
  }
  // What the laundry has counted is its own affair.
  if (reader === 'customer') return undefined
  const isKnown = isCounted(order)
  // The staff also see that nobody has counted yet.
  if (!isKnown && !isForStaff(reader)) return undefined
  const isCheckedIn = [1, 3].includes(number(order.sourceType))
  const ofCollection = isCheckedIn ? t('common.lblCheckQty') : t('common.lblRealQty')
  return {
    title: isDelivery(order) ? t('common.lblArriveQty') : ofCollection,
    value: ({ realCount }) => (isKnown ? number(realCount) : 0),
  }
}

/** Why an order isn't loaded, where the server says that it is no longer in its normal state. */
export const deletionIn = ({ state }: Pick<Answer, 'state'>): string | undefined =>
  isCode(state, 1) ? t('showWorkOrderInfo.msgOrderDeleted') : undefined

// Lines and counts

export interface OrderLine {
  productName: string
  getCount: number
  /** The second column; empty where nothing can be said. */
  second: number | ''
  /** Pieces that no product accounts for. */
  isUnknown?: boolean
  /** Fewer were found than handed in. */
  isShort?: boolean
}

/** The lines as people see them, ended by the pieces that no line accounts for. */
export function orderLines(order: Order, reader: Reader = 'staff'): OrderLine[] {
  const totalQty = number(order.totalQty)
  const unknown = (getCount: number): OrderLine => ({
    productName: t('common.lblUnknownProduct'),
    getCount,
    second: '',
    isUnknown: true,
  })
  const saved = order.workOrderDetailList ?? []
  if (!saved.length) return [unknown(totalQty)]
  const second = secondCount(order, reader)
  const isCompared = isForStaff(reader) && isCounted(order)
  const lines = saved.map(
    (line): OrderLine => ({
      productName: line.productName,
      getCount: number(line.getCount),
      second: second?.value(line) ?? '',
      isShort: isCompared && number(line.realCount) < number(line.getCount),
    }),
  )
  const rest = totalQty - lines.reduce((sum, line) => sum + line.getCount, 0)
  const isWhole = isByHand(order) && reader !== 'deliverer'
  return rest > 0 && !isWhole ? [...lines, unknown(rest)] : lines
}

/** The pieces counted at check-in or arrived: what the lines say, where there are any. */
export function realQty({ workOrderDetailList: lines, realQty }: Order): number {
  return lines?.length
    ? lines.reduce((sum, line) => sum + number(line.realCount), 0)
    : number(realQty)
}

/** How many of the pieces handed in were not found; 0 while nobody has counted them. */
export function missingQty(order: Order): number {
  const found = realQty(order)
  return isByHand(order) || !found ? 0 : Math.max(0, number(order.totalQty) - found)
}

/** The pieces of a delivery that are still to arrive: all at first, later those that were missing. */
export const qtyToArrive = ({ orderState, totalQty, realQty }: Order): number =>
  number(totalQty) - (isCode(orderState, 1) ? number(realQty) : 0)

/** A delivery of which nothing is missing any more. */
export const hasArrived = (order: Order): boolean =>
  isCode(order.orderState, 1) && qtyToArrive(order) <= 0

// The log

/** What the log tells a reader: customers and approvers see only what is meant to be shown. */
export const shownLog = (
  list: WorkOrderLog[] | undefined,
  reader: Reader = 'staff',
): WorkOrderLog[] =>
  (list ?? []).filter(({ showTel }) =>
    reader === 'staff' ? !isCode(showTel, 0) : number(showTel) !== 0,
  )

/** When a delivery arrived, as digits from year to second; empty while the log doesn't tell. */
export function arriveTime(list: WorkOrderLog[] = []): string {
  const arrivals = list.filter(({ note }) => String(note ?? '').startsWith('工单送达'))
  return String(arrivals[arrivals.length - 1]?.createTime ?? '').replace(/\D/g, '')
}

// Amounts

/** What each worker earns with the order, or will earn once it is approved. */
export function workerIncome(order: Order & { amount?: unknown }, submit: Submit): string {
  if (!submit) return money(order.amount)
  const { checkState, workAmount, workerCount } = submit
  const isRefused = !isZero(checkState) && !isCode(checkState, 1)
  if (isRefused || !number(workerCount)) return money(0)
  return money(number(workAmount) / number(workerCount))
}

/** Whether the customer's bill counts orders of this kind. */
export const isBilled = (order: Order, cusRef?: Partial<CusRef> | null): boolean =>
  !!cusRef && number(cusRef.billWorkOrderType) === number(order.orderType)

/** Whether staff with these roles see what an order costs and earns; those who pay the wages see it at its approval. */
export const showsAmounts = (order: Order, roles: unknown, reader?: Reader): boolean =>
  !isRewash(order) &&
  hasRole(roles, reader === 'approver' ? [...managers, 'ROLE_FINANCE'] : managers)

/** A customer that pays in advance and has used it up gets nothing delivered any more, unless it has credit. */
export const isOutOfBalance = (cusRef: Partial<CusRef>): boolean =>
  isCode(cusRef.customerType, 2) &&
  !number(cusRef.creditFlag) &&
  number(cusRef.monthAmount) >= number(cusRef.balanceAmount)

// What the staff may do

export type OrderAction = 'edit' | 'cancel' | 'apply' | 'decide' | 'confirmDelivery'

/** What a member of the washing company's staff is offered, and what the screen tells in place of buttons. */
export function orderActions(
  order: Order,
  submit: Submit,
  staffId: unknown,
): { actions: Set<OrderAction>; notice?: string } {
  const actions = new Set<OrderAction>()
  const isMe = (id: unknown) => String(id ?? '') !== '' && String(id) === String(staffId)
  const isOpen = isByHand(order) && !!submit && isZero(submit.checkState)
  const isReturned = isCode(order.sourceType, 4)
  const applied = number(order.applyState)
  let notice: string | undefined
  if (order.assistList?.some((staff) => isMe(staff.staffId))) {
    if (isOpen) {
      actions.add('edit').add('cancel')
    } else if (!isReturned) {
      if (applied === 1) actions.add('decide')
      if (applied === 3) notice = t('showWorkOrderInfo.lblRejectEdit')
      if (applied === 0 && isByHand(order)) actions.add('apply')
      if (applied === 2 && isByHand(order)) actions.add('edit')
    }
    if (isDelivery(order) && !hasArrived(order)) actions.add('confirmDelivery')
  }
  if (isMe(order.createUser) && !isReturned) {
    if (isOpen) actions.add('edit')
    if (number(order.state) > 1 && applied) notice = t('showWorkOrderInfo.lblHasApplyEdit')
  }
  return { actions, notice }
}
