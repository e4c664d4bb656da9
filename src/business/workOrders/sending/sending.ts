// Taking over clean linen that was put together for a customer: its dispatch order becomes a delivery.
// Made for one hand: what comes next stands at the lower edge.

import { asSeen, type Facts } from '#blocks/decision'
import { chosenRow, fieldValue, pickDeptInto, pickerRow } from '#blocks/form'
import { figures, lineTable, recordRow } from '#blocks/record'
import type { WorkOutOrderDetail, WorkOutOrderInfo } from '#business/dispatch'
import { tellFailure, workOrderCall, workOrderList } from '#business/workOrders'
import { alert, html, icon, nothing, render, stateBox } from '#kit'
import {
  askAside,
  byId,
  getLoginInfo,
  getWorkOutOrder,
  isCode,
  isOk,
  leaveTo,
  recordIn,
  requestQuietly,
  save,
  t,
} from '#runtime'
import { scanBarcode } from '#runtime/services'
import './sending.css'

type OutOrder = Pick<
  WorkOutOrderInfo,
  'cusComName' | 'cusDeptName' | 'outState' | 'workOutOrderDetailList'
>

/**
 * With `outOrderId` the screen stays with that order and offers no choice. Without it the choices
 * remain at hand, even above an order that is already shown.
 */
interface SendingOptions {
  /** The one dispatch order that the screen is about. Without it the user scans one, or chooses it. */
  outOrderId?: string
  /** Also asks for the department that delivers. */
  hasDept?: boolean
}

const text = (key: string) => t(`addWorkSendOrderInfo.${key}`)
const loadCall = '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfo'

/** Several packs of one kind are one line. The order is that of the slip, so that the two are easily compared. */
function linesOf(packs: WorkOutOrderDetail[]) {
  const lines = new Map<unknown, { productName: string; packs: number; qty: number }>()
  // Sorting works in place, so it is done on a copy and leaves the loaded record as it came.
  const sorted = [...packs].sort((a, b) => a.productId - b.productId)
  for (const { productId, productName, qty } of sorted) {
    // The name is that of the kind's first pack. Packs of 5 and 4 pieces of product 7 and one of 2
    // pieces of product 3 give product 3 with 1 pack and 2 pieces, then product 7 with 2 packs and
    // 9 pieces: a Map keeps the order in which keys were first set.
    const line = lines.get(productId) ?? { productName, packs: 0, qty: 0 }
    lines.set(productId, line)
    line.packs++
    line.qty += Number(qty) || 0
  }
  return [...lines.values()]
}

/**
 * What the user is held to have seen when saving: names and pieces. The number of packs is left
 * out, so the same linen packed differently gives the same facts.
 */
const linenFacts = ({ workOutOrderDetailList }: OutOrder): Facts =>
  linesOf(workOutOrderDetailList ?? []).map(({ productName, qty }) => [productName, qty])

