// The form in which work orders are written by hand, and corrected. For a department that submits what others have
// filled in, the same choices lead to the orders that wait for it.
import { alert, confirm, html, icon, nothing, render, stateBox, type TemplateResult } from '#kit'
import {
  type CusRef,
  type DeptInfo,
  isOutOfBalance,
  type ProductInfo,
  type WorkOrderInfo,
} from '#records'
import {
  type Answer,
  ajax,
  chooseCompany,
  type DeptEntry,
  fillFormData,
  fireReloadList,
  format,
  getCompany,
  getLoginInfo,
  getLoginStaffId,
  goBack,
  isApp,
  isCode,
  isOk,
  makeAjaxUrl,
  openUrl,
  queryText,
  removePicture,
  type Screen,
  save,
  t,
  toJSON,
  Unsaved,
  UrlParam,
  updateLoginInfo,
} from '#runtime'
import { chipDeviceType } from '#settings'
import { chosenRow, pickDateInto, pickDeptInto, pickerRow, pickInto, put } from '../chosenFields'
import { addPhoto, photoRow, takenPhotos } from '../photos'
import { type CountRow, CountTable, savedRow } from './countTable'
import './orderForm.css'
import { sideRecord } from './orderView'
import { WaitingOrders } from './waitingOrders'

export interface OrderFormOptions {
  /** Corrects the order that the address names, instead of writing a new one. */
  isCorrection?: boolean
  /** Lets a correction also name another department. */
  changesDept?: boolean
}

/** What the form knows besides its fields. */
interface Known {
  /** The washing company's department for which the order is written. */
  dept?: Partial<DeptInfo>
  /** What is agreed with the customer; `cusRef` is missing when nothing is. */
  terms?: { cusRef?: Partial<CusRef> }
  hasCusDepts: boolean
  /** The server's day. */
  today?: string
  rows: CountRow[]
  /** Photos of a saved order that go once the correction is saved. */
  removed: string[]
}

interface Draft {
  known: Known
  fields: Record<string, string>
  photos: string[]
}

const MANUAL = '/html/washing/workOrderInfo/addWorkOrderInfo'
const PHOTOS = 'imgImgBox'

const day = (time: unknown): string => String(time ?? '').split(' ')[0]!
const field = (id: string) => document.getElementById(id) as HTMLInputElement | null
const value = (id: string): string => field(id)?.value ?? ''

export class OrderForm implements Screen {
  private known: Known = { hasCusDepts: false, rows: [], removed: [] }
  private readonly deviceToday = format(new Date(), 'yyyy-MM-dd')
  /** In place of the lines: what is being loaded, or why it can't be. */
  private notice: TemplateResult | undefined
  /** Grows with each choice: an answer for an earlier one comes too late. */
  private turn = 0
  private isTouched = false
  private savedPhotos: string[] = []
  private waiting!: WaitingOrders
  private readonly main = document.querySelector('main')!

  private readonly table = new CountTable({
    isDelivery: () => this.isDelivery,
    redraw: () => this.touched(),
    onSorted: (rows) => this.updateSort(rows),
  })

  private readonly unsaved = new Unsaved<Draft>(() => this.draft)

  constructor(private readonly options: OrderFormOptions = {}) {}

  plusReady = async (): Promise<void> => {
    const { isCorrection } = this.options
    if (!isCorrection && !getLoginInfo().comId) {
      await alert(t('common.msgNoCompany'))
      return goBack()
    }
    this.draw()
    photoRow('orderPhotos', {
      onPosition: isCorrection ? undefined : (gps) => put('gps', gps),
      onRemove: this.removePhoto,
    })
    this.waiting = new WaitingOrders({
      list: document.getElementById('tbOrder')!,
      query: () => this.waitingQuery,
      deptId: () => value('orderDeptId'),
      check: () => this.dateFault,
    })
    put('orderDate', this.deviceToday)
    if (isCorrection) updateLoginInfo({ defAddWorkOrderUrl: MANUAL })
    for (const button of document.querySelectorAll<HTMLElement>('.title-btn')) {
      button.hidden = !(isApp() && chipDeviceType === 'A100')
    }
    this.main.addEventListener('change', () => this.touched())
    const draft = this.unsaved.kept
    if (draft) this.restore(draft)
    else if (isCorrection) await this.reloadData()
    else this.chooseOrderDept()
  }

