// /fac/facOrderPayLog/…, /fac/facOrderPayPlan/…: what is owed for supply orders, and how it is paid.
import type { FacOrderInfo, OverduePlan, PayLogFlow } from '#business/supplyOrders'
import { now } from '../world/calendar'
import {
  billPlans,
  cancelBills,
  type Owed,
  outstandingOf,
  payInstalment,
} from '../world/instalments'
import { cents } from '../world/money'
import { termsOf } from '../world/people'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import { tellSupplyOrder } from './supplyOrders'

/**
 * Gives the contract itself or undefined, so callers only test whether there is one. The id alone
 * isn't enough: the contract must also have source type 1 or 7, contractState 3 and state 1.
 */
const isSigned = ({ world }: Request, { id }: FacOrderInfo) =>
  world.contracts.find(
    ({ sourceRefId, sourceType, contractState, state }) =>
      sourceRefId === id && [1, 7].includes(sourceType) && contractState === 3 && state === 1,
  )

/**
 * Keeps each instalment together with its order, since the plan is needed for amounts and dates
 * and the order for the parties. The pairs hold the plan objects of the order, not copies. An
 * order without instalments adds nothing.
 */
const owedIn = (orders: FacOrderInfo[]): Owed[] =>
  orders.flatMap((order) => order.facOrderPayPlanList.map((plan) => ({ order, plan })))

/** What wasn't paid in time, between the companies that are asked for. */
function overdue(request: Request, parties: { comId?: number; cusComId?: number }): Owed[] {
  const { staff, world } = request
  // Staff see orders in which their company is seller or buyer, superStaff those of all companies.
  // A party that is missing or 0 doesn't narrow the search. Unsigned orders are left out, however
  // late their instalments are.
  const orders = world.supplyOrders.where(
    (order) =>
      order.state === 1 &&
      (Boolean(staff.superStaff) || [order.comId, order.cusComId].includes(staff.comId)) &&
      (!parties.comId || order.comId === parties.comId) &&
      (!parties.cusComId || order.cusComId === parties.cusComId) &&
      Boolean(isSigned(request, order)),
  )
  // Dates are compared as text, year first. An instalment due on 2024-05-10 isn't overdue on that
  // day, because the comparison is strict; it is from 2024-05-11 on.
  const today = now().slice(0, 10)
  return owedIn(orders)
    .filter(({ plan }) => plan.payState !== 2 && plan.planDate < today && outstandingOf(plan) > 0)
    .sort((a, b) => a.plan.planDate.localeCompare(b.plan.planDate))
}

/**
 * The plan is spread first, so the names and dates of the order win should both have a field of
 * the same name.
 */
function tellOverdue({ world }: Request, { order, plan }: Owed): OverduePlan {
  const { comName = '', cusComName, monthCount, createTime } = tellSupplyOrder(world, order)
  return { ...plan, comName, cusComName, monthCount, orderDate: createTime.slice(0, 10) }
}

/**
 * Builds a new object on each call, so loadOverduePlanTotal can fill in the buyer without changing
 * the request.
 */
const partiesIn = ({ params }: Request) => ({
  comId: params.number('comId'),
  cusComId: params.number('cusComId'),
})

/**
 * The amounts are added up as they are, and cents is applied once, to the total.
 */
const sum = (owed: Owed[], amount: (plan: Owed['plan']) => number) =>
  cents(owed.reduce((all, { plan }) => all + amount(plan), 0))

/**
 * Goes through the instalments of all orders in state 1, because plans are stored inside their
 * orders. It doesn't look at who asks: repay then compares the buyer, savePayPlanManual the
 * seller.
 */
function find({ world }: Request, id: number): Owed | undefined {
  return owedIn(world.supplyOrders.where(({ state }) => state === 1)).find(
    ({ plan }) => plan.id === id,
  )
}

