// Whether work orders are paid, and the payment of several that are ticked in a list.

import { FormSheet, noteField } from '#blocks/form'
import type { Ticks } from '#blocks/list'
import { figures } from '#blocks/record'
import { canBePaid, isPaid, paymentName, type WorkOrderInfo } from '#business/workOrders'
import { alert, html, render, type TemplateResult } from '#kit'
import { addAmounts, t, toFixed } from '#runtime'

/** Whether and how an order is paid. */
export const paymentTag = (order: WorkOrderInfo): TemplateResult =>
  html`<span class="tag ${canBePaid(order) ? 'tag-wait' : isPaid(order) ? 'tag-good' : ''}"
    >${paymentName(order)}</span
  >`

export interface BatchPayment {
  /** The washing company that gets the money. */
  receiveComId: number
  /** Joined by commas. */
  orderIds: string
  /** As the payer reads it. */
  totalAmount: string
  payNote: string
}

export interface BatchPaymentOptions {
  /** Pays, or books what was paid, and tells the user what became of it. */
  pay: (payment: BatchPayment, button: HTMLElement, sheet: FormSheet) => unknown
  payText: string
  nothingTicked: string
  /** Which orders can be ticked: those that their customer pays online, unless told otherwise. */
  can?: (order: WorkOrderInfo) => boolean
}

/** What a list needs for it: `ticks: batchPayment({ … })`. */
export function batchPayment<T extends WorkOrderInfo>(options: BatchPaymentOptions): Ticks<T> {
  const counts = document.createElement('div')
  let payment: Omit<BatchPayment, 'payNote'>

  const sheet = new FormSheet({
    id: 'dlgPayBatch',
    title: t('listWorkOrderInfo.dlgPayTitle'),
    fields: html`${counts}
      <div class="fields">
        ${noteField({ name: 'payNote', label: t('listWorkOrderInfo.lblPayNote'), rows: 3 })}
      </div>`,
    buttons: [
      { id: 'btnCancelPay', text: t('listWorkOrderInfo.btnCancelPay'), tap: () => sheet.close() },
      {
        id: 'btnSavePay',
        text: options.payText,
        tap: (button) =>
          options.pay({ ...payment, payNote: sheet.values.payNote ?? '' }, button, sheet),
      },
    ],
  })

  const sumOf = (orders: T[]) => toFixed(addAmounts(orders.map((each) => each.washingAmount)), 2)

  function open(orders: T[]) {
    const receiveComId = orders[0]!.comId
    if (orders.some(({ comId }) => String(comId) !== String(receiveComId))) {
      return alert(t('listWorkOrderInfo.msgOneWashingCompany'))
    }
    const totalAmount = sumOf(orders)
    payment = { receiveComId, orderIds: orders.map((each) => each.orderId).join(','), totalAmount }
    render(
      figures([
        { label: t('listWorkOrderInfo.lblPayQty'), value: orders.length, id: 'payOrderQty' },
        { label: t('listWorkOrderInfo.lblPayAmount'), value: totalAmount, id: 'payOrderAmount' },
      ]),
      counts,
    )
    sheet.open()
  }

  return {
    name: 'orderId',
    value: ({ orderId }) => orderId,
    can: options.can ?? canBePaid,
    sum: sumOf,
    nothingTicked: options.nothingTicked,
    actions: [{ id: 'btnPayBatch', text: t('listWorkOrderInfo.btnBatchPay'), tap: open }],
  }
}
