// /fin/finDistributionShareInfo/…: who receives which part of a paid bill.
import type { FinDistributionShareInfo, SharedInfo } from '#business/distributors/shares'
import { now } from '../world/calendar'
import { cents } from '../world/money'
import { payOut } from '../world/shares'
import { type Answer, type Calls, ok, page, type Request, refuse, save } from './call'
import { spreadsheet } from './download'
import type { Params } from './params'

const path = '/fin/finDistributionShareInfo/'

const missing = () => refuse('分账信息单不存在！')

/** The newest first, as far as they are asked for. */
function asked({ params, world }: Request, isTheirs: (share: FinDistributionShareInfo) => boolean) {
  // Times are compared as text. Without an end date '9' sorts after a date such as 2024-05-10, so
  // the period stays open. The upper end is compared with the date alone, which includes the whole
  // last day.
  const [from, to] = [params.text('startDate'), params.text('endDate') || '9']
  return world.shares
    .where(
      (share) =>
        share.state === 1 &&
        isTheirs(share) &&
        (!params.has('shareState') || share.shareState === params.number('shareState')) &&
        (!params.has('sharedMchType') || share.sharedMchType === params.number('sharedMchType')) &&
        share.createTime >= from &&
        share.createTime.slice(0, 10) <= to,
    )
    .reverse()
}

/**
 * The view of a company, whoever receives the share. The list of one's own shares calls asked with
 * a test on the person instead.
 */
const ofCompany = (request: Request) => asked(request, ({ comId }) => comId === request.staff.comId)

/** A share with its bill, under the names of the database. */
function joined({ world }: Request, share: FinDistributionShareInfo): SharedInfo {
  // A share whose bill isn't found still gets a row, with zeros for the bill's amounts and blanks
  // for its time and type of payment.
  const order = world.payables.get(share.orderId)
  return {
    order_id: share.orderId,
    title: share.orderTitle,
    name: share.staffName || share.sharedMchName,
    shared_mch_type: share.sharedMchType,
    order_amount: share.orderAmount,
    interest_amount: order?.interestAmount ?? 0,
    pay_time: order?.payTime ?? '',
    real_pay_amount: order?.realPayAmount ?? 0,
    distribution_flag: share.distributionFlag,
    share_state: share.shareState,
    pay_type: order?.payType ?? '',
    share_ratio: share.shareRatio,
    share_amount: share.shareAmount,
  }
}

/**
 * A row passes if payBank is empty or equals its pay_type. A row without a bill has a blank
 * pay_type, so it drops out as soon as a payBank is given.
 */
const sharedOf = (request: Request) =>
  ofCompany(request)
    .map((share) => joined(request, share))
    .filter(({ pay_type }) => [pay_type, ''].includes(request.params.text('payBank')))

/**
 * Shares of other companies and those not in state 1 count as absent. Loading, updating and paying
 * out all rely on this check.
 */
function find({ params, world, staff }: Request): FinDistributionShareInfo | undefined {
  const share = world.shares.get(params.text('id'))
  return share?.state === 1 && share.comId === staff.comId ? share : undefined
}

function payout(request: Request): Answer {
  const { params } = request
  const share = find(request)
  // In this request unpaidAmount is the sum to pay now, not what remains afterwards. With 100
  // unpaid on the share, 100 passes and 101 is refused; 0 gets through the comparison but is
  // stopped by the check after it.
  const amount = params.number('unpaidAmount')
  if (!share) return missing()
  if (share.distributionFlag !== 1) return refuse('已暂停分账，不能支付！')
  if (share.shareState === 1 || amount > share.unpaidAmount) return refuse('支付金额超过未付金额！')
  if (amount <= 0) return refuse('支付金额不正确！')
  // Reached only when all checks have passed. The last argument says whether the request declares
  // the share settled with this payment.
  payOut(share, amount, params.number('shareState') === 1)
  return ok()
}

/**
 * These three lists decide both what readForm takes in and what loadFinDistributionShareInfo gives
 * out. A name added to one of them becomes writable and visible at once.
 */
const numbers = ['orderId', 'staffId', 'orderAmount', 'shareAmount', 'shareState'] as const
const amounts = ['payedAmount', 'unpaidAmount'] as const
const texts = ['openId', 'shareType', 'returnState', 'returnTime'] as const

/**
 * Each listed name gets a key, whether it was sent or not. An update therefore writes all of these
 * fields, and its form has to send the complete set.
 */