  onBack = (): boolean | undefined => {
    if (this.unsaved.onBack() === false) return false
    if (this.options.isCorrection && isApp() && chipDeviceType === 'A100') fireReloadList()
    return undefined
  }

  // What is chosen decides what is shown

  private get isDelivery(): boolean {
    return !isCode(this.known.dept?.deptType, 0) && !!this.known.dept
  }

  /** The department submits what others have filled in. */
  private get submits(): boolean {
    return isCode(this.known.dept?.opType, 1)
  }

  private get today(): string {
    return this.known.today ?? this.deviceToday
  }

  private get dateFault(): string | undefined {
    return value('orderDate') > this.today ? t('addWorkOrderInfo.msgOrderDateError') : undefined
  }

  /** Why nothing may be written for the customer, as far as its terms are known. */
  private get termsFault(): string | undefined {
    const { terms, dept } = this.known
    if (!terms) return undefined
    if (!terms.cusRef) return t('addWorkOrderInfo.msgNoCustomerRef')
    const isBlocked = isCode(dept?.deptType, 1) && isOutOfBalance(terms.cusRef)
    return isBlocked ? t('addWorkOrderInfo.msgCustomerBalanceError') : undefined
  }

  private draw = (): void => {
    const { isCorrection, changesDept } = this.options
    const { dept, hasCusDepts } = this.known
    const { submits, termsFault, notice } = this
    const writes = !!dept && !submits
    const isLocked = isCorrection && submits
    const isOpen = writes && !termsFault && !notice
    render(
      html`<form id="formData">
          <input type="hidden" name="orderId" id="orderId" />
          <input type="hidden" name="gps" id="gps" />
          <section class="card">
            <button type="button" class="order-company" id="btnSelectCompany" @click=${switchCompany}>
              ${getLoginInfo().comName} ${icon('chevrons-up-down', 16)}
            </button>
            ${chosenRow({
              label: t('addWorkOrderInfo.lblOrderDept'),
              key: 'orderDeptId',
              name: 'orderDeptPicker',
              open: this.chooseOrderDept,
              isRequired: true,
              isFixed: isCorrection && !changesDept,
            })}
            <div class="step1" ?hidden=${!dept}>
              ${chosenRow({
                label: t('common.lblCusComName'),
                key: 'cusComId',
                name: 'cusComName',
                open: this.chooseCustomer,
                isRequired: true,
                isFixed: isLocked,
              })}
              ${chosenRow({
                label: t('addWorkOrderInfo.lblCusDept'),
                key: 'cusDeptId',
                name: 'cusDeptPicker',
                open: this.chooseCusDept,
                isRequired: true,
                isFixed: isLocked,
                box: 'cusDeptBox',
                isHidden: !hasCusDepts,
              })}
              <div class="row">
                <label for="orderDate">${t('addWorkOrderInfo.lblOrderDate')}</label>
                <input id="orderDate" name="orderDate" readonly require @click=${this.chooseDate} />
              </div>
            </div>
          </section>
          <section class="card count-card" id="addOrderBox" ?hidden=${!writes}>
            ${termsFault ? stateBox('empty', termsFault) : (notice ?? this.lines)}
          </section>
          <section class="card step2" ?hidden=${!isOpen}>
            ${pickerRow({
              kind: 'staff',
              label: t('addWorkOrderInfo.lblStaff'),
              key: 'assistId',
              name: 'staffPicker',
              isMultiple: true,
            })}
            ${
              isCorrection
                ? nothing
                : pickerRow({
                    kind: 'staff',
                    label: t('addWorkOrderInfo.lblAgentStaff'),
                    key: 'agentStaffId',
                    name: 'agentStaffPicker',
                  })
            }
            <div class="row">
              <label for="note">${t('addWorkOrderInfo.lblNote')}</label>
              <input type="text" id="note" name="note" @input=${this.touched} />
            </div>
          </section>
          <section class="card step2" ?hidden=${!isOpen}>
            <h3>${t('addWorkOrderInfo.lblImage')}</h3>
            <div id="orderPhotos"></div>
          </section>
        </form>
        <section id="submitOrderBox" ?hidden=${writes}><div id="tbOrder"></div></section>
        <div class="actions" id="footerNav" ?hidden=${!isOpen}>
          <button type="button" class="btn btn-primary" id="btnSave" @click=${this.save}>
            ${t('addWorkOrderInfo.btnSave')}
          </button>
        </div>`,
      this.main,
    )
  }

