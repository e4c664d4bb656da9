// One work order for the hotel it was recorded for, to be confirmed and paid. Screens differ in what they show of it.

import { asSeen } from '#blocks/decision'
import { FormSheet, noteField } from '#blocks/form'
import { phoneLink, recordRow } from '#blocks/record'
import { notePaid } from '#business/payments'
import {
  awaitsConfirmation,
  canBePaid,
  customerOrderCall,
  feeOf,
  owed,
  type WorkOrderInfo,
  type WorkOrderStaff,
} from '#business/workOrders'
import { payInWeixin } from '#host'
import { alert, html, nothing, render, type TemplateResult } from '#kit'
import {
  askAside,
  byId,
  getLoginInfo,
  hasRole,
  isOk,
  isWeiXin,
  loadRecord,
  managers,
  networkError,
  onLeave,
  type Screen,
  save,
  t,
  UrlParam,
  whileLocked,
} from '#runtime'
import { initWeixin, preparePayment, startPay } from '#runtime/services'
import { countsOf } from './approval'
import { type OrderAnswer, sideRecord } from './orderView'

export interface CustomerOrderAnswer extends OrderAnswer {
  data: WorkOrderInfo & { submitId?: number; amount?: number }
  /** Who delivers, with their last known position. */
  staffInfo?: { gps?: string }
  cusCheckStaff?: Pick<WorkOrderStaff, 'nickname' | 'loginName'>
}

interface CustomerOrderOptions {
  view: (answer: CustomerOrderAnswer) => TemplateResult
  /** The text keys of the button that sends the confirmation, and of what is said once it is stored. */
  btnSend?: string
  msgSent?: string
}

/** The payable order that bills a work order, if there is one already. */
const billOf = (answer: CustomerOrderAnswer) => sideRecord<{ orderId: number }>(answer, 'payOrder')

/** Who confirmed the order for the hotel, and with which note. */
export const confirmationCard = ({
  cusCheckStaff,
  rec,
}: Pick<CustomerOrderAnswer, 'cusCheckStaff' | 'rec'>) =>
  cusCheckStaff
    ? html`<section class="card" id="checkNoteBox">
        <h3>${t('showWorkOrderInfo.lblConfirmTitle')}</h3>
        ${recordRow(t('showWorkOrderInfo.lblConfirmer'), cusCheckStaff.nickname)}
        ${recordRow(t('showWorkOrderInfo.lblConfirmerTel'), phoneLink(cusCheckStaff.loginName))}
        ${recordRow(t('showWorkOrderInfo.lblConfirmTime'), rec?.cusCheckTime)}
        ${recordRow(t('showWorkOrderInfo.lblCusCheckNote'), rec?.cusCheckNote)}
      </section>`
    : nothing

const call = customerOrderCall('loadCustomerWorkOrderInfo')

/** Needs a `main` and a bar `footerNav` on the screen. */
export class CustomerOrder implements Screen {
  private readonly orderId = UrlParam.param('orderId')
  private readonly main = document.querySelector('main')!
  private readonly footer = byId('footerNav')
  /** Set while somebody's payment waits for its confirmation. */
  private refresh = 0
  private sheet?: FormSheet
  private shown!: CustomerOrderAnswer

  constructor(private readonly options: CustomerOrderOptions) {}

  async plusReady(): Promise<void> {
    if (isWeiXin()) initWeixin()
    window.addEventListener('reloadList', this.reloadData)
    await this.reloadData()
  }

  /** The order as it is by now, before somebody agrees to it. */
  private showAgain = async (): Promise<void> => {
    const answer = await askAside<CustomerOrderAnswer['data']>(call, { orderId: this.orderId })
    if (answer?.data) this.show(answer)
  }

  private reloadData = async (): Promise<void> => {
    // While the screen looks again by itself, the next look makes up for one that fails.
    const tell = this.refresh ? this.watch : undefined
    const data = { orderId: this.orderId }
    const answer = await loadRecord(this.main, call, data, this.reloadData, tell)
    if (answer) this.show(answer as CustomerOrderAnswer)
  }

  private watch = (): void => {
    clearTimeout(this.refresh)
    this.refresh = window.setTimeout(this.reloadData, 3000)
  }

  private show(answer: CustomerOrderAnswer): void {
    this.shown = answer
    render(this.options.view(answer), this.main)
    this.showButtons(answer)
    clearTimeout(this.refresh)
    this.refresh = 0
    if (awaitsConfirmation(answer.data)) this.watch()
  }

