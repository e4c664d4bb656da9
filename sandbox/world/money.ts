// Amounts, and what companies owe each other as payable orders.
import type { OrderInfo } from '#business/payments'
import { Table } from './table'

/** Amounts in the sample world have two decimals. */
export const cents = (amount: number) => Math.round(amount * 100) / 100

export interface Money {
  payables: Table<OrderInfo, 'orderId'>
}

export const makeMoney = (): Money => ({
  payables: new Table<OrderInfo, 'orderId'>('orderId', 650001),
})