export function openSending({ outOrderId: given, hasDept }: SendingOptions = {}): void {
  /** Set once the order is on the screen: nobody takes over what they haven't seen. */
  let outOrderId = ''
  let shown: OutOrder
  let loads = 0
  const main = document.querySelector('main')!
  const [orderBox, fields] = [document.createElement('div'), document.createElement('form')]
  const footer = byId('footerNav')

  // Drawn once, at the start. Later steps only hide or show the form, so the chosen assistants
  // stay when another order is loaded.
  function drawFields() {
    return html`<section class="card">
      ${recordRow(text('lblSubmiter'), getLoginInfo().nickname)}
      ${pickerRow({
        kind: 'staff',
        label: text('lblAssist'),
        key: 'assistId',
        name: 'staffPicker',
        isMultiple: true,
        params: { excludeSelf: 1 },
      })}
      ${
        hasDept
          ? chosenRow({
              label: text('lblDept'),
              key: 'orderDeptId',
              name: 'orderDeptPicker',
              open: () =>
                pickDeptInto({ key: 'orderDeptId', name: 'orderDeptPicker' }, { deptType: 1 }),
            })
          : nothing
      }
    </section>`
  }

  /** `isTold`: the user knows already that somebody else was faster, if so. */
  async function loadOutOrderInfo(id: string, isTold = false) {
    // Scans can follow each other faster than the server answers. Each load takes a number, and an
    // answer whose number is no longer the latest is dropped, so an old order can't replace a
    // newer one.
    const load = ++loads
    clear(stateBox('loading'))
    const answer = await requestQuietly<OutOrder>(loadCall, { id }, { takesRefusals: true })
    if (load !== loads) return
    if (typeof answer === 'string') {
      return clear(stateBox('failed', answer, () => loadOutOrderInfo(id)))
    }
    const order = isOk(answer) ? recordIn(answer) : undefined
    // Only an order that was scanned or chosen is turned away for being sent; one given to the
    // screen is shown whatever its `outState`.
    const isSent = given === undefined && isCode(order?.outState, 1)
    if (order && !isSent) return show(id, order)
    clear()
    if (isSent && isTold) return
    // The server's own words come first. A refusal without words, or a good answer without a
    // record, ends in the general message.
    const refused = !isOk(answer) && answer.message
    await alert(isSent ? text('msgHasSent') : refused || t('common.msgNoRecord'))
  }

  function clear(
    content = stateBox('empty', text(given === undefined ? 'msgChoose' : 'msgNoOrder')),
  ) {
    // Emptied whenever the box shows something other than an order, also while loading, so that
    // the check in `saveData` finds nothing to save.
    outOrderId = ''
    fields.hidden = true
    render(content, orderBox)
    render(given === undefined ? choices('btn', 'btn btn-primary') : nothing, footer)
    footer.hidden = given !== undefined
  }

  function show(id: string, order: OutOrder) {
    const { cusComName, cusDeptName, workOutOrderDetailList } = order
    outOrderId = id
    shown = order
    fields.hidden = false
    const lines = linesOf(workOutOrderDetailList ?? [])
    const sum = (count: 'packs' | 'qty') => lines.reduce((all, line) => all + line[count], 0)
    render(
      html`${given === undefined ? html`<div class="sending-again">${choices('btn btn-small')}</div>` : nothing}
        <section class="card">
          <h2 id="cusComName">${cusComName}${cusDeptName ? ` · ${cusDeptName}` : nothing}</h2>
          ${figures([
            { label: text('lblPacks'), value: sum('packs') },
            { label: text('lblPieces'), value: sum('qty') },
          ])}
          ${lineTable(
            lines,
            [
              { title: t('common.thProduct'), value: ({ productName }) => productName },
              { title: text('lblPacks'), kind: 'count', value: ({ packs }) => packs },
              { title: t('common.thQty'), kind: 'count', value: ({ qty }) => qty },
            ],
            { id: 'ulProductListBox' },
          )}
        </section>`,
      orderBox,
    )
    // `clear` hides the footer of a screen with a given order, because it would stand empty there.
    footer.hidden = false
    render(
      html`<button type="button" class="btn btn-primary" id="btnSave" @click=${saveData}>
        ${text('btnSave')}
      </button>`,
      footer,
    )
  }

  const choices = (css: string, scanCss = css) =>
    html`<button type="button" class=${css} id="btnSelectWorkOrder" @click=${choose}>
        ${text('btnSelect')}
      </button>
      <button type="button" class=${scanCss} id="btnScan" @click=${scan}>
        ${icon('scan-line')}${text('btnScan')}
      </button>`

  function choose() {
    // A plain function and not an arrow, since `this` has to be the dialog that gets closed. Only
    // the first order chosen is loaded, and an empty choice changes nothing.
    getWorkOutOrder({ params: { outState: 0 }, autoClose: true }, function (orders) {
      this.closeDlg()
      if (orders[0]) loadOutOrderInfo(String(orders[0].orderId))
    })
  }

  const scan = () => scanBarcode((_type, result) => loadOutOrderInfo(result))

  // Unlike `loadOutOrderInfo` it doesn't clear first: without a record in the answer, the order
  // and its fields stay as they are.
  async function showAgain() {
    const answer = await askAside<OutOrder>(loadCall, { id: outOrderId })
    if (answer?.data) show(outOrderId, answer.data)
  }

  async function saveData() {
    const saved = await save({
      url: workOrderCall('saveWorkOrderInfoFromOutOrder'),
      button: '#btnSave',
      error: (request) => tellFailure(request, hasDept ? t('addWorkOrderInfo.msgSystemError') : ''),
      check: () => (outOrderId ? undefined : text('msgNoOrder')),
      // Without `hasDept` no `deptId` is sent at all, rather than an empty one.
      data: () => ({
        assistId: fieldValue('assistId'),
        ...(hasDept && { deptId: fieldValue('orderDeptId') }),
        outOrderId,
      }),
      isAsSeen: asSeen(() => linenFacts(shown), showAgain),
      // Loads the same order anew. One that was scanned or chosen and is sent by now just leaves
      // the screen, without a second message.
      afterRefusal: () => loadOutOrderInfo(outOrderId, true),
      keepLocked: true,
    })
    if (!saved) return
    await alert(text('msgSaveSuccess'))
    leaveTo(workOrderList)
  }

  main.append(orderBox, fields)
  render(drawFields(), fields)
  if (given === undefined) clear()
  else loadOutOrderInfo(given)
}