  private get lines(): TemplateResult {
    const choose = (text: string, open: () => unknown) =>
      html`<button type="button" class="row" @click=${open}><span>${text}</span></button>`
    if (!value('cusComId'))
      return choose(t('addWorkOrderInfo.txtChooseCustomer'), this.chooseCustomer)
    if (this.known.hasCusDepts && !value('cusDeptId')) {
      return choose(t('addWorkOrderInfo.txtChooseCusDept'), this.chooseCusDept)
    }
    return this.table.template()
  }

  // Choices

  private chooseOrderDept = async (): Promise<void> => {
    this.known.dept = await pickDeptInto({ key: 'orderDeptId', name: 'orderDeptPicker' })
    this.draw()
    // Whether the customer may have anything delivered is asked anew for each department.
    if (value('cusComId')) this.loadCustomer()
    if (!this.options.isCorrection) this.chooseCustomer()
  }

  private chooseCustomer = async (): Promise<void> => {
    const before = value('cusComId')
    await pickInto('customer', { key: 'cusComId', name: 'cusComName' })
    const isSame = value('cusComId') === before
    if (isSame && !this.notice && !this.termsFault) return
    if (!isSame) {
      put('cusDeptId', '')
      put('cusDeptPicker', '')
      if (!this.options.isCorrection) await this.askForCounts()
    }
    await this.loadCustomer(!isSame)
  }

  private chooseCusDept = async (): Promise<void> => {
    const before = value('cusDeptId')
    await pickDeptInto({ key: 'cusDeptId', name: 'cusDeptPicker' }, { cusComId: value('cusComId') })
    if (value('cusDeptId') !== before || this.notice) await this.loadContent()
  }

  private chooseDate = async (): Promise<void> => {
    const date = await pickDateInto('orderDate')
    if (date !== undefined && this.submits) await this.waiting.load()
  }

  /** Counts for one customer must not become another's unnoticed; nor must those be lost that were only begun wrong. */
  private async askForCounts(): Promise<void> {
    if (!this.table.isCounted) return this.table.clear()
    const keeps = await confirm(t('addWorkOrderInfo.msgKeepCounts', { count: this.table.total }), {
      ok: t('addWorkOrderInfo.btnKeepCounts'),
      cancel: t('addWorkOrderInfo.btnDropCounts'),
    })
    if (!keeps) this.table.clear()
  }

  // What the choices lead to

  /** Answers nothing when it comes too late or can't be used; the notice says so then. */
  private async ask<T>(
    turn: number,
    path: string,
    data: Record<string, unknown>,
    retry: () => void,
  ): Promise<Answer<T> | undefined> {
    this.notice = stateBox('loading')
    this.draw()
    const answer = await ajax<T>({ url: makeAjaxUrl(path), data })
    if (turn !== this.turn) return undefined
    const isUsable = isOk(answer)
    this.notice = isUsable ? undefined : stateBox('failed', answer?.message || undefined, retry)
    this.draw()
    if (answer && !isUsable) await alert(answer.message ?? '')
    return isUsable ? answer : undefined
  }

