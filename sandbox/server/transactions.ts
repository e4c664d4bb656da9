// What has been paid, as the platform writes it down: a line for each payment on a payable order.
import type { TransactionLog } from '#business/finance'
import type { World } from '../world'
import { cents } from '../world/money'
import type { Request } from './call'

/** What the server also knows: between which companies, and for which order. */
export interface Transaction extends TransactionLog {
  comId: number
  cusComId: number
  orderId: number
  payNo: string
}

const online = ['WEIXIN', 'CCB', 'HUIFU']

/** The newest first. */
export const transactionsIn = ({ payables }: World): Transaction[] =>
  payables.rows
    .flatMap((order) =>
      order.orderPayLogs.map(({ payAmount, payTime, payType }, index): Transaction => {
        const { orderId, title, orderType, orderTypeName, orderTime } = order
        return {
          id: orderId * 100 + index,
          orderId,
          title,
          orderType,
          orderTypeName,
          orderTime,
          orderAmount: order.orderAmount,
          interestAmount: order.interestAmount,
          comId: order.receiveComId,
          comName: order.receiveComName,
          cusComId: order.comId,
          cusComName: order.comName,
          payNo: `P${payTime.replace(/\D/g, '')}${orderId}`,
          payTime,
          payType,
          payAmount,
          // The channel keeps six in a thousand.
          feeAmount: online.includes(payType) ? cents(payAmount * 0.006) : 0,
        }
      }),
    )
    .sort((one, other) => other.payTime.localeCompare(one.payTime))

/** Whether a moment lies between two days, as far as they are asked for. */
export function isWithin({ params }: Request, time: string, start: string, end: string): boolean {
  const day = time.slice(0, 10)
  const [first, last] = [params.text(start), params.text(end)]
  return (!first || day >= first) && (!last || day <= last)
}
