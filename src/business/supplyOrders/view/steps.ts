// What a maker does for an order: it confirms it, sends the linen, and notes its own number and the waybill.
import { FormSheet } from '#blocks/form'
import type { Field, RecordAction } from '#blocks/recordScreen'
import { isUnpaid } from '#business/payments'
import { type FacPayState, isOpen } from '#business/supplyOrders'
import { alert, html, nothing, viewPictures } from '#kit'
import { isCode, isMaker, isOwnCompany, openUrl, pictureUrl, safeUrl, save, t } from '#runtime'
import { initUploader } from '#runtime/services'
import { isIn, type Reload, type ShownOrder } from './shownOrder'

const text = (key: string) => t(`showFacOrder.${key}`)
const notes = '/html/storage/productOutOrder'

type Step = RecordAction<ShownOrder>

const hasRest = ({ totalQty, outedQty }: ShownOrder) => Number(totalQty) > Number(outedQty || 0)

const confirm = (reload: Reload): Step => ({
  text: text('btnOrderState'),
  id: 'btnOrderState',
  isMain: true,
  when: (_, order) => isIn(order, 3),
  async tap(_, button, { id }) {
    const confirmed = await save({
      url: '/fac/facOrderInfo/updateOrderState',
      type: 'get',
      button,
      data: { orderState: 1, id },
      afterRefusal: reload,
    })
    if (!confirmed) return
    await alert(text('msgOrderStateSuccess'))
    reload()
  },
})

export const deliver = (when: (order: ShownOrder) => boolean): Step => ({
  text: text('btnToOut'),
  id: 'btnToOut',
  isMain: true,
  when: (_, order) => when(order),
  tap: (_, _button, { id }) => openUrl(`${notes}/addProductOutOrderForPurchase.html?orderId=${id}`),
})

const deliveries = (): Step => ({
  text: text('btnToOutList'),
  id: 'btnToOutList',
  when: (_, order) => isIn(order, 1, 2),
  tap: (_, _button, { id }) => openUrl(`${notes}/listProductOutOrder.html?refFacOrderId=${id}`),
})

interface MakersSteps {
  reload: Reload
  /** How far the order has to be paid. */
  payStates: FacPayState[]
  /** The linen can be sent in parts, and what has been sent is listed; otherwise all of it is sent at once. */
  inParts?: boolean
}

/** Nothing is to be paid first. */
function isAllOnCredit(order: ShownOrder): boolean {
  const first = order.facOrderPayPlanList?.[0]
  return isUnpaid(order) && !!first && !isOpen(first)
}

/** Nothing is sent before money has come, unless none is waited for. */
export const makersSteps = ({ reload, payStates, inParts }: MakersSteps): Step[] =>
  [
    confirm(reload),
    deliver((order) => (inParts ? isIn(order, 1, 2) && hasRest(order) : isIn(order, 1))),
    ...(inParts ? [deliveries()] : []),
  ].map((step) => ({
    ...step,
    when: (values, order) =>
      isMaker() &&
      (isAllOnCredit(order) || payStates.some((state) => isCode(order.payState, state))) &&
      step.when!(values, order),
  }))

/** The maker's own number for the order, which can be changed. */
export function erpNo(
  reload: Reload,
  when: (order: ShownOrder) => boolean,
  change = t('common.btnEdit'),
): Field<ShownOrder> {
  let shown: ShownOrder
  const sheet = new FormSheet({
    title: text('dlgErpNo'),
    fields: html`<div class="fields">
      <label class="field">
        <span>${text('lblErpNo')}</span>
        <input name="erpNo" maxlength="50" placeholder=${text('phErpNo')} autocomplete="off" />
      </label>
    </div>`,
    buttons: [{ text: t('common.btnSave'), tap: store }],
  })
  async function store(button: HTMLElement) {
    const erpNo = String(sheet.values.erpNo ?? '').trim()
    const saved = await save({
      url: '/fac/facOrderInfo/saveErpNo',
      type: 'get',
      button,
      check: () => (erpNo ? undefined : text('msgNoErpNo')),
      data: { id: shown.id, erpNo },
      afterRefusal: reload,
    })
    if (!saved) return
    await alert(t('common.msgSaveSuccess'))
    sheet.close()
    reload()
  }
  const open = () => {
    sheet.form.reset()
    sheet.open()
  }
  return {
    label: text('lblErpNo'),
    read(_, order) {
      shown = order
      return (
        when(order) &&
        html`${order.erpNo}
          <button type="button" class="btn btn-small" id="btnErpNo" @click=${open}>${change}</button>`
      )
    },
  }
}

/** How far the order has come. Once it is sent, its waybill stands beside: taken by who has sent it, seen by all. */
export function progress(reload: Reload): Field<ShownOrder> {
  let shown: ShownOrder
  const upload = document.createElement('button')
  upload.type = 'button'
  upload.className = 'btn btn-small'
  upload.textContent = text('btnSetExpress')
  initUploader({
    picker: upload,
    async callback(expressPic) {
      const saved = await save({
        url: '/fac/facOrderInfo/updateExpress',
        contentType: 'application/json',
        button: upload,
        data: { expressPic, id: shown.id },
        afterRefusal: reload,
      })
      if (saved) reload()
    },
  })
  const waybill = (order: ShownOrder) => {
    if (!isIn(order, 2)) return nothing
    const picture = safeUrl(order.expressPic ?? '')
    if (picture) {
      return html`<button
        type="button"
        class="btn btn-small"
        id="btnShowExpressPic"
        @click=${() => viewPictures([pictureUrl(picture)])}
      >${text('btnShowExpressPic')}</button>`
    }
    return isOwnCompany(order.comId) ? upload : nothing
  }
  return {
    label: text('lblOrderState'),
    name: 'orderStateName',
    read(_, order) {
      shown = order
      return html`${order.orderStateName} ${waybill(order)}`
    },
  }
}
