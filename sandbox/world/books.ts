// What the platform writes down of money: each payment, monthly statements, interest that was returned, transfers to
// people, and entries made by hand.
import type { CompanyInfo } from '#business/companies'
import type {
  FinBillCheckInfo,
  FinCompanyFlowInfo,
  FinFacOrderRebateInterestLog,
  FinTransferPayLog,
  TransactionLog,
} from '#business/finance'
import type { Calendar } from './calendar'
import { cents } from './linen'
import type { People } from './people'
import { Table } from './table'

/** What the server also knows: between which companies, and for which order. */
export interface Transaction extends TransactionLog {
  comId: number
  cusComId: number
  orderId: number
  payNo: string
}

export interface Books {
  transactions: Table<Transaction, 'id'>
  companyFlows: Table<FinCompanyFlowInfo, 'id'>
  billChecks: Table<FinBillCheckInfo, 'id'>
  rebates: Table<FinFacOrderRebateInterestLog, 'id'>
  payouts: Table<FinTransferPayLog, 'id'>
}

const MONTHLY_BILL = 4
const online = ['WEIXIN', 'CCB', 'HUIFU']

/** The channel keeps six in a thousand of what is paid online. */
export const feeOf = (payType: string, payAmount: number): number =>
  online.includes(payType) ? cents(payAmount * 0.006) : 0

export const payNoOf = (payTime: string, orderId: number) =>
  `P${payTime.replace(/\D/g, '')}${orderId}`

type Kind = [orderType: number, orderTypeName: string]

export function makeBooks({ cast, members }: People, calendar: Calendar): Books {
  const books: Books = {
    transactions: new Table('id', 780001),
    companyFlows: new Table('id', 5301),
    billChecks: new Table('id', 5401),
    rebates: new Table('id', 5501),
    payouts: new Table('id', 5601),
  }
  const { laundry, maker, payer, large, prepaid } = cast
  const month = (ago: number) => {
    const [year = 0, now = 0] = calendar.day().split('-').map(Number)
    return new Date(Date.UTC(year, now - 1 - ago, 1)).toISOString().slice(0, 7)
  }
  const pays = (
    [from, to]: [CompanyInfo, CompanyInfo],
    ago: number,
    [orderType, orderTypeName]: Kind,
    [orderAmount, interestAmount = 0]: number[],
    payType: string,
  ) => {
    const orderId = 690001 + books.transactions.rows.length
    const payTime = calendar.time(ago, '15:20:00')
    const payAmount = cents(orderAmount! + interestAmount)
    books.transactions.add({
      ...{ orderId, orderType, orderTypeName, orderAmount: orderAmount!, interestAmount },
      title: `${payTime.slice(0, 7)} ${orderTypeName}`,
      ...{ comId: to.comId, comName: to.comName, cusComId: from.comId, cusComName: from.comName },
      ...{ orderTime: calendar.time(ago + 3, '09:00:00'), payTime, payType, payAmount },
      ...{ payNo: payNoOf(payTime, orderId), feeAmount: feeOf(payType, payAmount) },
    })
  }
  const bill: Kind = [MONTHLY_BILL, '月账单']
  pays([large, laundry], 64, bill, [18_640.5], 'HUIFU')
  pays([payer, laundry], 62, bill, [6320], 'MANUAL')
  pays([laundry, maker], 40, [7, '供货订单分期'], [310.5], 'HUIFU')
  pays([large, laundry], 33, bill, [19_205.8, 28.8], 'HUIFU')
  pays([prepaid, laundry], 20, [3, '充值'], [5000], 'WEIXIN')
  pays([payer, laundry], 4, bill, [5980], 'HUIFU')

  for (const [ago, from, to, sourceType, amount, payType, finType] of [
    [30, large, laundry, '三季度洗涤费尾款', 12_500, 'BANK', '0'],
    [12, laundry, maker, '浴巾采购', 8600, 'BANK', '1'],
    [3, prepaid, laundry, '线下充值', 3000, 'MANUAL', '2'],
  ] as const) {
    books.companyFlows.add({
      ...{ comId: from.comId, comName: from.comName, sourceType, amount, interest: 0 },
      ...{ receiveComId: to.comId, receiveComName: to.comName, payTime: calendar.day(ago) },
      ...{ payType, finType, state: 1, createTime: calendar.time(ago, '16:30:00') },
    })
  }
  for (const ago of [3, 2, 1]) {
    const isSigned = ago > 1
    books.billChecks.add({
      ...{ comId: laundry.comId, billNo: `DZ${month(ago).replace('-', '')}`, billType: 1 },
      ...{ billMonth: month(ago), totalAmount: 42_000 + ago * 1310.5, interestAmount: 28.8 },
      ...{ payedAmount: 40_000, customerQty: 12, billState: isSigned ? 2 : 1 },
      receiveUser: isSigned ? '何静' : '',
      receiveTime: isSigned ? calendar.time(ago * 30 - 6, '10:12:00') : '',
    })
  }
  for (const planNo of [1, 2]) {
    books.rebates.add({
      ...{ comId: laundry.comId, facOrderId: 2101, facOrderTitle: '布草采购订单 2101' },
      ...{ facOrderMonthCount: 6, facPlanId: 210_100 + planNo, facPlanTitle: `第${planNo}期` },
      ...{ planAmount: 310.5, planInterest: 10.5, returnInterest: 10.5 },
      returnTime: calendar.time(70 - planNo * 30, '02:00:00'),
    })
  }
  const { staffId } = members.find(({ comId }) => comId === laundry.comId)!
  books.payouts.add({
    ...{ comId: laundry.comId, staffId, openId: 'wx-chenguoping', refOrderId: '690001' },
    ...{ totalAmount: 120, payAmount: 96, payTax: 24, returnState: 'SUCCESS' },
    ...{ createTime: calendar.time(15, '11:00:00'), returnTime: calendar.time(15, '11:00:04') },
  })
  return books
}
