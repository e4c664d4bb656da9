// Work orders that one department has filled in and another still has to submit: the list of them, and the sheet in
// which one is looked through and submitted together with those who worked on it.

import { asSeen } from '#blocks/decision'
import { FormSheet, pickerRow } from '#blocks/form'
import { photos } from '#blocks/photos'
import { type WorkOrderInfo, workOrderCall } from '#business/workOrders'
import { type WorkOrderRow, workOrderRow } from '#business/workOrders/list'
import { countsOf, orderLinesCard } from '#business/workOrders/view'
import { alert, confirm, html, nothing, render, stateBox } from '#kit'
import { ajax, askAside, isOk, load, recordIn, save, t } from '#runtime'
import './waitingOrders.css'

interface WaitingOrdersOptions {
  list: HTMLElement
  /** What the list is asked for; nothing while something is still to be chosen. */
  query: () => Record<string, unknown> | undefined
  /** The department that an order is submitted to, asked when it is; empty when nobody chooses one. */
  deptId: () => string | Promise<string>
  /** What keeps an order from being submitted, if anything. */
  check?: () => string | undefined
  /** Asked last, unless choosing the department is answer enough. */
  question?: string
  /** What a failure is called, if not a network error. */
  failure?: string
  /** Said when none waits. */
  empty?: string
}

export class WaitingOrders {
  private asked = ''
  /** The order that was tapped last in the list as it stands. */
  private tapped: number | undefined
  private shown: WorkOrderInfo | undefined
  private sheet: FormSheet | undefined

  constructor(private readonly options: WaitingOrdersOptions) {}

  load = async (): Promise<void> => {
    const { list, query, empty = t('addWorkOrderInfo.msgNoWorkOrder') } = this.options
    const data = query()
    const asked = (this.asked = JSON.stringify(data ?? ''))
    this.tapped = undefined
    if (!data) return void render(nothing, list)
    render(stateBox('loading'), list)
    const answer = await ajax<WorkOrderRow[]>({ url: workOrderCall('loadUnCommitOrderList'), data })
    // An answer for what is no longer chosen.
    if (asked !== this.asked) return
    if (!answer || !isOk(answer)) {
      return void render(stateBox('failed', answer?.message, this.load), list)
    }
    render(
      answer.data?.length
        ? html`<ul class="list">
            ${answer.data.map(
              (order) =>
                html`<li>
                  <button
                    type="button"
                    class="list-item order-item"
                    data=${order.orderId}
                    @click=${() => this.showSubmitOrderDetail(order.orderId)}
                  >${workOrderRow(order)}</button>
                </li>`,
            )}
          </ul>`
        : stateBox('empty', empty),
      list,
    )
  }

  private async showSubmitOrderDetail(orderId: number): Promise<void> {
    this.tapped = orderId
    const answer = await load<WorkOrderInfo>(workOrderCall('loadWorkOrderInfo'), { orderId })
    if (!answer || orderId !== this.tapped) return
    const order = recordIn(answer)
    if (!order) return alert(t('common.msgNoRecord'))
    this.sheet ??= this.makeSheet()
    this.show(order)
    this.sheet.open()
  }

  private show(order: WorkOrderInfo): void {
    this.shown = order
    const { cusComName, cusDeptName, orderImage } = order
    render(
      html`<p class="submit-customer" id="submitCustomerInfo">${cusComName} ${cusDeptName}</p>
        ${orderLinesCard(order)}
        <div id="submitOrderImgBox">${photos(orderImage)}</div>`,
      this.sheet!.form.querySelector('#submitOrderDetail') as HTMLElement,
    )
  }

  private showAgain = async (): Promise<void> => {
    const { orderId } = this.shown!
    const answer = await askAside<WorkOrderInfo>(workOrderCall('loadWorkOrderInfo'), { orderId })
    if (answer?.data) this.show(answer.data)
  }

  /** One for all orders: who worked on the last one has usually worked on the next. */
  private makeSheet(): FormSheet {
    return new FormSheet({
      id: 'dlgShowOrderDetail',
      title: t('addWorkOrderInfo.dlgSubmitOrder'),
      fields: html`<div id="submitOrderDetail"></div>
        ${pickerRow({
          kind: 'staff',
          label: t('addWorkOrderInfo.lblSubmitStaff'),
          key: 'submitAssistId',
          name: 'submitAssistName',
          isMultiple: true,
        })}`,
      buttons: [
        {
          id: 'btnSubmitOrder',
          text: t('addWorkOrderInfo.btnSubmitOrder'),
          tap: (button) => this.saveSubmitOrder(button),
        },
      ],
    })
  }

  private async saveSubmitOrder(button: HTMLElement): Promise<void> {
    const sheet = this.sheet!
    const typed = (id: string) => sheet.form.querySelector<HTMLInputElement>(`#${id}`)!.value
    const saved = await save({
      url: workOrderCall('saveSubmitOrder'),
      button,
      check: this.options.check,
      failure: this.options.failure,
      data: async () => {
        const deptId = await this.options.deptId()
        const { question } = this.options
        if (!deptId) return undefined
        if (question && !(await confirm(question, { title: t('common.msgTitle') })))
          return undefined
        return {
          orderId: this.shown!.orderId,
          deptId,
          staffId: typed('submitAssistId').split(','),
          staffName: typed('submitAssistName').split(','),
        }
      },
      isAsSeen: asSeen(() => countsOf(this.shown!), this.showAgain),
      // Somebody else may have been faster.
      afterRefusal: this.load,
    })
    if (!saved) return
    await alert(t('addWorkOrderInfo.msgSaveSuccess'))
    sheet.close()
    await this.load()
  }
}
