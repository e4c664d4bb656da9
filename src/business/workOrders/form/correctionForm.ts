// The form of a written work order, filled with one that was saved and is to be corrected.

import { fieldValue, put } from '#blocks/form'
import type { ProductInfo } from '#business/products'
import { isCollection, orderDay, type WorkOrderInfo, workOrderCall } from '#business/workOrders'
import { confirm, render, stateBox, type TemplateResult } from '#kit'
import {
  type Answer,
  ajax,
  chipDeviceType,
  fillFormData,
  fireReloadList,
  getLoginStaffId,
  isApp,
  isCode,
  isOk,
  save,
  t,
  UrlParam,
} from '#runtime'
import { type CountRow, emptyRow, savedRow } from './countTable'
import { rememberForm } from './lastForm'
import { askFor, type OrderDraft, OrderForm, type OrderFormOptions } from './orderForm'

/**
 * With none of these given, the department is fixed, an order that is merely submitted can't be
 * changed, and the user is asked about submitting.
 */
export interface CorrectionOptions extends OrderFormOptions {
  /** The order may also go to another department. */
  changesDept?: boolean
  /** A department that submits others' orders may say who worked on this one. */
  changesWorkers?: boolean
  /** Speaks of changing the order; otherwise of submitting it, as where it is written. */
  saysChange?: boolean
}

/**
 * The order as loaded has to come along, since productRow and removePhoto compare with it after a
 * restore, when nothing is loaded anew.
 */
interface CorrectionDraft extends OrderDraft {
  saved: WorkOrderInfo
  removedPhotos: string[]
}

export class CorrectionForm extends OrderForm {
  /** The order as it was. */
  private saved: WorkOrderInfo | undefined
  /** They came with the order, and stay on the server until the correction is saved. */
  private removedPhotos: string[] = []

  /**
   * Declared again for the wider type. This assignment, like the fields above, takes place after
   * super() has returned, so the base constructor can't rely on them.
   */
  constructor(protected override readonly options: CorrectionOptions = {}) {
    super(options)
  }

  protected override get isNew(): boolean {
    return false
  }

  protected override async begin(): Promise<void> {
    rememberForm('addWorkOrderInfo')
    await this.reloadData()
  }

  /** The customer has its receipt. */
  protected override async preparePrinter(): Promise<void> {}

  /**
   * The base answers false to stay; anything else, undefined too, means leaving and becomes true
   * here. The list is told to reload only when the form is really left, in the app on that one
   * device type.
   */
  override onBack(): boolean | undefined {
    const stays = super.onBack() === false
    if (!stays && isApp() && chipDeviceType === 'A100') fireReloadList()
    return !stays
  }

  // The order as it was

