/*
 * Describes the payment report as data: columns that know how to read a row, and bands of rows
 * from byBuyer. The amounts are worked out there once per order; the columns merely pick from the
 * result. One `now` sets the title, the range of months and what counts as late, so these can't
 * disagree.
 */
import type { Report, ReportColumn } from '#blocks/report'
import type { FacOrderInfo } from '#business/supplyOrders'
import { dayIn, format, getMonthBetween, t } from '#runtime'
import { byBuyer, type OrderPayments } from './orderPayments'
import './paymentReport.css'

const text = (key: string) => t(`facOrderReport.${key}`)

/**
 * A function, so the titles are looked up when a report is built, not when the module loads. An
 * order without a payment plan has no first payment and gets an empty cell.
 */
const figures = (): ReportColumn<OrderPayments>[] => [
  {
    title: text('thBuyer'),
    spans: true,
    pinned: 104,
    // Read from the order, because the bands hold nothing but rows.
    value: ({ order }) => order.cusComName,
  },
  { title: text('thId'), pinned: 68, value: ({ order }) => order.id },
  { title: text('thDate'), value: ({ order }) => dayIn(order.createTime) },
  { title: text('thTotal'), kind: 'amount', value: ({ order }) => order.totalAmount },
  { title: text('thFirst'), kind: 'amount', value: ({ first }) => first ?? '' },
  { title: text('thMonthCount'), kind: 'count', value: ({ order }) => order.monthCount },
  { title: text('thMonthly'), kind: 'amount', value: ({ monthly }) => monthly },
  { title: text('thPaid'), kind: 'amount', matters: true, value: ({ paid }) => paid },
  { title: text('thOpen'), kind: 'amount', matters: true, value: ({ open }) => open },
  { title: text('thPayDay'), kind: 'count', value: ({ payDay }) => payDay },
]

/** From January of this year to three years from now. */
const months = (today: Date): ReportColumn<OrderPayments>[] =>
  getMonthBetween(
    new Date(today.getFullYear(), 0),
    new Date(today.getFullYear(), today.getMonth() + 36),
  ).map((month) => ({
    title: format(new Date(`${month}-01T00:00`), text('monthForm')),
    kind: 'amount',
    // The key has to be "yyyy-MM", as in the row's months; a month without instalments stays empty
    // instead of showing 0.
    value: (row) => row.months[month]?.amount ?? '',
    look: (row) => row.months[month]?.look,
  }))

/** `now` is when the screen was opened: what was due before is late. */
export const paymentReport = (orders: FacOrderInfo[], now: Date): Report<OrderPayments> => ({
  title: format(now, text('dayForm')) + text('txtTitle'),
  columns: [...figures(), ...months(now)],
  bands: byBuyer(orders, now),
})
