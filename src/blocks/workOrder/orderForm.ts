// The form in which work orders are written by hand. For a department that submits what others have filled in, the same
// choices lead to the orders that wait for it.
import { alert, confirm, html, render, stateBox, type TemplateResult, toast } from '#kit'
import { type CusRef, type DeptInfo, isOutOfBalance, type ProductInfo } from '#records'
import {
  type Answer,
  ajax,
  type DeptEntry,
  format,
  getLoginInfo,
  getLoginStaffId,
  goBack,
  isApp,
  isCode,
  isOk,
  loadInPlace,
  makeAjaxUrl,
  networkError,
  queryText,
  removePicture,
  type Screen,
  save,
  t,
  toJSON,
  Unsaved,
  updateLoginInfo,
} from '#runtime'
import { chipDeviceType } from '#settings'
import { pickDateInto, pickDeptInto, pickInto, put } from '../chosenFields'
import { addPhoto, photoRow, takenPhotos } from '../photos'
import { type CountRow, CountTable, emptyRow } from './countTable'
import { orderFormView } from './orderFormView'
import type { WaitingOrders } from './waitingOrders'
import type { WrittenReceipts } from './writtenReceipt'

export interface OrderFormOptions {
  /** Leads back to where the user came from once the order is saved. */
  goesBack?: boolean
  /** A customer that is missing can be added while choosing one. */
  addsCustomers?: boolean
}

/** What the form knows besides its fields. */
export interface Known {
  /** The washing company's department for which the order is written. */
  dept?: Partial<DeptInfo>
  /** What is agreed with the customer; `cusRef` is missing when nothing is. */
  terms?: { cusRef?: Partial<CusRef> }
  hasCusDepts: boolean
  /** The server's clock. */
  time?: number
}

interface Draft {
  known: Known
  fields: Record<string, string>
  rows: CountRow[]
  photos: string[]
}

export const MANUAL = '/html/washing/workOrderInfo/addWorkOrderInfo'

export const workOrderCall = (name: string): string =>
  makeAjaxUrl(`/washing/workOrderInfo/ajax/${name}`)

const field = (id: string) => document.getElementById(id) as HTMLInputElement | null
export const value = (id: string): string => field(id)?.value ?? ''

export class OrderForm implements Screen {
  protected known: Known = { hasCusDepts: false }
  protected isTouched = false
  /** Once they have been asked for. */
  protected waiting: WaitingOrders | undefined
  protected readonly main = document.querySelector('main')!
  private readonly footer = document.createElement('div')
  private readonly deviceToday = format(new Date(), 'yyyy-MM-dd')
  /** In place of the lines: that they are being loaded, or why they can't be. */
  private notice: TemplateResult | undefined
  /** The order is of the server's day unless the user chooses another for this customer. */
  private takesToday = false
  /** Grows with each choice: an answer for an earlier one comes too late. */
  private turn = 0
  private receipts: WrittenReceipts | undefined

  protected readonly table = new CountTable({
    isDelivery: () => this.isDelivery,
    redraw: () => this.touched(),
    onSorted: (rows) => this.updateSort(rows),
  })

  private readonly unsaved = new Unsaved<Draft>(() => this.draft)

  /** Written now, and not corrected. */
  protected get isNew(): boolean {
    return true
  }

  /** `goesBack` after the save; otherwise the list of work orders takes the screen's place. */
  constructor(protected readonly options: OrderFormOptions = {}) {}