  private async reloadData(): Promise<void> {
    // The form stays hidden behind a box with the loading state until the order is there. After a
    // failure the box offers a retry, which removes it and starts over, so boxes don't pile up.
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

  /**
   * The choices are set and drawn first, then the fields are filled, and the second drawing shows
   * the rows and photos. The touched mark is cleared last, so that filling the form doesn't pass
   * for an edit by the user.
   */
  private show({ data: order, deptInfo: dept }: Answer<WorkOrderInfo>): void {
    this.saved = order
    this.choices.known = { dept, hasCusDepts: !!order.cusDeptName }
    this.draw()
    fillFormData(order, '#formData')
    // These fields go by other names than in the order, or hold a derived value, so they are put
    // one by one after the general filling.
    put('cusComName', order.cusComName)
    put('cusDeptPicker', order.cusDeptName)
    put('orderDeptId', String(order.submitDeptId ?? ''))
    put('orderDeptPicker', order.submitDeptName)
    put('orderDate', orderDay(order))
    // Compared as strings, so 8 and '8' are the same person. Ids and names come from one filtered
    // list and keep the same order: of staff 7, 8 and 9, with 8 logged in, '7,9' is left.
    const others = (order.assistList ?? []).filter(
      ({ staffId }) => String(staffId) !== String(getLoginStaffId()),
    )
    put('assistId', others.map(({ staffId }) => staffId).join())
    put('staffPicker', others.map(({ nickname }) => nickname).join())
    // For a delivery, savedRow adds the count back: 20 delivered with 5 still owed makes 25 owed
    // before.
    this.table.rows = (order.workOrderDetailList ?? []).map((line) =>
      savedRow(line, this.choices.isDelivery),
    )
    this.showPhotos(photosOf(order))
    this.draw()
    this.isTouched = false
  }

  protected override get draft(): CorrectionDraft {
    const { saved, removedPhotos } = this
    return { ...super.draft, saved: saved!, removedPhotos }
  }

  protected override restore(draft: CorrectionDraft): void {
    // Set before the base restores, so that the getters overridden here already find the order.
    this.saved = draft.saved
    this.removedPhotos = draft.removedPhotos
    super.restore(draft)
  }

  // What a correction may change

  /** Whoever only submits orders leaves what others have written as it is. */
  private get changesNothing(): boolean {
    return this.choices.submits && !this.options.changesWorkers
  }

  protected override get fixed(): { dept: boolean; customer: boolean } {
    return { dept: !this.options.changesDept, customer: this.choices.submits }
  }

  protected override get isReady(): boolean {
    // An order that is submitted is ready as soon as its workers may be changed; the base's
    // conditions apply to the others.
    return this.choices.submits ? !this.changesNothing : super.isReady
  }

  protected override get hasContent(): boolean {
    return !!this.saved && !this.changesNothing
  }

  protected override get instead(): TemplateResult | undefined {
    const { known, submits, chooseDate } = this.choices
    if (!known.dept) return stateBox('empty', t('addWorkOrderInfo.msgNoDept'))
    // Without workers to change, the date is what is left to choose, so that is offered in place
    // of the content.
    if (submits && !this.waiting) return askFor(t('addWorkOrderInfo.txtChooseDate'), chooseDate)
    return super.instead
  }

  /** Only the customer was wrong. */
  protected override async keepOrDropCounts(): Promise<void> {}

  /** What the customer is owed already counts the order that is corrected. */
  protected override productRow(product: ProductInfo): CountRow {
    // The saved count is taken out of what is owed, so the row starts from the state before this
    // order. If 5 are owed now, a delivery of 20 gives 5 + 20 = 25; if 30 are owed, a collection
    // of 20 gives 30 - 20 = 10.
    const row = emptyRow(product)
    const saved = this.saved!
    // An empty field and a missing id both become 0, so a customer without departments still
    // counts as the same.
    const isSame = (id: string, before: unknown) => Number(fieldValue(id)) === (Number(before) || 0)
    const isSameCustomer =
      isSame('cusComId', saved.cusComId) && isSame('cusDeptId', saved.cusDeptId)
    const line = saved.workOrderDetailList?.find(({ productId }) =>
      isCode(productId, row.productId),
    )
    // For another customer, or a product the order didn't have, this is 0 and the owed quantity
    // stays as it came.
    const counted = (isSameCustomer && Number(line?.getCount)) || 0
    const owed = row.owed + (isCollection(saved) ? -counted : counted)
    // A correction names the customer's products alone.
    return { ...row, owed, refProductId: 0, refSysProductId: 0 }
  }

  protected override async removePhoto(address: string): Promise<boolean> {
    // A photo that came with the order is merely noted after the user agrees; its file goes in
    // goOn, once the correction is saved. Giving up the form thus leaves the order's photos
    // intact.
    const isOld = photosOf(this.saved).includes(address)
    if (!isOld) return super.removePhoto(address)
    if (!(await this.agreesToRemove())) return false
    this.removedPhotos.push(address)
    return true
  }

  // Saving

  protected override saveOrder(): Promise<Answer | undefined> {
    const question = this.options.saysChange
      ? t('addWorkOrderInfo.msgConfirmChange')
      : t('addWorkOrderInfo.msgConfirmEdit')
    if (!this.choices.submits) return super.saveOrder('updateWorkOrderInfo', question)
    return save({
      url: workOrderCall('updateSubmitOrder'),
      button: 'btnSave',
      // The date is the one thing checked here, as the other choices of a submitted order aren't
      // the user's to make.
      check: () => this.choices.dateFault,
      data: async () =>
        (await confirm(question, { title: t('common.msgTitle') }))
          ? {
              submitId: UrlParam.texts().submitId,
              orderId: fieldValue('orderId'),
              deptId: fieldValue('orderDeptId'),
              staffId: fieldValue('assistId').split(','),
            }
          : undefined,
      keepLocked: true,
    })
  }

  protected override get savedText(): string {
    return this.options.saysChange ? t('addWorkOrderInfo.msgChangeSuccess') : super.savedText
  }

  protected override async goOn(saved: Answer): Promise<void> {
    // Not awaited, and errors are swallowed: the order is already saved, and a file that can't be
    // removed must not hold the user up.
    for (const path of this.removedPhotos) {
      ajax({ url: '/upload/removeFile', data: { path }, error: () => {} })
    }
    fireReloadList()
    await super.goOn(saved)
  }
}

/**
 * Addresses stand in one string, parted by commas. Empty parts drop out: 'a,,b' gives two, and no
 * order or no image gives an empty list.
 */
const photosOf = (order?: WorkOrderInfo): string[] =>
  String(order?.orderImage ?? '')
    .split(',')
    .filter(Boolean)