  /** Whoever sees the order can confirm it; paying is for those who answer for the hotel. */
  private showButtons({ data: order, cusCheckStaff }: CustomerOrderAnswer): void {
    const owes = canBePaid(order) && hasRole(getLoginInfo().roles, managers)
    // What is confirmed is the submission: an order that no department has taken yet has none.
    const isConfirmable = !cusCheckStaff
    this.footer.hidden = !owes && !isConfirmable
    render(
      html`${
        isConfirmable
          ? html`<button
              type="button"
              class="btn ${owes ? '' : 'btn-primary'}"
              id="divConfirmBox"
              @click=${() => this.confirmation().open()}
            >${t('showWorkOrderInfo.btnReceive')}</button>`
          : nothing
      }
      ${
        owes
          ? html`<button type="button" class="btn btn-primary" id="btnPay" @click=${this.pay}>
              ${t('showWorkOrderInfo.btnPay')} ${feeOf(order)}
            </button>`
          : nothing
      }`,
      this.footer,
    )
  }

  private confirmation(): FormSheet {
    const { btnSend = 'common.btnOK', msgSent = 'common.msgSaveSuccess' } = this.options
    const send = async (button: HTMLElement) => {
      const saved = await save({
        url: customerOrderCall('saveCusCheckWorkResult'),
        type: 'get',
        button,
        // The order may have been submitted anew since the sheet was made.
        data: { submitId: this.shown.data.submitId, ...this.sheet!.values },
        questions: {},
        isAsSeen: asSeen(() => countsOf(this.shown.data), this.showAgain),
      })
      if (!saved) return
      await alert(t(msgSent))
      this.sheet!.close()
      this.reloadData()
    }
    return (this.sheet ??= new FormSheet({
      id: 'dlgApplyChange',
      title: t('showWorkOrderInfo.dlgReceiveTitle'),
      isLong: true,
      fields: html`<div class="fields">
        ${noteField({ name: 'cusCheckNote', label: t('showWorkOrderInfo.lblCusCheckNote'), id: 'checkNote', rows: 7 })}
      </div>`,
      buttons: [{ text: t(btnSend), css: 'btn-check', tap: send }],
    }))
  }

  private pay = async (): Promise<void> => {
    await whileLocked('btnPay', async () => {
      const left = new AbortController()
      onLeave(() => left.abort())
      // It may have been paid since the screen was opened, in another window; or corrected, and cost something else.
      const isAsSeen = asSeen(() => owed(this.shown.data), this.showAgain)
      if (!(await isAsSeen()) || left.signal.aborted || !canBePaid(this.shown.data)) return
      const bill = billOf(this.shown)
      await (bill ? this.payBill(bill, left.signal) : this.payUnbilled(left.signal))
      this.show(this.shown)
    })
    await this.showAgain()
  }

  /** Has the server bill the order. What it answers can be paid in WeChat's browser at once. */
  private async payUnbilled(signal: AbortSignal): Promise<unknown> {
    const answer = await preparePayment({
      url: '/order/orderInfo/savePayWorkOrderInfo',
      data: { workOrderId: this.orderId },
      signal,
      error: ({ statusText }) => alert(networkError(statusText)),
    })
    if (!answer || signal.aborted) return
    if (!isOk(answer)) return alert(answer.message ?? '')
    if (!answer.extra?.json) return alert(t('showWorkOrderInfo.msgSettled'))
    if (isWeiXin()) {
      const result = await payInWeixin(JSON.parse(answer.extra.json))
      if (result === 'cancel') return alert(t('showWorkOrderInfo.msgPayCancelled'))
      if (result !== 'ok') return alert(t('showWorkOrderInfo.msgPayFailed'))
      notePaid({ workOrder: [this.orderId] })
      // The order shows at once that it is paid.
      alert(t('showWorkOrderInfo.msgPaid'))
      return
    }
    // The app pays the bill that the order has now.
    await this.showAgain()
    const bill = billOf(this.shown)
    return bill ? this.payBill(bill, signal) : alert(t('pay.notStarted'))
  }

  private async payBill({ orderId }: { orderId: number }, signal: AbortSignal): Promise<void> {
    const url = '/order/orderInfo/ajax/makePayWorkOrderInfoRequest'
    const { paid } = await startPay(url, { orderId }, { signal })
    if (paid) notePaid({ bill: [orderId], workOrder: [this.orderId] })
  }
}
