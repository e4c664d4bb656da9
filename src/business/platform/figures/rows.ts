/** 0 of all time, 1 of this year, 2 of this month, 3 of today. */
export type Period = 0 | 1 | 2 | 3

/** Linen sold to washing companies. */
export interface Sales {
  type: Period
  total_amount: number
  overdue_interest: number
}

/** The instalments that it is paid by. */
export interface Instalments {
  type: Period
  plan_count: number
  plan_amount: number
  interest: number
  overdue_interest: number
}

/** Those that are due this month. */
export interface DueInstalments extends Omit<Instalments, 'type' | 'plan_amount'> {
  total_amount: number
  payed_amount: number
  notpay_amount: number
}

export interface SalesReport {
  facOrderAmount?: Sales[]
  allPlanAmount?: Instalments[]
  monthFacOrderAmount?: DueInstalments
}

/** What a company owes for linen. */
export interface CompanyDebt extends Omit<Instalments, 'type'> {
  com_name: string
  payed_amount: number
  notpay_amount: number
}

export const months = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12] as const
type Month = (typeof months)[number]

/** What a washing company has washed in the last twelve months, and for how much. */
export type WashedMonths = {
  com_name: string
  amount: number
  total_qty: number
} & Record<`mon${Month}` | `mon${Month}_qty`, number>

/** How many work orders there were in a month. */
export interface MonthOrders {
  mon: string
  cnt: number
  get_cnt: number
  back_cnt: number
  send_cnt: number
}

/** The same with their fees, for each kind of order by itself. */
export interface MonthFees {
  /** The month. */
  order_date: string
  /** 0 collected, 1 delivered. */
  order_type: 0 | 1
  cnt: number
  amount: number
}
