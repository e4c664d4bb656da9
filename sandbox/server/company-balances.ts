// /company/finCustomerRechargeRecord/… and /company/finBalanceUseRecord/…: what customers have paid in advance.
import { recharge } from '../world/balances'
import { cents } from '../world/money'
import { termsOf } from '../world/people'
import { newestFirst } from '../world/table'
import { type Calls, ok, page, type Request, refuse, save } from './call'

/**
 * Records and takes back customers' advance payments and lists how they were used. `Row` is the
 * part that recharges and balance uses share, so `isAsked` can filter both; the callers pass the
 * name of the parameter that holds the customer, which differs between the two lists. Saving goes
 * through `recharge`, while taking back changes the record and the balance in the customer's terms
 * here, so both must stay in step.
 */
interface Row {
  comId: number
  cusComId: number
}

/** A washing company asks with -1 for its customers' records, or for one customer's; a customer asks for its own. */
const isAsked =
  ({ params, staff }: Request, customer: string) =>
  ({ comId, cusComId }: Row) =>
    params.number('comId') === -1
      ? comId === staff.comId && (!params.has(customer) || cusComId === params.number(customer))
      : cusComId === staff.comId

export const balances: Calls = {
  '/company/finCustomerRechargeRecord/ajax/loadFinCustomerRechargeRecordList': (request) => {
    const { params, world } = request
    // Records taken back have state 3 and drop out here.
    const found = world.recharges.where(({ state }) => state === 1)
    return ok(page(found.filter(isAsked(request, 'cusComId')).reverse(), params))
  },

  '/company/finCustomerRechargeRecord/ajax/saveFinCustomerRechargeRecord': save(
    ({ params, staff, world }) => {
      // Terms exist per pair of company and customer; without them there is no balance to add to.
      const terms = termsOf(world, { comId: staff.comId, cusComId: params.number('cusComId') })
      const rechargeAmount = params.number('rechargeAmount')
      if (!terms) return refuse('此公司不是您的客户！')
      if (!rechargeAmount) return refuse('充值金额不正确！')
      return ok(
        recharge(world, terms, { rechargeAmount, rechargeType: 1, note: params.text('note') }),
      )
    },
  ),

  '/company/finCustomerRechargeRecord/ajax/updateState': save(({ params, staff, world }) => {
    const record = world.recharges.get(params.text('id'))
    if (record?.comId !== staff.comId || record.state !== 1) return refuse('记录不存在！')
    const { id, cusComId, rechargeAmount } = record
    // Looks for a later valid record of the same customer. With records 4 and 9 both valid, 4 is
    // refused until 9 has been taken back.
    const isNewest = !world.recharges.find(
      (each) =>
        each.id > id &&
        each.state === 1 &&
        each.comId === staff.comId &&
        each.cusComId === cusComId,
    )
    if (!isNewest) return refuse('只能从最新的记录开始删除！')
    // The record stays, marked 3, so a second request is refused above and the amount is
    // subtracted just once: a balance of 620 less a recharge of 500 leaves 120.
    record.state = 3
    const terms = termsOf(world, record)!
    terms.balanceAmount = cents(terms.balanceAmount - rechargeAmount)
    return ok()
  }),

  '/company/finBalanceUseRecord/ajax/loadFinBalanceUseRecordList': (request) =>
    ok(
      page(
        newestFirst(request.world.balanceUses.where(isAsked(request, 'customerId'))),
        request.params,
      ),
    ),

  '/fin/finOrderInterestLog/ajax/loadFinOrderInterestLogList': ({ params, world }) =>
    ok(
      page(
        world.interestLogs.where(
          ({ orderId }) => !params.has('orderId') || orderId === params.number('orderId'),
        ),
        params,
      ),
    ),
}
