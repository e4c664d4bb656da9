// The form of a written work order, filled with one that was saved and is to be corrected.
import { confirm, render, stateBox } from '#kit'
import { isCollection, type ProductInfo, type WorkOrderInfo } from '#records'
import {
  type Answer,
  ajax,
  fillFormData,
  fireReloadList,
  getLoginStaffId,
  isApp,
  isCode,
  isOk,
  makeAjaxUrl,
  save,
  t,
  UrlParam,
  updateLoginInfo,
} from '#runtime'
import { chipDeviceType } from '#settings'
import { put } from '../chosenFields'
import { type CountRow, emptyRow, savedRow } from './countTable'
import {
  type Known,
  MANUAL,
  OrderForm,
  type OrderFormOptions,
  value,
  workOrderCall,
} from './orderForm'

export interface CorrectionOptions extends OrderFormOptions {
  /** The order may also go to another department. */
  changesDept?: boolean
  /** A department that submits others' orders may say who worked on this one. */
  changesWorkers?: boolean
}

export class CorrectionForm extends OrderForm {
  declare protected known: Known & {
    /** The order as it was. */
    saved?: WorkOrderInfo
    /** Its photos that go once the correction is saved. */
    removed?: string[]
  }

  constructor(protected override readonly options: CorrectionOptions = {}) {
    super(options)
  }

  protected override get isNew(): boolean {
    return false
  }

  protected override async begin(): Promise<void> {
    updateLoginInfo({ defAddWorkOrderUrl: MANUAL })
    await this.reloadData()
  }

  /** The customer has its receipt. */
  protected override async preparePrinter(): Promise<void> {}

  override onBack(): boolean | undefined {
    const stays = super.onBack() === false
    if (!stays && isApp() && chipDeviceType === 'A100') fireReloadList()
    return !stays
  }

  // The order as it was

  private async reloadData(): Promise<void> {
    const { orderId, submitId } = UrlParam.texts()
    const box = document.createElement('div')
    this.main.hidden = true
    this.main.after(box)
    render(stateBox('loading'), box)
    const answer = await ajax<WorkOrderInfo>({
      url: workOrderCall('loadWorkOrderInfo'),
      data: { orderId, submitId },
    })
    if (answer?.data && isOk(answer)) {
      box.remove()
      this.main.hidden = false
      return this.show(answer)
    }
    const retry = () => {
      box.remove()
      this.reloadData()
    }
    render(stateBox('failed', answer?.message || undefined, retry), box)
  }

  private show(answer: Answer<WorkOrderInfo>): void {
    const order = answer.data
    const dept: Known['dept'] = answer.deptInfo
    this.known = { saved: order, dept, hasCusDepts: !!order.cusDeptName }
    this.draw()
    fillFormData(order, '#formData')
    put('cusComName', order.cusComName)
    put('cusDeptPicker', order.cusDeptName)
    put('orderDeptId', String(order.submitDeptId))
    put('orderDeptPicker', order.submitDeptName)
    put('orderDate', String(order.orderDate).split(' ')[0]!)
    const others = (order.assistList ?? []).filter(
      ({ staffId }) => String(staffId) !== String(getLoginStaffId()),
    )
    put('assistId', others.map(({ staffId }) => staffId).join())
    put('staffPicker', others.map(({ nickname }) => nickname).join())
    this.table.rows = (order.workOrderDetailList ?? []).map((line) =>
      savedRow(line, this.isDelivery),
    )
    this.showPhotos(photosOf(order))
    this.draw()
    this.isTouched = false
  }

  // What a correction may change

  protected override get fixed(): { dept: boolean; customer: boolean } {
    return { dept: !this.options.changesDept, customer: this.submits }
  }

  protected override get isReady(): boolean {
    return this.submits ? !!this.options.changesWorkers : super.isReady
  }

  protected override get hint(): string | undefined {
    if (!this.known.dept) return t('addWorkOrderInfo.msgNoDept')
    return this.waiting ? undefined : t('addWorkOrderInfo.txtChooseDate')
  }

  protected override get hasContent(): boolean {
    return true
  }

  /** The customer stands already. */
  protected override deptChosen(): void {}

  /** Only the customer was wrong. */
  protected override async customerChanged(): Promise<void> {}

  /** The order of the lines is this order's alone. */
  protected override updateSort(): void {}

  /** What the customer is owed already counts the order that is corrected. */
  protected override productRow(product: ProductInfo): CountRow {
    const row = emptyRow(product)
    const saved = this.known.saved!
    const isSame = (id: string, before: unknown) => Number(value(id)) === (Number(before) || 0)
    const isSameCustomer =
      isSame('cusComId', saved.cusComId) && isSame('cusDeptId', saved.cusDeptId)
    const line = saved.workOrderDetailList?.find(({ productId }) =>
      isCode(productId, row.productId),
    )
    const counted = (isSameCustomer && Number(line?.getCount)) || 0
    const owed = row.owed + (isCollection(saved) ? -counted : counted)
    // A correction names the customer's products alone.
    return { ...row, owed, refProductId: 0, refSysProductId: 0 }
  }

  /** A photo that came with the order stays on the server until the correction is saved. */
  protected override async removePhoto(address: string): Promise<boolean> {
    if (!photosOf(this.known.saved).includes(address)) return super.removePhoto(address)
    if (!(await this.agreesToRemove())) return false
    this.known.removed = [...(this.known.removed ?? []), address]
    return true
  }

  // Saving

  protected override saveOrder(): Promise<Answer | undefined> {
    const question = t('addWorkOrderInfo.msgConfirmEdit')
    if (!this.submits) return super.saveOrder('updateWorkOrderInfo', question)
    return save({
      url: workOrderCall('updateSubmitOrder'),
      button: 'btnSave',
      check: () => this.dateFault,
      data: async () =>
        (await confirm(question, { title: t('common.msgTitle') }))
          ? {
              submitId: UrlParam.texts().submitId,
              orderId: value('orderId'),
              deptId: value('orderDeptId'),
              staffId: value('assistId').split(','),
            }
          : undefined,
      keepLocked: true,
    })
  }

  protected override async goOn(saved: Answer): Promise<void> {
    for (const path of this.known.removed ?? []) {
      ajax({ url: makeAjaxUrl('/upload/removeFile'), data: { path }, error: () => {} })
    }
    fireReloadList()
    await super.goOn(saved)
  }
}

const photosOf = (order?: WorkOrderInfo): string[] =>
  String(order?.orderImage ?? '')
    .split(',')
    .filter(Boolean)
