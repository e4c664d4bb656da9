// The form in which work orders are written by hand. For a department that submits what others have written, the same
// choices lead to the orders that wait for it.

import { fieldValue, put } from '#blocks/form'
import { addPhotos, photoRow, takenPhotos } from '#blocks/photos'
import type { ProductInfo } from '#business/products'
import { workOrderCall } from '#business/workOrders'
import { alert, confirm, html, render, stateBox, type TemplateResult, toast } from '#kit'
import {
  type Answer,
  ajax,
  byId,
  chipDeviceType,
  formFields,
  getLoginInfo,
  getLoginStaffId,
  goBack,
  isApp,
  isCode,
  loadInPlace,
  networkError,
  removePicture,
  type Screen,
  save,
  t,
  Unsaved,
} from '#runtime'
import { ContentLoader } from './contentLoader'
import { type CountRow, CountTable, emptyRow } from './countTable'
import { rememberForm } from './lastForm'
import { type KnownChoices, OrderChoices } from './orderChoices'
import { orderFormView } from './orderFormView'
import type { WaitingOrders } from './waitingOrders'
import type { WrittenReceipts } from './writtenReceipt'

/** Where saved orders can be seen. */
export const ORDERS = '/html/washing/workOrderInfo/listWorkOrderInfo.html'

export interface OrderFormOptions {
  /** Back to where the user came from after the save; otherwise the list of work orders takes the screen's place. */
  goesBack?: boolean
  /** A customer that is missing can be added while choosing one. */
  addsCustomers?: boolean
}

/** What a page that is loaded again needs to go on where it was. */
export interface OrderDraft {
  known: KnownChoices
  fields: Record<string, string>
  rows: CountRow[]
  photos: string[]
}

export class OrderForm implements Screen {
  protected readonly main = document.querySelector('main')!
  private readonly footer = document.createElement('div')
  protected readonly loader = new ContentLoader(() => this.draw())
  protected readonly choices: OrderChoices
  protected readonly table = new CountTable({
    isDelivery: () => this.choices.isDelivery,
    redraw: () => this.touched(),
    onSorted: (rows) => this.isNew && saveSort(rows),
  })
  /** Once they have been asked for. */
  protected waiting: WaitingOrders | undefined
  private receipts: WrittenReceipts | undefined
  private readonly unsaved = new Unsaved<OrderDraft>(() =>
    this.isTouched && this.hasContent ? this.draft : undefined,
  )
  protected isTouched = false

  constructor(protected readonly options: OrderFormOptions = {}) {
    this.choices = new OrderChoices({
      isNew: this.isNew,
      loader: this.loader,
      redraw: () => this.draw(),
      onOtherCustomer: () => this.keepOrDropCounts(),
      onDate: () => this.choices.submits && this.loadWaiting(),
      onComplete: () => this.loadContent(),
      addsCustomers: options.addsCustomers,
    })
  }

