// Overviews of a month's bills, and the bill checks that washing companies sign.

import { now } from '../world/calendar'
import { monthlyBills, sumOfBills } from '../world/monthlyBills'
import { groupBy } from '../world/table'
import { type Calls, ok, type Request, refuse, save } from './call'
import { spreadsheet } from './download'

/**
 * Shows a month's bills by business unit, as a spreadsheet and summed up per washing company, and
 * lets a company sign its bill checks. The month and the company are worked out from the request
 * in one place, so that the screen and its export cover the same bills. Staff of the platform may
 * look into other companies, others get their own whatever they send. A bill check is read through
 * findCheck, and signing moves it once from state 1 to state 2.
 */
const monthIn = ({ params, world }: Request) => params.text('month') || world.calendar.month(1)

/** Administrators of the platform look into any company's. */
const companyIn = ({ params, staff }: Request) =>
  (staff.superStaff === 1 && params.number('comId')) || staff.comId

/**
 * Narrows the month's bills by two optional switches, and serves both the overview and its export.
 */
const askedBills = (request: Request) =>
  monthlyBills(request.world, companyIn(request), monthIn(request)).filter(({ row }) => {
    // A switch that wasn't sent lets every bill through. When sent, '1' wants the value true and
    // '0' wants it false; any other text matches nothing. So sendState '0' keeps the rows without
    // an order_id.
    const is = (name: string, value: boolean) =>
      !request.params.has(name) || request.params.text(name) === (value ? '1' : '0')
    return is('sendState', !!row.order_id) && is('payState', row.pay_state === 1)
  })

const findCheck = ({ params, staff, world }: Request) => {
  const check = world.billChecks.get(params.text('id'))
  // An unknown id gives undefined for administrators too, since check itself is returned. Reading
  // is all that this allows: signing compares the company once more.
  return check?.comId === staff.comId || staff.superStaff === 1 ? check : undefined
}

/**
 * The heads stand in the same order as the cells of billRows; a column has to be added to both.
 */
const billHeads = ['客户', '账单金额', '逾期违约金', '实付金额']
const billRows = (request: Request) =>
  askedBills(request).map(({ row }) => [
    row.com_name,
    row.order_amount ?? '',
    row.interest_amount ?? '',
    row.real_pay_amount ?? '',
  ])

export const monthOverviews: Calls = {
  '/order/orderInfo/ajax/loadCustomerMonthlyOrder': (request) => {
    const { world } = request
    const comId = companyIn(request)
    const bills = askedBills(request)
    const units = groupBy(bills, (bill) => bill.businessUnitId)
    // Pairs of id and content, which become one object keyed by unit. A unit that isn't found
    // keeps its bills and gets an empty name.
    const data = [...units].map(([id, own]) => [
      id,
      {
        unitInfo: { unitName: world.businessUnits.get(id)?.unitName ?? '' },
        datas: own.map(({ row }) => row),
      },
    ])
    // customerCount is the number of bills left after the switches, over all units together.
    return ok(Object.fromEntries(data), {
      extra: {
        customerCount: bills.length,
        comInfo: { comName: world.companies.get(comId)?.comName },
        month: monthIn(request),
      },
    })
  },

  '/order/orderInfo/exportCustomerMonthlyOrder': (request) =>
    spreadsheet('客户月账单', [billHeads, ...billRows(request)]),

  '/order/orderInfo/ajax/loadWashingMonthlyOrder': (request) => {
    const { params, staff, world } = request
    if (!staff.superStaff) return refuse('没有权限！')
    const month = monthIn(request)
    // Without comId all washing companies are taken, with it just that one, and only if its type
    // is '01'.
    const companies = world.companies.where(
      ({ comId, comType }) =>
        comType === '01' && (!params.has('comId') || comId === params.number('comId')),
    )
    // Companies whose sum has a cus_qty of 0 are dropped after summing, so they don't show up as
    // empty rows.
    const rows = companies
      .map(({ comId }) => sumOfBills(world, comId, monthlyBills(world, comId, month)))
      .filter(({ cus_qty }) => cus_qty)
    return ok(rows, { extra: { month } })
  },

  '/fin/finBillCheckInfo/loadFinBillCheckInfo': (request) => {
    const check = findCheck(request)
    return check ? ok(check) : refuse('对账单不存在！')
  },

  '/fin/finBillCheckInfo/updateReceiveState': save((request) => {
    const { params, staff } = request
    const check = findCheck(request)
    // findCheck lets administrators see any company's check, but only the company itself signs. A
    // missing check fails this comparison as well.
    if (check?.comId !== staff.comId) return refuse('对账单不存在！')
    // Only state 1 can be signed, so a second call can't replace the signer, the time or the
    // content of the first.
    if (check.billState !== 1) return refuse('对账单已经签收！')
    const signer = staff.nickname
    Object.assign(check, {
      billState: 2,
      receiveUser: signer,
      receiveUserName: signer,
      receiveTime: now(),
      signContent: params.text('signContent'),
    })
    return ok()
  }),

  '/fin/finBillCheckInfo/exportData': (request) => {
    // Without a check the result is undefined and no spreadsheet is made, where
    // loadFinBillCheckInfo answers with a refusal.
    const check = findCheck(request)
    return (
      check &&
      spreadsheet('对账单', [
        ['编号', '账单金额', '逾期违约金', '已付金额'],
        [check.billNo, check.totalAmount, check.interestAmount, check.payedAmount],
      ])
    )
  },
}