export const facOrderPayLog: Calls = {
  '/fac/facOrderPayLog/repay': save((request) => {
    const { params, staff, world } = request
    const owed = find(request, params.number('id'))
    // For an unknown plan the left side is undefined, which equals no company's id. So a plan that
    // isn't there and one that another buyer owes get the same refusal.
    if (owed?.order.cusComId !== staff.comId) return refuse('付款计划不存在！')
    if (owed.plan.payState === 2) return refuse('该期已付款！')
    if (!isSigned(request, owed.order)) return refuse('合同未签署！')
    const balance = params.number('useBalance')
    // Without terms between the two companies there is no balance to use, and only 0 passes the
    // check below. With a balance of 80 and 50 outstanding, 50 is accepted and 60 refused.
    const has = termsOf(world, owed.order)?.balanceAmount ?? 0
    if (balance < 0 || balance > Math.min(has, outstandingOf(owed.plan)))
      return refuse('余额不足！')
    return ok({ orderId: billPlans(world, [owed], staff, balance).orderId })
  }),

  '/fac/facOrderPayLog/batchRepay': save((request) => {
    const { staff, world } = request
    // The own company must come after the spread: it replaces any buyer named in the request, so
    // that a company bills only its own debts. A comId in the request still narrows them to one
    // seller.
    const owed = overdue(request, { ...partiesIn(request), cusComId: staff.comId })
    if (!owed.length) return refuse('没有逾期的账单！')
    return ok({ orderId: billPlans(world, owed, staff).orderId })
  }),

  '/fac/facOrderInfo/savePayPlanManual': save((request) => {
    const { params, staff, world } = request
    const owed = find(request, params.number('planId'))
    // For superStaff this is true even when no plan was found, which is why the next line tests
    // owed as well.
    const isSeller = owed?.order.comId === staff.comId || staff.superStaff
    if (!owed || !isSeller) return refuse('付款计划不存在！')
    if (owed.plan.payState === 2) return refuse('该期已付款！')
    const payAmount = params.number('amount')
    const isSettled = params.number('finish') === 1
    // An amount of 0 is accepted only together with finish = 1, which settles the instalment
    // without money. A negative amount is refused either way.
    if (payAmount < 0 || (!payAmount && !isSettled)) return refuse('请输入正确的入账金额！')
    // Comes after all checks, so that a refused entry leaves the bills of the instalment as they
    // were.
    cancelBills(world, owed.plan)
    const received = { payAmount, nickname: staff.nickname, note: params.text('note') }
    payInstalment(owed.order, owed.plan, { ...received, payType: 'MANUAL' }, isSettled)
    return ok(undefined, { message: '入账成功！' })
  }),

  '/fac/facOrderPayLog/loadPayLogFlowList': (request) => {
    const { params, staff, world } = request
    const orders = world.supplyOrders.where(({ comId, cusComId }) =>
      [comId, cusComId].includes(staff.comId),
    )
    // Without an end date '9' stands in: as text, a date such as 2024-05-10 sorts before it. The
    // filter below cuts createTime to its date for the upper end, so payments late on the last day
    // still count.
    const [from, to] = [params.text('startDate'), params.text('endDate') || '9']
    const logs = owedIn(staff.superStaff ? world.supplyOrders.rows : orders)
      .flatMap(({ order, plan }) =>
        (plan.facOrderPayLogList ?? []).map((log): PayLogFlow => {
          const orderInfo = tellSupplyOrder(world, order)
          return { ...log, orderId: order.id, orderInfo, payPlan: plan }
        }),
      )
      .filter(({ createTime }) => createTime >= from && createTime.slice(0, 10) <= to)
      .sort((a, b) => b.createTime.localeCompare(a.createTime))
    // Summed before paging, so the total covers all the payments found and not just the page that
    // is shown.
    const paid = cents(logs.reduce((all, { repayAmount }) => all + repayAmount, 0))
    return ok({ ...page(logs, params), countData: { repay_amount: paid } })
  },

  '/fac/facOrderPayPlan/loadOverduePlanList': (request) =>
    ok(overdue(request, partiesIn(request)).map((each) => tellOverdue(request, each))),

  /** One buyer's with one seller. */
  '/fac/facOrderPayPlan/loadOverduePlanTotal': (request) => {
    const { staff, world } = request
    const parties = partiesIn(request)
    // A buyer can leave out its own id; a seller names the customer. This has to happen before
    // overdue and termsOf, which both use the pair.
    parties.cusComId ||= staff.comId
    const owed = overdue(request, parties)
    // The total counts instalments, not orders: one order with three late instalments counts as 3.
    // The total_amount is added up from what is outstanding, not from the two sums above it.
    const countData = {
      plan_amount: sum(owed, ({ planAmount }) => planAmount),
      overdue_amount: sum(owed, ({ overdueInterest }) => overdueInterest),
      total_amount: sum(owed, outstandingOf),
      total: owed.length,
    }
    const comName = world.companies.get(parties.comId)?.comName
    const extra = { countData, comName, cusRef: termsOf(world, parties) }
    return ok(
      owed.map((each) => tellOverdue(request, each)),
      { extra },
    )
  },
}
