// The screen of one work order for the washing company's staff, with what this member of it may do.

import { printButtons, receiptLines } from '#blocks/receipt'
import {
  type OrderAction,
  orderActions,
  type SubmitOrder,
  type WorkOrderInfo,
  workOrderCall,
} from '#business/workOrders'
import { deliverySheet } from '#business/workOrders/arriving'
import { appRuntime } from '#host'
import { alert, confirm, html, nothing, render, stateBox, type TemplateResult } from '#kit'
import {
  byId,
  getLoginInfo,
  getLoginStaffId,
  goBack,
  isCode,
  isOk,
  isWeiXin,
  openWindow,
  requestQuietly,
  type Screen,
  save,
  t,
  tellNewsFromHere,
  UrlParam,
} from '#runtime'
import { initWeixin } from '#runtime/services'
import { type ApplyState, editApplication } from './editApplication'
import { orderReceipt } from './orderReceipt'
import { type OrderAnswer, type OrderViewOptions, orderView, sideRecord } from './orderView'

interface OrderScreenOptions {
  /** Draws the order; the whole view unless told otherwise. */
  draw?: (answer: OrderAnswer, options: OrderViewOptions) => TemplateResult
  /** Nothing can be done here, so cancelled orders are shown, too. */
  isReadOnly?: boolean
  /** Prints whatever the company's settings say, and as soon as a printer is chosen. */
  printsAtOnce?: boolean
  /** Refuses every order whose record isn't in its normal state. */
  isOnlyNormal?: boolean
}

/** `initWindowReady(new OrderScreen())`: the address names the order. */
export class OrderScreen implements Screen {
  private readonly orderId = UrlParam.param('orderId') ?? ''
  private submitId = UrlParam.param('submitId') ?? ''
  private order?: WorkOrderInfo
  /** Both are made once: they hold what was read and typed. */
  private delivery?: ReturnType<typeof deliverySheet>
  private application?: ReturnType<typeof editApplication>
  /** How far the user has brought an application to change the order. */
  private applied?: ApplyState
  private loads = 0
  /** Runs when the order first stands there. */
  private opened?: () => void
  private readonly main = document.querySelector('main')!
  private readonly footer = byId('footerNav')

  constructor(private readonly options: OrderScreenOptions = {}) {}

  plusReady = async (): Promise<void> => {
    const { isReadOnly, printsAtOnce } = this.options
    if (isWeiXin()) initWeixin()
    const prints = printsAtOnce || isCode(getLoginInfo().workOrderPrintFlag, 1)
    if (appRuntime() && prints && !isReadOnly) {
      const receipt = () => this.order && receiptLines(orderReceipt(this.order))
      this.opened = () => printButtons({ receipt, printsAtOnce })
    }
    // The order may have been corrected on the screen that this one opened.
    window.addEventListener('reloadList', this.reloadData)
    await this.reloadData()
  }

  private reloadData = async (): Promise<void> => {
    const { isReadOnly, isOnlyNormal } = this.options
    const load = ++this.loads
    const isFirst = !this.order
    if (isFirst) render(stateBox('loading'), this.main)
    // The server learns that the message which led here has been read.
    const [msgRefId, messageType] = ['msgRefId', 'messageType'].map((name) => UrlParam.param(name))
    const data = { orderId: this.orderId, msgRefId, messageType }
    const call = workOrderCall('loadMainWorkOrderInfo')
    const loaded = await requestQuietly(call, data, { takesRefusals: true })
    if (load !== this.loads) return
    const isLost = typeof loaded === 'string'
    // What is shown may be old, and is better than nothing.
    if (isLost && this.order) return alert(loaded)
    const answer = isLost ? undefined : (loaded as OrderAnswer)
    const isRefused = isOnlyNormal && isOk(answer) && answer?.data && !isCode(answer.data.state, 1)
    const isDeleted = isCode(answer?.state, 1) || isRefused
    const isShown = answer?.data && (isDeleted ? isReadOnly : isOk(answer))
    if (!answer || !isShown) {
      this.order = undefined
      // The list behind may still show it.
      if (answer) tellNewsFromHere()
      const refused = !isOk(answer) && answer?.message
      const message = isDeleted ? t('showWorkOrderInfo.msgOrderDeleted') : refused
      this.footer.hidden = true
      const reason = isLost ? loaded : message || t('common.msgNoRecord')
      render(stateBox('failed', reason, message ? undefined : this.reloadData), this.main)
      // Whoever has seen the order reads it in its place.
      if (message && isFirst) await alert(message)
      return
    }
    this.show(answer)
  }

