// What a washing company's customers owe for a month. The server names the fields of its overviews in another way.
import { format } from '#runtime'

/** The month that bills are about: the one that is over, as "2024-05". */
export function lastMonth(): string {
  const today = new Date()
  return format(new Date(today.getFullYear(), today.getMonth() - 1), 'yyyy-MM')
}

export interface CustomerBill {
  com_name: string
  /** The payable order; none before the customer has got the bill. */
  order_id?: number
  order_amount?: number
  /** For paying late. */
  interest_amount?: number
  /** So much of it was paid. */
  real_interest_amount?: number
  /** 1 paid. */
  pay_state?: number
  real_pay_amount?: number
  nickname?: string
  update_time?: string
}

/** The customers of one business unit. */
export interface UnitBills {
  unitInfo: { unitName: string }
  datas: CustomerBill[]
}

/** What a washing company has billed altogether. */
export interface WashingBills {
  com_id: number
  com_name: string
  cus_qty: number
  sent_qty: number
  not_send_qty: number
  payed_qty: number
  order_amount: number
  pay_amount: number
  real_pay_amount: number
  not_pay_amount: number
  interest_amount: number
  payed_interest_amount: number
}

/** What a bill check keeps of a month. */
export interface BillSnapshot {
  cusDatas: CustomerBill[]
  cus_qty: number
}
