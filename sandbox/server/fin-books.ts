// /fin/…: the platform's books, and what companies see of them.
import type { FinCompanyFlowInfo } from '#business/finance'
import { now } from '../world/calendar'
import { type Calls, forAdministrators, ok, page, type Request, refuse, save } from './call'
import { spreadsheet } from './download'
import { recordCalls } from './records'
import { isWithin, type Transaction, transactionsIn } from './transactions'

/**
 * The result is a set of calls keyed by address, which is spread into books below.
 */
const companyFlows = recordCalls<FinCompanyFlowInfo>(
  '/fin/finCompanyFlowInfo/',
  'FinCompanyFlowInfo',
  {
    table: (world) => world.companyFlows,
    ofPlatform: true,
    begin: { state: 1 },
    // Only these four fields are taken from what was sent; anything else in the request is dropped
    // here.
    read: (params) => ({
      comId: params.number('comId'),
      receiveComId: params.number('receiveComId'),
      amount: params.number('amount'),
      interest: params.number('interest'),
    }),
    search: ['sourceType', 'amount', 'interest', 'receiveComId', 'payTime', 'payType', 'finType'],
  },
)

/** What a company has received or paid. */
function transactionsOf(request: Request): Transaction[] {
  // Used by the list and by the spreadsheet, so both follow the same filters; only the list is cut
  // into pages. The own company may be on either side of a transaction, while cusComId narrows by
  // the paying side. A filter that wasn't sent lets everything through.
  const { params, staff, world } = request
  const isAsked = ({ comId, cusComId, orderTime, payTime, payType }: Transaction) =>
    [comId, cusComId].includes(staff.comId) &&
    (!params.has('payType') || payType === params.text('payType')) &&
    (!params.has('cusComId') || cusComId === params.number('cusComId')) &&
    isWithin(request, orderTime, 'orderStartDate', 'orderEndDate') &&
    isWithin(request, payTime, 'payStartDate', 'payEndDate')
  return transactionsIn(world).filter(isAsked)
}

/**
 * The calls for companies compare each record with the company of the one who asks. The payouts at
 * the end have no such filter, which is why they are wrapped in forAdministrators.
 */
export const books: Calls = {
  ...companyFlows,

  '/fin/finBillCheckInfo/loadFinBillCheckInfoList': ({ world, staff, params }) => {
    // The month is compared as text and the state as a number, each only if it was sent.
    const rows = world.billChecks.where(
      ({ comId, billMonth, billState }) =>
        comId === staff.comId &&
        (!params.has('billMonth') || billMonth === params.text('billMonth')) &&
        (!params.has('billState') || billState === params.number('billState')),
    )
    // Here reverse changes the list in place, so this relies on where returning an array of its
    // own. The payouts further down start from the stored rows themselves and are copied first, or
    // each call would turn the table around.
    return ok(page(rows.reverse(), params))
  },

  '/fin/finFacOrderRebateInterestLog/loadFinFacOrderRebateInterestLogList': (request) => {
    const { world, staff, params } = request
    // The company is fixed to that of the one who asks and can't be chosen by a parameter; only
    // the period of the return can.
    const isAsked = (comId: number, returnTime: string) =>
      comId === staff.comId && isWithin(request, returnTime, 'startDate', 'endDate')
    const rows = world.rebates.where(({ comId, returnTime }) => isAsked(comId, returnTime))
    return ok(page(rows, params))
  },

  '/fin/finFacOrderRebateInterestLog/loadFinFacOrderRebateInterestLog': (request) => {
    const rebate = request.world.rebates.get(request.params.text('id'))
    // A rebate of another company is answered like one that doesn't exist, so the answer doesn't
    // tell which ids are taken.
    return rebate?.comId === request.staff.comId ? ok(rebate) : refuse('记录不存在！')
  },

  '/fin/transactionLog/loadTransactionLogList': (request) =>
    ok(page(transactionsOf(request), request.params)),

  '/fin/transactionLog/exportTransactionLogList': (request) =>
    spreadsheet('交易流水', [
      ['订单名称', '收款方', '付款方', '支付时间', '支付方式', '支付金额', '手续费'],
      ...transactionsOf(request).map((each) => [
        each.title,
        each.comName,
        each.cusComName,
        each.payTime,
        each.payType,
        each.payAmount,
        each.feeAmount,
      ]),
    ]),

  ...forAdministrators({
    '/fin/finTransferPayLog/loadFinTransferPayLogList': ({ world, params }) =>
      ok(page([...world.payouts.rows].reverse(), params)),

    '/fin/finTransferPayLog/saveFinTransferPayLog': save(({ world, params }) => {
      // Both an unknown person and one without an openId stop here, before anything is recorded.
      const receiver = world.people.get(params.text('staffId'))
      if (!receiver?.openId) return refuse('该员工没有绑定微信！')
      // Taken from the stored person and not from the request, so the two ids in the record belong
      // together. The payout is then recorded as already successful, with its return time set at
      // once.
      const { staffId, openId } = receiver
      return ok(
        world.payouts.add({
          comId: params.number('comId'),
          staffId,
          openId,
          refOrderId: params.text('refOrderId'),
          totalAmount: params.number('totalAmount'),
          payAmount: params.number('payAmount'),
          payTax: params.number('payTax'),
          createTime: now(),
          returnState: 'SUCCESS',
          returnTime: now(),
        }),
      )
    }),
  }),
}
