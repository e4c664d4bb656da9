// One work order for the hotel it was recorded for: what came and went, to be confirmed and paid.
import {
  FormSheet,
  feeOf,
  logCard,
  mapButton,
  type OrderAnswer,
  orderHead,
  orderLinesCard,
  paymentTag,
  phoneLink,
  photosCard,
  recordRow,
  staffNames,
} from '#blocks'
import { askWeixin, payInWeixin } from '#host'
import { alert, html, nothing, render, stateBox, toast } from '#kit'
import {
  awaitsConfirmation,
  canBePaid,
  isBilled,
  isDelivery,
  rememberPaid,
  sourceTypeName,
  type WorkOrderInfo,
  type WorkOrderStaff,
} from '#records'
import {
  ajax,
  clicked,
  disableButton,
  enableButton,
  fireReloadList,
  getLoginInfo,
  hasRole,
  initWeixin,
  initWindowReady,
  isApp,
  isButtonEnabled,
  isCode,
  isOk,
  isWeiXin,
  makeAjaxUrl,
  networkError,
  resetTraceId,
  save,
  startPay,
  t,
  UrlParam,
} from '#runtime'

type CustomerOrder = WorkOrderInfo & { submitId: number }

interface CustomerOrderAnswer extends OrderAnswer {
  data: CustomerOrder
  /** Who delivers, with their last known position. */
  staffInfo?: { gps?: string }
  /** The payable order that bills this work order, if there is one already. */
  payOrder?: { orderId: number }
  cusCheckStaff?: Pick<WorkOrderStaff, 'nickname' | 'loginName'>
  newerOrder?: unknown
}

initWindowReady({ plusReady })

const orderId = UrlParam.param('orderId')
const main = document.querySelector('main')!
const footer = document.getElementById('footerNav')!

async function plusReady() {
  if (isWeiXin()) initWeixin()
  await reloadData()
}

async function loadOrder(): Promise<CustomerOrderAnswer | undefined> {
  const url = makeAjaxUrl('/washing/customerOrderInfo/ajax/loadCustomerWorkOrderInfo')
  return ajax({ url, data: { orderId } }) as Promise<CustomerOrderAnswer | undefined>
}

async function reloadData() {
  if (!main.childElementCount) render(stateBox('loading'), main)
  const answer = await loadOrder()
  if (answer && isOk(answer) && answer.data) return show(answer)
  footer.hidden = true
  render(stateBox('failed', answer?.message || undefined, reloadData), main)
}

let refresh = 0

function show(answer: CustomerOrderAnswer) {
  const { data: order, staffInfo, cusRef, cusCheckStaff } = answer
  const showPlace = (gps: unknown) => showMaps(gps, order.cusComName)
  const isUnderWay = isDelivery(order) && isCode(order.orderState, 0)
  const options = { reader: 'customer', isSuperseded: !!answer.newerOrder, showPlace } as const
  render(
    html`${orderHead(order, {
      title: order.comName,
      place: mapButton(isUnderWay, 'btnCurrentMap', () => showPlace(staffInfo?.gps)),
    })}
    ${orderLinesCard(order, options)}
      <section class="card">
        ${isBilled(order, cusRef) ? recordRow(t('showWorkOrderInfo.lblWashingAmount'), html`${paymentTag(order)} <b class="amount">${feeOf(order)}</b>`, 'feeBox') : nothing}
        ${recordRow(t('showWorkOrderInfo.lblSubmiter'), staffNames(order.assistList))}
        ${recordRow(t('showWorkOrderInfo.lblCreateTime'), order.createTime)}
        ${recordRow(t('showWorkOrderInfo.lblSourceType'), sourceTypeName(order))}
      </section>
      ${cusCheckStaff ? confirmationCard(answer) : nothing} ${photosCard(order)}
      ${logCard(order, options)}`,
    main,
  )
  showButtons(answer)
  clearTimeout(refresh)
  if (awaitsConfirmation(order)) refresh = window.setTimeout(reloadData, 3000)
}

const confirmationCard = ({ cusCheckStaff, rec }: CustomerOrderAnswer) =>
  html`<section class="card" id="checkNoteBox">
    <h3>${t('showWorkOrderInfo.lblConfirmTitle')}</h3>
    ${recordRow(t('showWorkOrderInfo.lblConfirmer'), cusCheckStaff!.nickname)}
    ${recordRow(t('showWorkOrderInfo.lblConfirmerTel'), phoneLink(cusCheckStaff!.loginName))}
    ${recordRow(t('showWorkOrderInfo.lblConfirmTime'), rec?.cusCheckTime)}
    ${recordRow(t('showWorkOrderInfo.lblCusCheckNote'), rec?.cusCheckNote)}
  </section>`