  private show(answer: OrderAnswer): void {
    const { draw = orderView, isReadOnly } = this.options
    const submit = sideRecord<SubmitOrder>(answer, 'rec')
    this.submitId ||= String(submit?.submitId ?? '')
    this.order = answer.data
    render(draw(answer, { roles: getLoginInfo().roles }), this.main)
    if (!isReadOnly) this.showActions(answer.data, submit)
    this.opened?.()
    this.opened = undefined
  }

  /** The most urgent stands last, under the thumb. */
  private showActions(order: WorkOrderInfo, submit: SubmitOrder | undefined): void {
    const { actions, notice: stands } = orderActions(order, submit, getLoginStaffId())
    this.application ??= editApplication(this.orderId, (applied) => {
      this.applied = applied
      this.reloadData()
    })
    const { application, applied } = this
    const isAsLeft = isCode(order.applyState, applied)
    // Who has applied waits for a colleague's decision.
    if (isAsLeft) actions.delete('decide')
    const told = applied === 1 ? 'txtApplied' : 'txtDecided'
    const notice = isAsLeft ? t(`showWorkOrderInfo.${told}`) : stands
    const all: [OrderAction, id: string, text: string, tap: () => void][] = [
      ['cancel', 'btnToCancel', t('showWorkOrderInfo.btnCancelOrder'), this.cancelOrder],
      ['apply', 'btnApply', t('showWorkOrderInfo.btnApply'), application.apply],
      ['edit', 'btnToEdit', t('common.btnEdit'), this.editOrder],
      [
        'confirmDelivery',
        'btnSendConfirm',
        t('showWorkOrderInfo.btnSendConfirm'),
        () => (this.delivery ??= deliverySheet()).open(order),
      ],
      [
        'decide',
        'btnCheckApply',
        t('showWorkOrderInfo.btnCheckApply'),
        () => application.decide(order),
      ],
    ]
    const offered = all.filter(([action]) => actions.has(action))
    this.footer.hidden = !offered.length && !notice
    render(
      html`${notice ? html`<p class="muted">${notice}</p>` : nothing}
        ${offered.map(
          ([, id, text, tap], index) =>
            html`<button
              type="button"
              class="btn ${index === offered.length - 1 ? 'btn-primary' : ''}"
              id=${id}
              @click=${tap}
            >${text}</button>`,
        )}`,
      this.footer,
    )
  }

  private editOrder = (): void =>
    openWindow(
      `/html/washing/workOrderInfo/editWorkOrderInfo.html?orderId=${this.orderId}&submitId=${this.submitId}`,
    )

  private cancelOrder = async (): Promise<void> => {
    const isSure = await confirm(t('showWorkOrderInfo.msgConfirmDelete'), {
      title: t('common.msgTitle'),
      ok: t('showWorkOrderInfo.btnCancelOrder'),
      cancel: t('listWorkOrderInfo.btnKeepOrder'),
      danger: true,
    })
    if (!isSure) return
    const saved = await save({
      url: workOrderCall('updateSubmitState'),
      type: 'get',
      button: '#btnToCancel',
      data: { submitId: this.submitId, state: 3 },
      // It may have been decided on meanwhile.
      afterRefusal: this.reloadData,
    })
    if (!saved) return
    goBack()
  }
}