const readForm = (params: Params) =>
  Object.fromEntries([
    ...[...numbers, ...amounts].map((name) => [name, params.number(name)]),
    ...texts.map((name) => [name, params.text(name)]),
  ])

function add({ params, world, staff }: Request): Answer {
  const comName = world.companies.get(staff.comId)?.comName ?? ''
  const person = world.people.get(params.text('staffId'))
  // The company comes from the login, as readForm has no comId. The cast is needed because the
  // type of an object built from entries doesn't tell which fields it has.
  world.shares.add({
    comId: staff.comId,
    comName,
    orderTitle: '',
    sharedMchType: 0,
    sharedMchTypeName: '分销',
    staffName: person?.nickname ?? '',
    sharedMchName: '',
    shareTypeName: '按比例',
    shareRatio: 0,
    shareStateName: '',
    distributionFlag: 1,
    returnStateName: '',
    createTime: now(),
    state: 1,
    ...readForm(params),
  } as FinDistributionShareInfo)
  return ok()
}

/**
 * The kind has to be compared with undefined, since 0 is a kind of its own: a plain truth test
 * would turn the sum for kind 0 into the sum of everything.
 */
const sumOf = (rows: SharedInfo[], kind?: number) =>
  cents(
    rows
      .filter(({ shared_mch_type }) => kind === undefined || shared_mch_type === kind)
      .reduce((sum, { share_amount }) => sum + share_amount, 0),
  )

export const finDistributionShareInfo: Calls = {
  [`${path}loadFinDistributionShareInfoList`]: (request) =>
    ok(page(ofCompany(request), request.params)),

  [`${path}loadMyFinDistributionShareInfoList`]: (request) => {
    const { params, staff } = request
    // Goes by the person and not by the company, so someone can see shares from several companies;
    // comId narrows them to one.
    const isMine = ({ staffId, comId }: FinDistributionShareInfo) =>
      staffId === staff.staffId && (!params.has('comId') || comId === params.number('comId'))
    return ok(page(asked(request, isMine), params))
  },

  [`${path}loadSharedInfoList`]: (request) => {
    // The sums are made from all the rows found, before paging, so they stay the same from page to
    // page.
    const rows = sharedOf(request)
    const countData = {
      totalShareAmount: sumOf(rows),
      shareUserAmount: sumOf(rows, 0),
      shareRefComAmount: sumOf(rows, 1),
      shareCompanyAmount: sumOf(rows, 2),
    }
    return ok({ ...page(rows, request.params), countData })
  },

  [`${path}loadFinDistributionShareInfo`]: (request) => {
    const share = find(request)
    if (!share) return missing()
    // No more than the form has.
    const names = ['id', 'comId', ...numbers, ...amounts, ...texts] as const
    return ok(Object.fromEntries(names.map((name) => [name, share[name]])))
  },

  /** One address for two things: a payout of a share that is there, or the record of a new one. */
  [`${path}saveFinDistributionShareInfo`]: save((request) =>
    request.params.has('id') ? payout(request) : add(request),
  ),

  [`${path}savePayHuifu`]: save(payout),

  [`${path}updateFinDistributionShareInfo`]: save((request) => {
    const share = find(request)
    if (!share) return missing()
    // The form has no comId, so an update can't move a share to another company.
    Object.assign(share, readForm(request.params))
    return ok()
  }),

  // Holds all the shares that match, not one page. A share without a staff name is listed under
  // the merchant's name.
  [`${path}export`]: (request) =>
    spreadsheet('账单分佣', [
      ['订单号', '订单标题', '分佣对象', '应付金额', '已付金额', '未付金额', '分账状态'],
      ...ofCompany(request).map((share) => [
        share.orderId,
        share.orderTitle,
        share.staffName || share.sharedMchName,
        share.shareAmount,
        share.payedAmount,
        share.unpaidAmount,
        share.shareStateName,
      ]),
    ]),

  // Built from the same rows as loadSharedInfoList, so with the same filters the file agrees with
  // the sums shown there.
  [`${path}exportShared`]: (request) =>
    spreadsheet('分佣对账', [
      ['订单号', '订单标题', '分佣对象', '账单金额', '支付时间', '分佣比例', '分佣金额'],
      ...sharedOf(request).map((share) => [
        share.order_id,
        share.title,
        share.name,
        share.order_amount,
        share.pay_time,
        share.share_ratio,
        share.share_amount,
      ]),
    ]),
}