  /** Written now, and not corrected. */
  protected get isNew(): boolean {
    return true
  }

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
    put('orderDate', this.choices.today)
    this.main.addEventListener('change', () => this.touched())
    const draft = this.unsaved.kept
    if (draft) this.restore(draft)
    else await this.begin()
  }

  onBack(): boolean | undefined {
    return this.unsaved.onBack()
  }

  /** The choices that every order needs open by themselves, one after the other. */
  protected async begin(): Promise<void> {
    this.preparePrinter().then(this.choices.chooseDept)
  }

  // What is shown

  /** Whether there is something to save. */
  protected get isReady(): boolean {
    return this.choices.writes && !this.choices.termsFault && !this.loader.notice
  }

  /** Choices that stay as they are. */
  protected get fixed(): { dept: boolean; customer: boolean } {
    return { dept: false, customer: false }
  }

  protected draw(): void {
    const { choices, isNew, isReady, fixed } = this
    render(
      orderFormView({
        choices,
        isNew,
        isReady,
        fixed,
        instead: this.instead,
        content: choices.writes ? this.content : undefined,
      }),
      this.main,
    )
    this.footer.hidden = !isReady
  }

  /** In place of lines or waiting orders: why there are none yet. */
  protected get instead(): TemplateResult | undefined {
    const { choices, loader } = this
    if (choices.termsFault) return stateBox('empty', choices.termsFault)
    if (loader.notice || !choices.known.dept) return loader.notice
    if (choices.needsCustomer) {
      return askFor(t('addWorkOrderInfo.txtChooseCustomer'), choices.chooseCustomer)
    }
    if (choices.needsCusDept) {
      return askFor(t('addWorkOrderInfo.txtChooseCusDept'), choices.chooseCusDept)
    }
    return undefined
  }

  /** What the order is made of. */
  protected get content(): TemplateResult {
    return this.table.template()
  }

  // What the choices lead to

  private async loadContent(): Promise<void> {
    this.loader.show(undefined)
    if (this.choices.submits) await this.loadWaiting()
    else await this.loadLines()
  }

  private async loadWaiting(): Promise<void> {
    const part = await import('./waitingOrders').catch(() => undefined)
    if (!part) {
      return this.loader.show(stateBox('failed', networkError(), () => location.reload()))
    }
    this.waiting ??= new part.WaitingOrders({
      list: byId('tbOrder'),
      query: () => this.waitingQuery,
      deptId: () => fieldValue('orderDeptId'),
      check: () => this.choices.dateFault,
    })
    this.draw()
    await this.waiting.load()
  }

  private get waitingQuery(): Record<string, unknown> | undefined {
    const { choices } = this
    const orderDate = fieldValue('orderDate')
    if (choices.needsCustomer || !orderDate || !choices.submits) return undefined
    return {
      cusComId: fieldValue('cusComId'),
      orderDate: orderDate === choices.today ? '' : orderDate,
      cusDeptId: fieldValue('cusDeptId'),
      deptId: fieldValue('orderDeptId'),
      orderType: choices.known.dept?.deptType,
    }
  }

  /** A line for each of the customer's products. */
  protected async loadLines(): Promise<void> {
    const answer = await this.loader.load<{ entities?: ProductInfo[] }>(
      '/washing/productInfo/ajax/loadProductInfoList',
      {
        cusComId: fieldValue('cusComId'),
        cusDeptId: fieldValue('cusDeptId'),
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

  /** One customer's counts must not become another's unnoticed; nor be lost when only the customer was wrong. */
  protected async keepOrDropCounts(): Promise<void> {
    const { isCounted, total } = this.table
    const keeps =
      isCounted &&
      (await confirm(t('addWorkOrderInfo.msgKeepCounts', { count: total }), {
        ok: t('addWorkOrderInfo.btnKeepCounts'),
        cancel: t('addWorkOrderInfo.btnDropCounts'),
      }))
    if (!keeps) this.table.rows = []
  }

  // Nothing typed is lost

  protected touched = (): void => {
    this.isTouched = true
    this.draw()
    this.unsaved.keep()
  }

  /** Whether there is something to lose. */
  protected get hasContent(): boolean {
    return this.table.isCounted || takenPhotos().length > 0
  }

  protected get draft(): OrderDraft {
    const fields = this.main.querySelectorAll<HTMLInputElement>('input[id], textarea[id]')
    return {
      known: this.choices.known,
      fields: Object.fromEntries([...fields].map((each) => [each.id, each.value])),
      rows: this.table.rows,
      photos: takenPhotos(),
    }
  }

  protected restore({ known, fields, rows, photos }: OrderDraft): void {
    this.choices.known = known
    this.table.rows = rows
    this.draw()
    for (const [id, text] of Object.entries(fields)) put(id, text)
    this.showPhotos(photos)
    this.preparePrinter()
  }

  protected showPhotos(addresses: string[]): void {
    addPhotos(addresses, (address) => this.removePhoto(address))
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
        (await this.agrees(question)) ? formFields('#formData', this.table.fields) : undefined,
      // A correction can be sent as often as one likes.
      seenIn: this.isNew ? ORDERS : undefined,
      keepLocked: true,
    })
  }

  /** What is wrong with the choices, if anything. */
  protected get choiceFault(): string | undefined {
    return this.choices.termsFault ?? this.choices.dateFault
  }

  /** The last questions before the order goes out. */
  protected async agrees(question: string): Promise<boolean> {
    return (
      (takenPhotos().length > 0 || (await confirm(t('addWorkOrderInfo.msgNoImage')))) &&
      (await confirm(question, { title: t('common.msgTitle') }))
    )
  }

  protected get savedText(): string {
    return t('addWorkOrderInfo.msgSaveSuccess')
  }

  /** What comes after the save. */
  protected async goOn(_saved: Answer): Promise<void> {
    rememberForm('addWorkOrderInfo')
    if (this.receipts) {
      return this.receipts.print({
        isDelivery: this.choices.isDelivery,
        customer: `${fieldValue('cusComName')} ${fieldValue('cusDeptPicker')}`,
        time: this.choices.now,
        rows: this.table.rows,
      })
    }
    await alert(this.savedText)
    if (this.options.goesBack) goBack()
    // The way back from the list leads past the form, which has done its work.
    else loadInPlace(ORDERS, true)
  }

  /** In the app, and for companies that print: the printer is chosen before the first order needs it. */
  protected async preparePrinter(): Promise<void> {
    if (!isApp() || !isCode(getLoginInfo().workOrderPrintFlag, 1)) return
    const part = await import('./writtenReceipt').catch(() => undefined)
    if (!part) return toast(networkError(), 'fail')
    const receipts = (this.receipts = new part.WrittenReceipts())
    const button = document.getElementById('btnPrinterSetting')
    if (button) {
      button.hidden = false
      button.onclick = receipts.choosePrinter
    }
    if (!getLoginInfo().printAddr) await receipts.choosePrinter()
  }
}

/** A row that tells what has to be chosen next. */
export const askFor = (text: string, choose: () => unknown): TemplateResult =>
  html`<button type="button" class="row" @click=${choose}><span>${text}</span></button>`

/** The customer's products come in this order from now on. */
function saveSort(rows: CountRow[]): void {
  if (rows.length < 2) return
  const data = { productId: rows.map((row) => row.productId) }
  ajax({ url: '/washing/productInfo/ajax/updateSort', type: 'post', data })
}
