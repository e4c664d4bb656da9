// The payment of several work orders that are ticked in a list.

import { FormSheet, noteField } from '#blocks/form'
import type { Ticks } from '#blocks/list'
import { figures } from '#blocks/record'
import { canBePaid, type WorkOrderInfo } from '#business/workOrders'
import { alert, html, render } from '#kit'
import { addAmounts, t, toFixed } from '#runtime'

export interface BatchPayment {
  /** The washing company that gets the money. */
  receiveComId: number
  /** Joined by commas. */
  orderIds: string
  /** As the payer reads it. */
  totalAmount: string
  payNote: string
}

interface BatchPaymentOptions {
  /**
   * Pays, or books what was paid, and tells the user what became of it. Answers whether it is done; nothing when
   * everything stands as before. The button is locked meanwhile; the signal says that the user has closed the dialog.
   */
  pay: (
    payment: BatchPayment,
    button: HTMLElement,
    signal: AbortSignal,
  ) => Promise<boolean | undefined>
  /** Shows how the orders stand now. */
  reload: () => void
  /** Whoever books money that has come in reads other words than whoever pays. */
  texts: { begin: string; title: string; pay: string; cancel: string; nothingTicked: string }
  /** Which orders can be ticked: those that their customer pays online, unless told otherwise. */
  can?: (order: WorkOrderInfo) => boolean
}

/** What a list needs for it: `ticks: batchPayment({ … })`. */
export function batchPayment<T extends WorkOrderInfo>(options: BatchPaymentOptions): Ticks<T> {
  const { texts } = options
  const counts = document.createElement('div')
  let payment: Omit<BatchPayment, 'payNote'>
  /** Calls off what has been begun since the dialog was opened. */
  let opened = new AbortController()

  const sheet = new FormSheet({
    id: 'dlgPayBatch',
    title: texts.title,
    fields: html`${counts}
      <div class="fields">
        ${noteField({ name: 'payNote', label: t('listWorkOrderInfo.lblPayNote'), rows: 3 })}
      </div>`,
    buttons: [
      { id: 'btnCancelPay', text: texts.cancel, tap: cancel },
      { id: 'btnSavePay', text: texts.pay, tap: pay },
    ],
    onClose: () => opened.abort(),
  })

  function cancel() {
    opened.abort()
    sheet.close()
  }

  async function pay(button: HTMLElement) {
    const { signal } = opened
    const payNote = sheet.values.payNote ?? ''
    const isPaid = await options.pay({ ...payment, payNote }, button, signal)
    if (isPaid === undefined) return
    if (isPaid) sheet.form.reset()
    if (!signal.aborted) sheet.close()
    options.reload()
  }

  const sumOf = (orders: T[]) => toFixed(addAmounts(orders.map((each) => each.washingAmount)), 2)

  function open(orders: T[]) {
    const receiveComId = orders[0]!.comId
    if (orders.some(({ comId }) => String(comId) !== String(receiveComId))) {
      return alert(t('listWorkOrderInfo.msgOneWashingCompany'))
    }
    const totalAmount = sumOf(orders)
    payment = { receiveComId, orderIds: orders.map((each) => each.orderId).join(','), totalAmount }
    opened = new AbortController()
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
    nothingTicked: texts.nothingTicked,
    actions: [{ id: 'btnPayBatch', text: texts.begin, tap: open }],
  }
}
