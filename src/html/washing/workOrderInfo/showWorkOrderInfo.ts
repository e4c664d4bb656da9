// One work order for the washing company's staff, with what this member of it may do.
import {
  addToTitleBar,
  deliverySheet,
  FormSheet,
  type OrderAnswer,
  orderReceipt,
  orderView,
  ReceiptPrinter,
  receiptLines,
  sideRecord,
} from '#blocks'
import { alert, confirm, html, icon, nothing, render, stateBox } from '#kit'
import { type OrderAction, orderActions, type SubmitOrder, type WorkOrderInfo } from '#records'
import {
  ajax,
  fireReloadList,
  getLoginInfo,
  getLoginStaffId,
  goBack,
  initWeixin,
  initWindowReady,
  isApp,
  isCode,
  isOk,
  isWeiXin,
  makeAjaxUrl,
  openWindow,
  save,
  t,
  UrlParam,
} from '#runtime'

initWindowReady({ plusReady })

const workOrderId = UrlParam.param('orderId') ?? ''
let order: WorkOrderInfo | undefined
let submitId = UrlParam.param('submitId') ?? ''
const main = document.querySelector('main')!
const footer = document.getElementById('footerNav')!
const url = (call: string) => makeAjaxUrl(`/washing/workOrderInfo/ajax/${call}`)

async function plusReady() {
  if (isWeiXin()) initWeixin()
  if (isApp() && isCode(getLoginInfo().workOrderPrintFlag, 1)) showPrinting()
  // The order may have been corrected on the screen that this one opened.
  window.addEventListener('reloadList', reloadData)
  await reloadData()
}

async function reloadData() {
  if (!order) render(stateBox('loading'), main)
  const data = { orderId: workOrderId }
  const answer = (await ajax({ url: url('loadMainWorkOrderInfo'), data })) as
    | OrderAnswer
    | undefined
  if (!answer || !isOk(answer)) {
    const message = isCode(answer?.state, 1)
      ? t('showWorkOrderInfo.msgOrderDeleted')
      : answer?.message
    footer.hidden = true
    render(stateBox('failed', message, answer ? undefined : reloadData), main)
    if (message) await alert(message)
    return
  }
  const submit = sideRecord<SubmitOrder>(answer, 'rec')
  submitId ||= String(submit?.submitId ?? '')
  order = answer.data
  render(orderView(answer, { roles: getLoginInfo().roles }), main)
  showActions(answer, submit)
}

/** The order as it is now, here and in the list that led here. */
async function showChange() {
  fireReloadList()
  await reloadData()
}

/** Made once: it holds what was read for the delivery. */
let delivery: ReturnType<typeof deliverySheet> | undefined

/** The most urgent stands last, under the thumb. */
function showActions({ data: order }: OrderAnswer, submit: SubmitOrder | undefined) {
  const { actions, notice } = orderActions(order, submit, getLoginStaffId())
  const all: [OrderAction, id: string, text: string, tap: () => void][] = [
    ['cancel', 'btnToCancel', t('showWorkOrderInfo.btnCancelOrder'), cancelOrder],
    ['apply', 'btnApply', t('showWorkOrderInfo.btnApply'), application().open],
    ['edit', 'btnToEdit', t('common.btnEdit'), editOrder],
    [
      'confirmDelivery',
      'btnSendConfirm',
      t('showWorkOrderInfo.btnSendConfirm'),
      () => (delivery ??= deliverySheet(workOrderId)).open(),
    ],
    ['decide', 'btnCheckApply', t('showWorkOrderInfo.btnCheckApply'), decision(order).open],
  ]
  const offered = all.filter(([action]) => actions.has(action))
  footer.hidden = !offered.length && !notice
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
    footer,
  )
}

function showPrinting() {
  const printer = new ReceiptPrinter()
  const print = () => {
    if (!getLoginInfo().printAddr) printer.choose()
    else if (order) printer.print(receiptLines(orderReceipt(order)))
  }
  addToTitleBar(
    html`<button type="button" id="btnPrint" aria-label=${t('showWorkOrderInfo.btnPrint')} @click=${print}>
        ${icon('printer')}
      </button>
      <button
        type="button"
        id="btnPrinterSetting"
        aria-label=${t('showWorkOrderInfo.btnPrinterSetting')}
        @click=${() => printer.choose()}
      >
        ${icon('settings')}
      </button>`,
  )
  if (!getLoginInfo().printAddr) printer.choose()
}

const editOrder = () =>
  openWindow(
    `/html/washing/workOrderInfo/editWorkOrderInfo.html?orderId=${workOrderId}&submitId=${submitId}`,
  )

async function cancelOrder() {
  if (!(await confirm(t('showWorkOrderInfo.msgConfirmDelete'), { danger: true }))) return
  const saved = await save({
    url: url('updateSubmitState'),
    type: 'get',
    button: '#btnToCancel',
    data: { submitId, state: 3 },
  })
  if (!saved) return
  fireReloadList()
  goBack()
}

/** Whoever wants to change an order that is submitted asks for it. */
function application(): FormSheet {
  const sheet = new FormSheet({
    id: 'dlgApplyChange',
    title: t('showWorkOrderInfo.btnApply'),
    fields: html`<div class="fields">
      <label class="field">
        <span>${t('showWorkOrderInfo.lblApplyReason')}</span>
        <textarea id="applyReason" name="applyReason"></textarea>
      </label>
    </div>`,
    buttons: [
      {
        id: 'btnSaveApply',
        text: t('common.btnOK'),
        tap: async (button) => {
          const saved = await save({
            url: url('saveApply'),
            type: 'get',
            button,
            data: { orderId: workOrderId, ...sheet.values },
          })
          if (!saved) return
          await alert(t('showWorkOrderInfo.msgApplySuccess'))
          sheet.close()
          showChange()
        },
      },
    ],
  })
  return sheet
}

function decision({ applyReason }: WorkOrderInfo): FormSheet {
  const decide = (checkState: number) => async (button: HTMLElement) => {
    const saved = await save({
      url: url('saveEditCheck'),
      type: 'get',
      button: [button, ...sheet.form.querySelectorAll<HTMLElement>('.btn-check')],
      data: { orderId: workOrderId, checkState, ...sheet.values },
    })
    if (!saved) return
    await alert(t('showWorkOrderInfo.msgCheckSuccess'))
    sheet.close()
    showChange()
  }
  const sheet = new FormSheet({
    id: 'dlgCheckApply',
    title: t('showWorkOrderInfo.btnCheckApply'),
    fields: html`<div class="fields">
      <p id="pApplyReason">${applyReason}</p>
      <label class="field">
        <span>${t('showWorkOrderInfo.lblCheckNote')}</span>
        <textarea id="checkNote" name="checkNote"></textarea>
      </label>
    </div>`,
    buttons: [
      { text: t('showWorkOrderInfo.btnRefuse'), css: 'btn-check', data: 3, tap: decide(3) },
      { text: t('showWorkOrderInfo.btnAgree'), css: 'btn-check', data: 2, tap: decide(2) },
    ],
  })
  return sheet
}
