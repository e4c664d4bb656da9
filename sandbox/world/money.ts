// What companies owe each other as payable orders.
import type { OrderInfo } from '#business/payments'
import { Table } from './table'

export interface Money {
  payables: Table<OrderInfo, 'orderId'>
}

export const makeMoney = (): Money => ({
  payables: new Table<OrderInfo, 'orderId'>('orderId', 700001),
})
