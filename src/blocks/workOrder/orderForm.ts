// The form in which work orders are written by hand, and corrected. For a department that submits what others have
// filled in, the same choices lead to the orders that wait for it.
import type { PrintLine } from '#devices'
import { alert, confirm, html, render, stateBox, type TemplateResult } from '#kit'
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
  type DeptEntry,
  fillFormData,
  fireReloadList,
  format,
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
import { pickDateInto, pickDeptInto, pickInto, put } from '../chosenFields'
import { addPhoto, photoRow, takenPhotos } from '../photos'
import { ReceiptPrinter, receiptLines } from '../receipt'
import { type CountRow, CountTable, savedRow } from './countTable'
import { orderFormView } from './orderFormView'
import { sideRecord } from './orderView'
import { printSaved } from './printSaved'
import { WaitingOrders } from './waitingOrders'

export interface OrderFormOptions {
  /** Corrects the order that the address names, instead of writing a new one. */
  isCorrection?: boolean
  /** Lets a correction also name another department. */
  changesDept?: boolean
  /** Lets a department that submits others' orders say who worked on this one. */
  changesWorkers?: boolean
  /** Goes back after the save; otherwise the list of work orders takes the screen's place. */
  goesBack?: boolean
}

/** What the form knows besides its fields. */
interface Known {
  /** The washing company's department for which the order is written. */
  dept?: Partial<DeptInfo>
  /** What is agreed with the customer; `cusRef` is missing when nothing is. */
  terms?: { cusRef?: Partial<CusRef> }
  hasCusDepts: boolean
  /** The server's clock. */
  time?: number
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

const url = (call: string) => makeAjaxUrl(`/washing/workOrderInfo/ajax/${call}`)
const field = (id: string) => document.getElementById(id) as HTMLInputElement | null
const value = (id: string): string => field(id)?.value ?? ''
const parts = (joined: unknown): string[] =>
  String(joined ?? '')
    .split(',')
    .filter(Boolean)

export class OrderForm implements Screen {
  private known: Known = { hasCusDepts: false, rows: [], removed: [] }
  private readonly deviceToday = format(new Date(), 'yyyy-MM-dd')
  /** In place of the lines: that they are being loaded, or why they can't be. */
  private notice: TemplateResult | undefined
  /** Grows with each choice: an answer for an earlier one comes too late. */
  private turn = 0
  private isTouched = false
  private savedPhotos: string[] = []
  private waiting!: WaitingOrders
  private printer: ReceiptPrinter | undefined
  private readonly main = document.querySelector('main')!
  private readonly footer = document.createElement('div')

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
    this.footer.className = 'actions'
    this.footer.id = 'footerNav'
    this.main.after(this.footer)
    render(
      html`<button type="button" class="btn btn-primary" id="btnSave" @click=${this.save}>
        ${t('addWorkOrderInfo.btnSave')}
      </button>`,
      this.footer,
    )
    this.draw()
    photoRow('orderPhotos', {
      onPosition: isCorrection ? undefined : (gps) => put('gps', gps),
      onRemove: this.removePhoto,
    })
    this.waiting = new WaitingOrders({
      list: field('tbOrder')!,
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
    else this.begin()
  }

  onBack = (): boolean | undefined => {
    if (this.unsaved.onBack() === false) return false
    if (this.options.isCorrection && isApp() && chipDeviceType === 'A100') fireReloadList()
    return undefined
  }

  /** The choices that every order needs open by themselves, one after the other. */
  private async begin(): Promise<void> {
    await this.preparePrinter()
    await this.chooseOrderDept()
  }

  // What is chosen decides what is shown

  /** Departments that don't collect deliver. */
  protected get isDelivery(): boolean {
    return !!this.known.dept && !isCode(this.known.dept.deptType, 0)
  }

  private get submits(): boolean {
    return isCode(this.known.dept?.opType, 1)
  }

  private get today(): string {
    const { time } = this.known
    return time ? format(new Date(time), 'yyyy-MM-dd') : this.deviceToday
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

  protected draw = (): void => {
    const { isCorrection = false, changesDept, changesWorkers } = this.options
    const { dept, hasCusDepts } = this.known
    const { submits, termsFault, notice } = this
    const isWritten = !!dept && !submits
    const changesOnlyWorkers = isCorrection && submits && !!changesWorkers
    const isReady = isWritten ? !termsFault && !notice : changesOnlyWorkers
    render(
      orderFormView({
        isStarted: !!dept,
        isCorrection,
        isWritten,
        isReady,
        hasCusDepts,
        fixed: { dept: isCorrection && !changesDept, customer: isCorrection && submits },
        lines: termsFault ? stateBox('empty', termsFault) : (notice ?? this.lines),
        choose: {
          dept: this.chooseOrderDept,
          customer: this.chooseCustomer,
          cusDept: this.chooseCusDept,
          date: this.chooseDate,
        },
        touched: this.touched,
      }),
      this.main,
    )
    this.footer.hidden = !isReady
  }

  /** What the order is made of, once it is known for whom. */
  protected get content(): TemplateResult {
    return this.table.template()
  }

  private get lines(): TemplateResult {
    const ask = (text: string, choose: () => unknown) =>
      html`<button type="button" class="row" @click=${choose}><span>${text}</span></button>`
    if (!value('cusComId')) {
      return ask(t('addWorkOrderInfo.txtChooseCustomer'), this.chooseCustomer)
    }
    if (this.known.hasCusDepts && !value('cusDeptId')) {
      return ask(t('addWorkOrderInfo.txtChooseCusDept'), this.chooseCusDept)
    }
    return this.content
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
    const cusComId = value('cusComId')
    await pickDeptInto({ key: 'cusDeptId', name: 'cusDeptPicker' }, { cusComId })
    if (value('cusDeptId') !== before || this.notice) await this.loadContent()
  }

  private chooseDate = async (): Promise<void> => {
    const date = await pickDateInto('orderDate')
    if (date !== undefined && this.submits) await this.waiting.load()
  }

  /** One customer's counts must not become another's unnoticed; nor be lost when only the customer was wrong. */
  private async askForCounts(): Promise<void> {
    const { isCounted, total } = this.table
    const keeps =
      isCounted &&
      (await confirm(t('addWorkOrderInfo.msgKeepCounts', { count: total }), {
        ok: t('addWorkOrderInfo.btnKeepCounts'),
        cancel: t('addWorkOrderInfo.btnDropCounts'),
      }))
    if (!keeps) this.table.rows = []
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
    const { known } = this
    const comId = value('cusComId')
    const retry = () => this.loadCustomer(isNew)
    known.terms = undefined
    if (isNew) known.hasCusDepts = false
    const company = await this.ask<Known['terms']>(
      turn,
      '/company/companyInfo/ajax/loadCompanyInfo',
      { comId },
      retry,
    )
    if (!company) return
    known.terms = { cusRef: company.data?.cusRef }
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
    known.time = Number(depts.time) || undefined
    known.hasCusDepts = !!depts.data?.length
    if (isNew && !this.options.isCorrection) put('orderDate', this.today)
    if (known.hasCusDepts && !value('cusDeptId')) this.draw()
    else await this.loadContent()
  }

  /** What was chosen is complete: it leads to the lines, or to the orders that wait. */
  private async loadContent(): Promise<void> {
    const turn = ++this.turn
    this.notice = undefined
    this.draw()
    if (this.submits) await this.waiting.load()
    else await this.loadLines(turn)
  }

  /** Those of the customer's products; for the choice that this turn belongs to. */
  protected async loadLines(turn: number): Promise<void> {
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
    const products = answer.data?.entities ?? []
    if (this.options.isCorrection) {
      // A correction names the customer's products alone.
      const withoutRefs = { refProductId: 0, refSysProductId: 0 }
      this.table.replace(products.map((product) => ({ ...product, ...withoutRefs })))
    } else {
      this.table.replace(products)
    }
    this.touched()
    document.querySelector<HTMLElement>('#ulProductListBox input')?.focus({ preventScroll: true })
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
    const data = queryText({ productId: rows.map((row) => row.productId) })
    ajax({ url: makeAjaxUrl('/washing/productInfo/ajax/updateSort'), type: 'post', data })
  }

  // A saved order

  private reloadData = async (): Promise<void> => {
    const { orderId, submitId } = UrlParam.texts()
    const box = document.createElement('div')
    this.main.hidden = true
    this.main.after(box)
    render(stateBox('loading'), box)
    const answer = await ajax<WorkOrderInfo>({
      url: url('loadWorkOrderInfo'),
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
    this.known.dept = sideRecord(answer, 'deptInfo')
    this.known.hasCusDepts = !!order.cusDeptName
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
    this.savedPhotos = parts(order.orderImage)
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
    const isTyped = this.table.isCounted || takenPhotos() || value('note')
    if (!this.isTouched || !(isTyped || this.options.isCorrection)) return undefined
    const fields = this.main.querySelectorAll<HTMLInputElement>('input[id], textarea[id]')
    return {
      known: { ...this.known, rows: this.table.rows },
      fields: Object.fromEntries([...fields].map((each) => [each.id, each.value])),
      photos: parts(takenPhotos()),
    }
  }

  private restore({ known, fields, photos }: Draft): void {
    this.known = known
    this.table.rows = known.rows
    this.draw()
    for (const [id, text] of Object.entries(fields)) put(id, text)
    for (const address of photos) addPhoto(address, PHOTOS, this.removePhoto)
  }

  /** A photo that came with the order stays on the server until the correction is saved. */
  private removePhoto = async (address: string): Promise<boolean> => {
    if (!(await confirm(t('addWorkOrderInfo.msgDeleteImage'), { danger: true }))) return false
    if (!this.savedPhotos.includes(address)) return removePicture(address)
    this.known.removed.push(address)
    return true
  }

  // Saving

  private save = async (): Promise<void> => {
    const saved = this.submits ? await this.saveWorkers() : await this.saveOrder()
    if (!saved) return
    this.unsaved.end()
    await this.goOn(saved)
  }

  /** What comes after the save. */
  protected async goOn(_saved: Answer): Promise<void> {
    const { isCorrection, goesBack } = this.options
    for (const path of this.known.removed) {
      ajax({ url: makeAjaxUrl('/upload/removeFile'), data: { path }, error: () => {} })
    }
    if (!isCorrection) updateLoginInfo({ defAddWorkOrderUrl: MANUAL })
    if (this.printer) return printSaved(this.printer, [this.receipt])
    await alert(t('addWorkOrderInfo.msgSaveSuccess'))
    if (goesBack) goBack()
    else openUrl('/html/washing/workOrderInfo/listWorkOrderInfo.html', true)
  }

  /** What is wrong with the choices, if anything. */
  protected get choiceFault(): string | undefined {
    return this.termsFault ?? this.dateFault
  }

  /** The last questions before the order goes out. */
  protected async agrees(question: string): Promise<boolean> {
    return (
      (!!takenPhotos() || (await confirm(t('addWorkOrderInfo.msgNoImage')))) &&
      (await confirm(question))
    )
  }

  protected saveOrder(): Promise<Answer | undefined> {
    const { isCorrection } = this.options
    const question = isCorrection
      ? t('addWorkOrderInfo.msgConfirmEdit')
      : t('addWorkOrderInfo.msgConfirmSave')
    return save({
      url: url(isCorrection ? 'updateWorkOrderInfo' : 'saveWorkOrderInfo'),
      button: 'btnSave',
      form: '#formData',
      check: () =>
        this.choiceFault ?? (this.table.isCounted ? undefined : t('addWorkOrderInfo.msgNoQty')),
      data: async () =>
        (await this.agrees(question))
          ? queryText({ ...toJSON('#formData'), ...this.table.fields })
          : undefined,
      keepLocked: true,
    })
  }

  private saveWorkers(): Promise<Answer | undefined> {
    return save({
      url: url('updateSubmitOrder'),
      button: 'btnSave',
      check: () => this.dateFault,
      data: async () =>
        (await confirm(t('addWorkOrderInfo.msgConfirmEdit')))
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

  // Receipts

  protected async preparePrinter(): Promise<void> {
    if (!isApp() || !isCode(getLoginInfo().workOrderPrintFlag, 1)) return
    const printer = (this.printer = new ReceiptPrinter())
    const button = field('btnPrinterSetting')
    if (button) {
      button.hidden = false
      button.onclick = () => printer.choose()
    }
    if (!getLoginInfo().printAddr) await printer.choose()
  }

  private get receipt(): PrintLine[] {
    const time = format(new Date(this.known.time ?? Date.now()), 'yyyy-MM-dd HH:mm:ss')
    return receiptLines({
      title: `${getLoginInfo().comName}${this.isDelivery ? '送货单' : '收货单'}`,
      customer: `${value('cusComName')} ${value('cusDeptPicker')}`,
      time: `时间：${time}`,
      heading: '品类\t\t数量',
      gap: '\t\t',
      products: this.table.rows
        .filter(({ getCount }) => getCount !== '')
        .map(({ productName, getCount }) => ({ name: productName, qty: Number(getCount) })),
    })
  }
}