  private async loadCustomer(isNew = false): Promise<void> {
    const turn = ++this.turn
    const comId = value('cusComId')
    const retry = () => this.loadCustomer(isNew)
    this.known.terms = undefined
    if (isNew) this.known.hasCusDepts = false
    const company = await this.ask<Known['terms']>(
      turn,
      '/company/companyInfo/ajax/loadCompanyInfo',
      { comId },
      retry,
    )
    if (!company) return
    this.known.terms = { cusRef: company.data?.cusRef }
    if (this.termsFault) {
      this.draw()
      return alert(this.termsFault)
    }
    const depts = await this.ask<DeptEntry[]>(
      turn,
      '/company/deptInfo/ajax/loadDeptInfoListForPicker',
      { comId, pageSize: 100 },
      retry,
    )
    if (!depts) return
    const now = Number(depts.time)
    if (now) this.known.today = format(new Date(now), 'yyyy-MM-dd')
    if (isNew && !this.options.isCorrection) put('orderDate', this.today)
    this.known.hasCusDepts = !!depts.data?.length
    if (this.known.hasCusDepts && !value('cusDeptId')) this.draw()
    else await this.loadContent()
  }

  /** The customer's products, or the orders that wait. */
  private async loadContent(): Promise<void> {
    const turn = ++this.turn
    this.draw()
    if (this.submits) return this.waiting.load()
    const answer = await this.ask<{ entities?: ProductInfo[] }>(
      turn,
      '/washing/productInfo/ajax/loadProductInfoList',
      {
        cusComId: value('cusComId'),
        cusDeptId: value('cusDeptId'),
        staffId: getLoginStaffId(),
        page: 1,
        pageSize: 100,
      },
      () => this.loadContent(),
    )
    if (!answer) return
    const { isCorrection } = this.options
    const products = answer.data?.entities ?? []
    this.table.replace(
      // A correction names the customer's products alone.
      isCorrection
        ? products.map((product) => ({ ...product, refProductId: 0, refSysProductId: 0 }))
        : products,
    )
    this.touched()
    if (!isCorrection) {
      document.querySelector<HTMLElement>('#ulProductListBox input')?.focus({ preventScroll: true })
    }
  }

  private get waitingQuery(): Record<string, unknown> | undefined {
    const [cusComId, orderDate] = [value('cusComId'), value('orderDate')]
    if (!cusComId || !orderDate || !this.submits) return undefined
    return {
      cusComId,
      orderDate: orderDate === this.deviceToday ? '' : orderDate,
      cusDeptId: value('cusDeptId'),
      deptId: value('orderDeptId'),
      orderType: this.known.dept?.deptType,
    }
  }

  private updateSort(rows: CountRow[]): void {
    if (this.options.isCorrection || rows.length < 2) return
    ajax({
      url: makeAjaxUrl('/washing/productInfo/ajax/updateSort'),
      type: 'post',
      data: queryText({ productId: rows.map((row) => row.productId) }),
    })
  }

  // A saved order

  private reloadData = async (): Promise<void> => {
    const { orderId, submitId } = UrlParam.texts()
    const loading = document.createElement('div')
    const show = (box: TemplateResult) => render(box, loading)
    this.main.hidden = true
    this.main.after(loading)
    show(stateBox('loading'))
    const answer = await ajax<WorkOrderInfo>({
      url: makeAjaxUrl('/washing/workOrderInfo/ajax/loadWorkOrderInfo'),
      data: { orderId, submitId },
    })
    if (!answer?.data || !isOk(answer)) {
      show(
        stateBox('failed', answer?.message || undefined, () => {
          loading.remove()
          this.reloadData()
        }),
      )
      return
    }
    loading.remove()
    this.main.hidden = false
    this.show(answer)
  }

