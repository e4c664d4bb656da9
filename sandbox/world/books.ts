// What the platform writes down of money besides payments: monthly statements, interest that was returned, transfers to
// people, and entries made by hand.
import type {
  FinBillCheckInfo,
  FinCompanyFlowInfo,
  FinFacOrderRebateInterestLog,
  FinTransferPayLog,
} from '#business/finance'
import type { Calendar } from './calendar'
import type { People } from './people'
import { Table } from './table'

/**
 * Filled once by makeBooks, which builds new tables at each call, so two worlds share no rows.
 */
export interface Books {
  companyFlows: Table<FinCompanyFlowInfo, 'id'>
  billChecks: Table<FinBillCheckInfo, 'id'>
  rebates: Table<FinFacOrderRebateInterestLog, 'id'>
  payouts: Table<FinTransferPayLog, 'id'>
}

export function makeBooks({ cast, members }: People, calendar: Calendar): Books {
  const books: Books = {
    companyFlows: new Table('id', 5701),
    billChecks: new Table('id', 5401),
    rebates: new Table('id', 5501),
    payouts: new Table('id', 5601),
  }
  const { laundry, maker, large, prepaid } = cast
  // Each row reads: days ago, who pays, who receives. The payer goes into comId and the receiver
  // into receiveComId, so swapping the two would turn the flow round.
  for (const [ago, from, to, sourceType, amount, payType, finType] of [
    [30, large, laundry, '三季度洗涤费尾款', 12_500, 'BANK', '0'],
    [12, laundry, maker, '浴巾采购', 8600, 'BANK', '1'],
    [3, prepaid, laundry, '线下充值', 3000, 'MANUAL', '2'],
  ] as const) {
    // payTime carries just the day, while createTime adds an hour and is capped at the present
    // moment by the calendar.
    books.companyFlows.add({
      comId: from.comId,
      comName: from.comName,
      sourceType,
      amount,
      interest: 0,
      receiveComId: to.comId,
      receiveComName: to.comName,
      payTime: calendar.day(ago),
      payType,
      finType,
      state: 1,
      createTime: calendar.time(ago, '16:30:00'),
    })
  }
  // The return times count down as the number rises: 70 - 30 gives 40 days ago for the first
  // instalment, 70 - 60 gives 10 for the second.
  for (const planNo of [1, 2]) {
    books.rebates.add({
      comId: laundry.comId,
      facOrderId: 2901,
      facOrderTitle: '布草采购订单 2901',
      facOrderMonthCount: 6,
      facPlanId: 290_100 + planNo,
      facPlanTitle: `第${planNo}期`,
      planAmount: 310.5,
      planInterest: 10.5,
      returnInterest: 10.5,
      returnTime: calendar.time(70 - planNo * 30, '02:00:00'),
    })
  }
  // The laundry needs at least one member here, or the destructuring throws.
  const { staffId } = members.find(({ comId }) => comId === laundry.comId)!
  // The sums have to agree: 96 paid out and 24 in tax make the total of 120.
  books.payouts.add({
    comId: laundry.comId,
    staffId,
    openId: 'wx-chenguoping',
    refOrderId: '690001',
    totalAmount: 120,
    payAmount: 96,
    payTax: 24,
    returnState: 'SUCCESS',
    createTime: calendar.time(15, '11:00:00'),
    returnTime: calendar.time(15, '11:00:04'),
  })
  return books
}