  plusReady = async (): Promise<void> => {
    if (!getLoginInfo().comId) {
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
      onPosition: this.isNew ? (gps) => put('gps', gps) : undefined,
      onRemove: (address) => this.removePhoto(address),
    })
    for (const button of document.querySelectorAll<HTMLElement>('.title-btn')) {
      button.hidden = !(isApp() && chipDeviceType === 'A100')
    }
    put('orderDate', this.deviceToday)
    this.main.addEventListener('change', () => this.touched())
    const draft = this.unsaved.kept
    if (!draft) return this.begin()
    this.restore(draft)
    await this.preparePrinter()
  }

  onBack(): boolean | undefined {
    return this.unsaved.onBack()
  }

  /** The choices that every order needs open by themselves, one after the other. */
  protected async begin(): Promise<void> {
    this.preparePrinter().then(this.chooseOrderDept)
  }

  // What is chosen decides what is shown

  /** Departments that don't collect deliver. */
  protected get isDelivery(): boolean {
    return !!this.known.dept && !isCode(this.known.dept.deptType, 0)
  }

  protected get submits(): boolean {
    return isCode(this.known.dept?.opType, 1)
  }

  private get today(): string {
    const { time } = this.known
    return time ? format(new Date(time), 'yyyy-MM-dd') : this.deviceToday
  }

  protected get dateFault(): string | undefined {
    return value('orderDate') > this.today ? t('addWorkOrderInfo.msgOrderDateError') : undefined
  }

  /** Why nothing may be written for the customer, as far as its terms are known. */
  protected get termsFault(): string | undefined {
    const { terms, dept } = this.known
    if (!terms) return undefined
    if (!terms.cusRef) return t('addWorkOrderInfo.msgNoCustomerRef')
    const isBlocked = isCode(dept?.deptType, 1) && isOutOfBalance(terms.cusRef)
    return isBlocked ? t('addWorkOrderInfo.msgCustomerBalanceError') : undefined
  }

  protected get isWritten(): boolean {
    return !!this.known.dept && !this.submits
  }

  /** Whether there is something to save. */
  protected get isReady(): boolean {
    return this.isWritten && !this.termsFault && !this.notice
  }

  /** What is still to be chosen before there can be a list of waiting orders. */
  protected get hint(): string | undefined {
    const needsDept = this.known.hasCusDepts && !value('cusDeptId')
    return needsDept ? t('addWorkOrderInfo.txtChooseCusDept') : undefined
  }

  /** Choices that stand as they are. */
  protected get fixed(): { dept: boolean; customer: boolean } {
    return { dept: false, customer: false }
  }

  protected draw = (): void => {
    const { termsFault, isReady, hint } = this
    const missing = termsFault ?? (this.isWritten ? undefined : hint)
    render(
      orderFormView({
        isStarted: !!this.known.dept,
        isWritten: this.isWritten,
        isReady,
        hasCusDepts: this.known.hasCusDepts,
        isNew: this.isNew,
        fixed: this.fixed,
        lines: this.lines,
        notice: missing ? stateBox('empty', missing) : this.notice,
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
    this.deptChosen()
  }

  protected deptChosen(): void {
    this.chooseCustomer()
  }

  private chooseCustomer = async (): Promise<void> => {
    const before = value('cusComId')
    const params = this.options.addsCustomers ? { canAdd: 1 } : {}
    await pickInto('customer', { key: 'cusComId', name: 'cusComName' }, { params })
    if (value('cusComId') !== before) {
      put('cusDeptId', '')
      put('cusDeptPicker', '')
      this.known.hasCusDepts = false
      await this.customerChanged()
      await this.loadCustomer()
    } else if (this.notice || this.termsFault) {
      await this.loadCustomer()
    }
  }

  /** One customer's counts must not become another's unnoticed; nor be lost when only the customer was wrong. */
  protected async customerChanged(): Promise<void> {
    this.takesToday = true
    const { isCounted, total } = this.table
    const keeps =
      isCounted &&
      (await confirm(t('addWorkOrderInfo.msgKeepCounts', { count: total }), {
        ok: t('addWorkOrderInfo.btnKeepCounts'),
        cancel: t('addWorkOrderInfo.btnDropCounts'),
      }))
    if (!keeps) this.table.rows = []
  }

  private chooseCusDept = async (): Promise<void> => {
    const before = value('cusDeptId')
    const cusComId = value('cusComId')
    await pickDeptInto({ key: 'cusDeptId', name: 'cusDeptPicker' }, { cusComId })
    if (value('cusDeptId') !== before || this.notice) await this.loadContent()
  }

  private chooseDate = async (): Promise<void> => {
    const date = await pickDateInto('orderDate')
    if (date !== undefined && this.submits) await this.loadWaiting()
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

  private loadCustomer = async (): Promise<void> => {
    const turn = ++this.turn
    const { known } = this
    const comId = value('cusComId')
    known.terms = undefined
    const company = await this.ask<Known['terms']>(
      turn,
      '/company/companyInfo/ajax/loadCompanyInfo',
      { comId },
      this.loadCustomer,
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
      this.loadCustomer,
    )
    if (!depts) return
    known.time = Number(depts.time) || undefined
    known.hasCusDepts = !!depts.data?.length
    if (this.takesToday) put('orderDate', this.today)
    this.takesToday = false
    if (known.hasCusDepts && !value('cusDeptId')) this.draw()
    else await this.loadContent()
  }

  /** What was chosen is complete: it leads to the lines, or to the orders that wait. */
  private async loadContent(): Promise<void> {
    const turn = ++this.turn
    this.notice = undefined
    this.draw()
    if (this.submits) await this.loadWaiting()
    else await this.loadLines(turn)
  }

  private async loadWaiting(): Promise<void> {
    const part = await import('./waitingOrders').catch(() => undefined)
    if (!part) {
      this.notice = stateBox('failed', networkError(), () => location.reload())
      return this.draw()
    }
    this.waiting ??= new part.WaitingOrders({
      list: field('tbOrder')!,
      query: () => this.waitingQuery,
      deptId: () => value('orderDeptId'),
      check: () => this.dateFault,
    })
    this.draw()
    await this.waiting.load()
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
    this.table.replace((answer.data?.entities ?? []).map((product) => this.productRow(product)))
    this.touched()
    document.querySelector<HTMLElement>('#ulProductListBox input')?.focus({ preventScroll: true })
  }

  protected productRow(product: ProductInfo): CountRow {
    return emptyRow(product)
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

  protected updateSort(rows: CountRow[]): void {
    if (rows.length < 2) return
    const data = queryText({ productId: rows.map((row) => row.productId) })
    ajax({ url: makeAjaxUrl('/washing/productInfo/ajax/updateSort'), type: 'post', data })
  }

  // Nothing typed is lost

  protected touched = (): void => {
    this.isTouched = true
    this.draw()
    this.unsaved.keep()
  }

  protected get hasContent(): boolean {
    return this.table.isCounted || !!takenPhotos() || !!value('note')
  }

  private get draft(): Draft | undefined {
    if (!this.isTouched || !this.hasContent) return undefined
    const fields = this.main.querySelectorAll<HTMLInputElement>('input[id], textarea[id]')
    return {
      known: this.known,
      fields: Object.fromEntries([...fields].map((each) => [each.id, each.value])),
      rows: this.table.rows,
      photos: takenPhotos().split(',').filter(Boolean),
    }
  }

  private restore({ known, fields, rows, photos }: Draft): void {
    this.known = known
    this.table.rows = rows
    this.draw()
    for (const [id, text] of Object.entries(fields)) put(id, text)
    this.showPhotos(photos)
  }

  protected showPhotos(addresses: string[]): void {
    for (const address of addresses) {
      addPhoto(address, 'imgImgBox', (removed) => this.removePhoto(removed))
    }
  }

  protected agreesToRemove(): Promise<boolean> {
    return confirm(t('addWorkOrderInfo.msgDeleteImage'), { danger: true })
  }

  protected async removePhoto(address: string): Promise<boolean> {
    return (await this.agreesToRemove()) && removePicture(address)
  }

  // Saving

  private save = async (): Promise<void> => {
    const saved = await this.saveOrder()
    if (!saved) return
    this.unsaved.end()
    await this.goOn(saved)
  }

  protected saveOrder(
    call = 'saveWorkOrderInfo',
    question = t('addWorkOrderInfo.msgConfirmSave'),
  ): Promise<Answer | undefined> {
    return save({
      url: workOrderCall(call),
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

  /** What is wrong with the choices, if anything. */
  protected get choiceFault(): string | undefined {
    return this.termsFault ?? this.dateFault
  }

  /** The last questions before the order goes out. */
  protected async agrees(question: string): Promise<boolean> {
    return (
      (!!takenPhotos() || (await confirm(t('addWorkOrderInfo.msgNoImage')))) &&
      (await confirm(question, { title: t('common.msgTitle') }))
    )
  }

  /** What comes after the save. */
  protected async goOn(_saved: Answer): Promise<void> {
    updateLoginInfo({ defAddWorkOrderUrl: MANUAL })
    if (this.receipts) {
      return this.receipts.print({
        isDelivery: this.isDelivery,
        customer: `${value('cusComName')} ${value('cusDeptPicker')}`,
        time: new Date(this.known.time ?? Date.now()),
        rows: this.table.rows,
      })
    }
    await alert(t('addWorkOrderInfo.msgSaveSuccess'))
    if (this.options.goesBack) goBack()
    // The way back from the list leads past the form, which has done its work.
    else loadInPlace('/html/washing/workOrderInfo/listWorkOrderInfo.html', true)
  }

  // Receipts

  protected async preparePrinter(): Promise<void> {
    if (!isApp() || !isCode(getLoginInfo().workOrderPrintFlag, 1)) return
    const part = await import('./writtenReceipt').catch(() => undefined)
    if (!part) return toast(networkError(), 'fail')
    const receipts = (this.receipts = new part.WrittenReceipts())
    const button = field('btnPrinterSetting')
    if (button) {
      button.hidden = false
      button.onclick = receipts.choosePrinter
    }
    if (!getLoginInfo().printAddr) await receipts.choosePrinter()
  }
}