  private show(answer: Answer<WorkOrderInfo>): void {
    const order = answer.data
    this.known.dept = sideRecord(answer, 'deptInfo')
    this.known.hasCusDepts = !!order.cusDeptName
    this.draw()
    fillFormData(order, '#formData')
    put('cusComName', order.cusComName)
    put('cusDeptPicker', order.cusDeptName)
    put('orderDeptId', String(order.submitDeptId))
    put('orderDeptPicker', order.submitDeptName)
    put('orderDate', day(order.orderDate))
    const others = (order.assistList ?? []).filter(
      ({ staffId }) => String(staffId) !== String(getLoginStaffId()),
    )
    put('assistId', others.map(({ staffId }) => staffId).join())
    put('staffPicker', others.map(({ nickname }) => nickname).join())
    this.table.rows = (order.workOrderDetailList ?? []).map((line) =>
      savedRow(line, this.isDelivery),
    )
    this.savedPhotos = String(order.orderImage ?? '')
      .split(',')
      .filter(Boolean)
    for (const address of this.savedPhotos) addPhoto(address, PHOTOS, this.removePhoto)
    if (!this.known.dept) this.waiting.tell(t('addWorkOrderInfo.msgNoDept'))
    else if (this.submits) this.waiting.tell(t('addWorkOrderInfo.txtChooseDate'))
    this.isTouched = false
    this.draw()
  }

  // Nothing typed is lost

  private touched = (): void => {
    this.isTouched = true
    this.draw()
    this.unsaved.keep()
  }

  private get draft(): Draft | undefined {
    if (!this.isTouched) return undefined
    if (!this.options.isCorrection && !this.table.isCounted && !takenPhotos() && !value('note')) {
      return undefined
    }
    const fields = [...this.main.querySelectorAll<HTMLInputElement>('#formData input[id]')]
    return {
      known: { ...this.known, rows: this.table.rows },
      fields: Object.fromEntries(fields.map((each) => [each.id, each.value])),
      photos: takenPhotos().split(',').filter(Boolean),
    }
  }

  private restore({ known, fields, photos }: Draft): void {
    this.known = known
    this.table.rows = known.rows
    this.draw()
    for (const [id, text] of Object.entries(fields)) {
      const input = field(id)
      if (input) input.value = text
    }
    for (const address of photos) addPhoto(address, PHOTOS, this.removePhoto)
    this.touched()
  }

  /** A photo that came with the order stays on the server until the correction is saved. */
  private removePhoto = async (address: string): Promise<boolean> => {
    if (!(await confirm(t('addWorkOrderInfo.msgDeleteImage'), { danger: true }))) return false
    if (!this.savedPhotos.includes(address)) return removePicture(address)
    this.known.removed.push(address)
    return true
  }

  private save = async (): Promise<void> => {
    const { isCorrection } = this.options
    const confirmText = isCorrection
      ? t('addWorkOrderInfo.msgConfirmEdit')
      : t('addWorkOrderInfo.msgConfirmSave')
    const saved = await save({
      url: makeAjaxUrl(
        `/washing/workOrderInfo/ajax/${isCorrection ? 'updateWorkOrderInfo' : 'saveWorkOrderInfo'}`,
      ),
      button: 'btnSave',
      form: '#formData',
      check: () =>
        this.termsFault ?? (this.table.isCounted ? this.dateFault : t('addWorkOrderInfo.msgNoQty')),
      data: async () => {
        if (!takenPhotos() && !(await confirm(t('addWorkOrderInfo.msgNoImage')))) return undefined
        if (!(await confirm(confirmText))) return undefined
        return queryText({ ...toJSON('#formData'), ...this.table.fields })
      },
      keepLocked: true,
    })
    if (!saved) return
    this.unsaved.end()
    for (const address of this.known.removed) {
      ajax({ url: makeAjaxUrl('/upload/removeFile'), data: { path: address }, error: () => {} })
    }
    updateLoginInfo({ defAddWorkOrderUrl: MANUAL })
    await alert(t('addWorkOrderInfo.msgSaveSuccess'))
    openUrl('/html/washing/workOrderInfo/listWorkOrderInfo.html', true)
  }
}

function switchCompany(): void {
  getCompany(function (result) {
    this.closeDlg()
    const [company] = [result].flat()
    if (company) chooseCompany(company.comId)
  })
}
