// The payment of several work orders that are ticked in a list.

import { FormSheet, noteField } from '#blocks/form'
import type { ListScreen, Ticks } from '#blocks/list'
import { figures } from '#blocks/record'
import { canBePaid, orderName, paymentName, type WorkOrderInfo } from '#business/workOrders'
import { alert, html, render } from '#kit'
import { addAmounts, fact, t, toFixed } from '#runtime'

export interface BatchPayment {
  /** The washing company that gets the money. */
  receiveComId: number
  /** Joined by commas. */
  orderIds: string
  /** As the payer reads it. */
  totalAmount: string
  payNote: string
}

interface BatchPaymentOptions<T extends object> {
  /**
   * Pays, or books what was paid, and tells the user what became of it. Answers nothing unless it is done: the same can be
   * tried again. The button is locked meanwhile; the signal says that the user has closed the dialog.
   */
  pay: (
    payment: BatchPayment,
    button: HTMLElement,
    signal: AbortSignal,
  ) => Promise<boolean | undefined>
  /** The one with the orders. */
  list: () => ListScreen<T>
  /** Whoever books money that has come in reads other words than whoever pays. */
  texts: { begin: string; title: string; pay: string; cancel: string; nothingTicked: string }
  /** Which orders can be ticked: those that their customer pays online, unless told otherwise. */
  can?: (order: WorkOrderInfo) => boolean
}

/** What a list needs for it: `agreedTo: owed, ticks: batchPayment({ … })`. */
export function batchPayment<T extends WorkOrderInfo>(options: BatchPaymentOptions<T>): Ticks<T> {
  const { texts, list, can = canBePaid } = options
  const counts = document.createElement('div')
  let ticked: T[]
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
    if (!(await areAsSeen())) return
    const payment = {
      receiveComId: ticked[0]!.comId,
      orderIds: ticked.map(({ orderId }) => orderId).join(','),
      totalAmount: sumOf(ticked),
      payNote: sheet.values.payNote ?? '',
    }
    // The money may have gone all the same.
    if (!(await options.pay(payment, button, signal))) return void list().lookAgain()
    sheet.form.reset()
    if (!signal.aborted) sheet.close()
    list().refresh()
  }

  /** They may cost something else by now, or be on their way to being paid in another window. */
  async function areAsSeen(): Promise<boolean> {
    const isSame = await list().asSeen(...ticked)()
    const { records } = list()
    const now = ticked.map(
      (order) => records.find(({ orderId }) => orderId === order.orderId) ?? order,
    )
    const over = now.filter((order) => !can(order))
    ticked = now.filter(can)
    showSum()
    if (!ticked.length) sheet.close()
    if (over.length) await alert(over.map((order) => fact(orderName(order), paymentName(order))))
    return isSame && !over.length
  }

  const sumOf = (orders: T[]) => toFixed(addAmounts(orders.map((each) => each.washingAmount)), 2)

  function open(orders: T[]) {
    const receiveComId = orders[0]!.comId
    if (orders.some(({ comId }) => String(comId) !== String(receiveComId))) {
      return alert(t('listWorkOrderInfo.msgOneWashingCompany'))
    }
    ticked = orders
    opened = new AbortController()
    showSum()
    sheet.open()
  }

  const showSum = () =>
    render(
      figures([
        { label: t('listWorkOrderInfo.lblPayQty'), value: ticked.length, id: 'payOrderQty' },
        { label: t('listWorkOrderInfo.lblPayAmount'), value: sumOf(ticked), id: 'payOrderAmount' },
      ]),
      counts,
    )

  return {
    name: 'orderId',
    value: ({ orderId }) => orderId,
    can,
    sum: sumOf,
    nothingTicked: texts.nothingTicked,
    actions: [{ id: 'btnPayBatch', text: texts.begin, tap: open }],
  }
}