/** Whoever sees the order can confirm it; paying is for those who answer for the hotel. */
function showButtons({ data: order, cusCheckStaff }: CustomerOrderAnswer) {
  const pays = canBePaid(order) && hasRole(getLoginInfo().roles, ['ROLE_MANAGER', 'ROLE_CREATER'])
  footer.hidden = !pays && !!cusCheckStaff
  render(
    html`${
      cusCheckStaff
        ? nothing
        : html`<button
            type="button"
            class="btn ${pays ? '' : 'btn-primary'}"
            id="divConfirmBox"
            @click=${() => confirmation(order).open()}
          >${t('showWorkOrderInfo.btnReceive')}</button>`
    }
    ${
      pays
        ? html`<button type="button" class="btn btn-primary" id="btnPay" @click=${pay}>
            ${t('showWorkOrderInfo.btnPay')} ${feeOf(order)}
          </button>`
        : nothing
    }`,
    footer,
  )
}

let sheet: FormSheet | undefined

function confirmation({ submitId }: CustomerOrder): FormSheet {
  return (sheet ??= new FormSheet({
    id: 'dlgApplyChange',
    title: t('showWorkOrderInfo.dlgReceiveTitle'),
    fields: html`<div class="fields">
      <label class="field">
        <span>${t('showWorkOrderInfo.lblCusCheckNote')}</span>
        <textarea id="checkNote" name="cusCheckNote" rows="7"></textarea>
      </label>
    </div>`,
    buttons: [
      {
        text: t('common.btnOK'),
        css: 'btn-check',
        tap: async (button) => {
          const saved = await save({
            url: makeAjaxUrl('/washing/customerOrderInfo/ajax/saveCusCheckWorkResult'),
            type: 'get',
            button,
            data: { submitId, ...sheet!.values },
            questions: {},
          })
          if (!saved) return
          await alert(t('common.msgSaveSuccess'))
          sheet!.close()
          showChange()
        },
      },
    ],
  }))
}

/** The order as it is now, here and in the list that led here. */
async function showChange() {
  fireReloadList()
  await reloadData()
}

async function pay() {
  if (!isButtonEnabled('btnPay')) return
  disableButton('btnPay')
  try {
    // It may have been paid since the screen was opened: in another window, or by a payment whose answer got lost.
    const answer = await loadOrder()
    if (answer?.data && canBePaid(answer.data)) {
      const isPaid = answer.payOrder ? await payBill(answer.payOrder) : await payUnbilled()
      if (isPaid) rememberPaid([orderId])
    }
  } finally {
    enableButton('btnPay')
    await showChange()
  }
}

const payBill = async ({ orderId }: { orderId: number }): Promise<boolean> =>
  !!(await startPay(makeAjaxUrl('/order/orderInfo/ajax/makePayWorkOrderInfoRequest'), { orderId }))

/** Has the server bill the order. What it answers can be paid in WeChat's browser at once. */
async function payUnbilled(): Promise<boolean> {
  const answer = await ajax({
    url: makeAjaxUrl('/order/orderInfo/savePayWorkOrderInfo'),
    data: { workOrderId: orderId },
    error: ({ statusText }) => alert(networkError(statusText)),
  })
  if (!answer) return false
  resetTraceId()
  if (!isOk(answer)) {
    await alert(answer.message ?? '')
    return false
  }
  if (!answer.extra?.json) {
    await alert(t('showWorkOrderInfo.msgSettled'))
    return false
  }
  if (isWeiXin()) {
    const result = await payInWeixin(JSON.parse(answer.extra.json))
    // Nothing waits for the user here: the payment must be remembered at once.
    if (result === 'ok') alert(t('showWorkOrderInfo.msgPaid'))
    else if (result === 'cancel') await alert(t('showWorkOrderInfo.msgPayCancelled'))
    else await alert(t('showWorkOrderInfo.msgPayFailed'))
    return result === 'ok'
  }
  // The app pays the bill that the order has now.
  const bill = isApp() ? (await loadOrder())?.payOrder : undefined
  if (bill) return payBill(bill)
  await alert(t('pay.notSupported'))
  return false
}

/** In WeChat by its own map, in the app in a window with a title bar. */
async function showMaps(gps: unknown, name: string) {
  const [longitude, latitude] = String(gps ?? '')
    .split(',')
    .map(Number)
  if (!longitude || !latitude) return toast(t('common.msgNoGpsData'))
  if (isWeiXin()) {
    const weixin = await initWeixin()
    const place = { latitude, longitude, name, scale: 16 }
    if (weixin) {
      await askWeixin(weixin.openLocation, place).catch((error) =>
        alert(t('common.msgMapError') + JSON.stringify(error)),
      )
    }
  } else if (isApp()) {
    clicked(`/html/common/maps_map.html?gps=${longitude},${latitude}`, t('common.lblShowMap'))
  } else {
    await alert(t('common.msgMapNotSupport'))
  }
}
