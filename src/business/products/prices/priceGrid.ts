// Products with what they cost, in a grid: a column for each department that earns by the piece.
//
// Whose a product is (`origin`) decides what becomes of it when the products are loaded again:
//
//   `stored`    the server has it: what was typed is laid over what it is by now
//   `offered`   the server proposes it to a department that has no products yet; nobody saves it, and the next load may
//               propose others
//   `added`     the user's own, not stored yet: it stays
//
// As soon as the user does anything to the grid, all that is offered becomes `added`, and `isTakenUp` remembers it: from
// then on nothing is offered any more, and what is missing was removed by the user. Nothing remains of it after a save.
//
// What is typed outlives a load, and the page, as a `Draft`. After the page was loaded again `waiting` is that draft,
// until the first load lays it over the rows; from then on the rows are what it is made from. Its `known` are the keys of
// the products that stood there: only a product that has come since can be what has become of an `added` one.
import { Grid, type GridColumn } from '#blocks/grid'
import { type DeptPrice, earnsByPiece, type PriceType } from '#business/products'
import type { DeptInfo } from '#business/staff'
import {
  alert,
  closeTop,
  confirm,
  html,
  type nothing,
  showProgress,
  stateBox,
  type TemplateResult,
} from '#kit'
import {
  type Answer,
  byId,
  enter,
  isCode,
  keepTyped,
  openWindow,
  requestQuietly,
  save,
  type Texts,
  t,
  Unsaved,
  unedited,
  valuesOf,
} from '#runtime'
import {
  fieldOf,
  isDeptField,
  type Priced,
  type PriceRow,
  priceOf,
  textsOf,
  withoutPrices,
} from './priceRow'
import { RowOrder } from './rowOrder'
import { typeChoice } from './typeChoice'
import { hasPrices, isNow, layOver, type TypedRow, typedRows } from './typedRows'
import './priceGrid.css'

interface PriceGridOptions<T> {
  /** The calls that answer the products, store all of them, and store their order. */
  url: string
  saveUrl: string
  orderUrl: string
  query: () => object
  read: (answer: Answer) => { products: T[]; depts: DeptInfo[]; priceType: unknown }
  /** The field that holds a product's key; empty as long as it isn't stored. */
  key: keyof T & string
  /** Whether a stored product can be what has become of one that had no key. */
  isSame: (stored: T, before: T, values: Texts) => boolean
  /** The fields of a product besides those of the departments. */
  values: (product: T) => Record<string, unknown>
  /** What a department's field holds. */
  deptValue: (price: DeptPrice | undefined, type: PriceType) => unknown
  /** Under each price type the departments' fields hold numbers of their own. */
  hasValuesByType?: boolean
  /** All columns, those of the departments among them. */
  columns: (depts: GridColumn<PriceRow<T>>[]) => GridColumn<PriceRow<T>>[]
  /** What can be done with a product besides moving it. */
  actions: (row: PriceRow<T>) => TemplateResult | typeof nothing
  /** Further rows of choices above the grid. */
  choices?: () => TemplateResult
}

/** What was typed, to be laid over the products as the server has them by then. */
interface Draft<T> {
  /** Chosen, or what departments' prices were typed as: they mean nothing without it. */
  priceType: PriceType | undefined
  isTakenUp: boolean
  known: unknown[]
  rows: TypedRow<T>[]
}

export class PriceGrid<T extends Priced> {
  priceType: PriceType = 0
  private storedType: PriceType = 0
  private depts: DeptInfo[] = []
  /** The user has worked on what the server offers. */
  private isTakenUp = false
  private readonly grid: Grid<PriceRow<T>>
  private readonly order: RowOrder
  private readonly unsaved = new Unsaved<Draft<T>>(() => this.draft)
  /** What was typed before the page was loaded again. */
  private waiting = this.unsaved.kept
  /** The latest try to load the products. */
  private loading: Promise<boolean> | undefined
  private isLoaded = false
  private instead = stateBox('loading')

  constructor(private readonly options: PriceGridOptions<T>) {
    const { key, orderUrl, choices, actions } = options
    this.order = new RowOrder(orderUrl, key)
    this.grid = new Grid({
      columns: () => this.columns,
      above: () =>
        html`<div class="price-choices">
          ${typeChoice(this.priceType, this.changeType)}${choices?.()}
        </div>`,
      instead: () => this.instead,
      actions,
      typed: this.touched,
      moved: () => {
        this.touched()
        this.order.save(this.keys)
      },
    })
    window.addEventListener('reloadList', () => this.loading && this.load())
  }

  get rows(): PriceRow<T>[] {
    return this.grid.rows
  }

  /** Whether the user wants another price type than the stored one. */
  private get isTypeChosen(): boolean {
    return this.priceType !== this.storedType
  }

  draw = (): void => {
    this.grid.draw()
    // What was never known can't be saved.
    byId('btnSave').parentElement!.hidden = !this.rows.length
  }

  focus(row: PriceRow<T>, column: string): void {
    this.grid.focus(this.rows.indexOf(row), column)
  }

  // Loading and saving

  /** Whether the products are there; they are loaded once more if they aren't. */
  isReady = async (): Promise<boolean> => this.isLoaded || this.load()

  /** Loads the products; what is typed stays. Answers whether they are there. */
  load = (): Promise<boolean> => {
    const loading: Promise<boolean> = this.request(() => loading === this.loading)
    this.loading = loading
    return loading
  }

  private async request(isLatest: () => boolean): Promise<boolean> {
    const { url, query, read } = this.options
    this.instead = stateBox('loading')
    this.draw()
    const asked = this.order.saved.then(() => requestQuietly(url, query()))
    const answer = await (this.rows.length ? showProgress(asked, t('common.txtLoading')) : asked)
    if (!isLatest()) return this.loading!
    if (typeof answer === 'string') {
      this.instead = stateBox('failed', answer, this.load)
      this.draw()
      if (this.rows.length) await alert(answer)
      return false
    }
    this.instead = stateBox('empty')
    this.isLoaded = true
    this.take(read(answer))
    return true
  }

  private take({ products, depts, priceType }: ReturnType<typeof this.options.read>): void {
    const { draft } = this
    this.waiting = undefined
    this.depts = (depts ?? []).filter(earnsByPiece)
    this.storedType = isCode(priceType, 1) ? 1 : 0
    this.priceType = draft?.priceType ?? this.storedType
    const { key, isSame } = this.options
    const { rowOf } = this
    const all = (products ?? []).map(rowOf)
    const { isTakenUp = false, known = [], rows = [] } = draft ?? {}
    const stored = all.filter(({ origin }) => origin === 'stored')
    this.isTakenUp = isTakenUp && stored.length < all.length
    this.show(layOver(isTakenUp ? stored : all, rows, { key, known, isSame, rowOf }))
  }

  /**
   * Saves all rows, which `fields` gives as the call takes them, once `check` has found nothing wrong. The call takes
   * products whole, so whatever others have changed meanwhile is fetched first.
   */
  async save(
    fields: () => object,
    { check, progress }: { check?: () => Promise<boolean>; progress?: string } = {},
  ): Promise<boolean> {
    const saved = await save({
      url: this.options.saveUrl,
      button: 'btnSave',
      data: async () => ((await this.load()) && (!check || (await check())) ? fields() : undefined),
      progress,
      afterRefusal: this.load,
    })
    if (!saved) return false
    const hasNew = this.rows.some(({ origin }) => origin !== 'stored')
    this.storedType = this.priceType
    this.isTakenUp = false
    for (const row of this.rows) {
      row.origin = 'stored'
      row.edit = unedited(valuesOf(row.edit))
    }
    this.unsaved.keep()
    if (hasNew) await showProgress(this.saveOrder(), progress)
    return true
  }

  /** New products have keys by now. Without these the server couldn't know their places. */
  private async saveOrder(): Promise<void> {
    const { url, query, read, key, isSame } = this.options
    const answer = await requestQuietly(url, query())
    // All is stored, and only comes in another order.
    if (typeof answer === 'string') return
    const known = this.keys.filter(Boolean)
    const free = new Set(read(answer).products)
    for (const row of this.rows) {
      const product = [...free].find(isNow(row, { key, known, isSame }))
      if (!product) continue
      free.delete(product)
      row.product = product
    }
    this.order.save(this.keys, false)
    await this.order.saved
  }

  private get keys(): unknown[] {
    return this.rows.map(({ product }) => product[this.options.key] ?? '')
  }

  // What is typed

  private get draft(): Draft<T> | undefined {
    if (this.waiting) return this.waiting
    const { isTypeChosen, isTakenUp } = this
    const rows = typedRows(this.rows)
    if (!rows.length && !isTypeChosen && !isTakenUp) return undefined
    const priceType = isTypeChosen || hasPrices(rows) ? this.priceType : undefined
    return { priceType, isTakenUp, known: this.keys.filter(Boolean), rows }
  }

  /** Whether what is typed may be lost, if there is anything; it is forgotten then. */
  async mayForget(): Promise<boolean> {
    if (this.draft && !(await confirm(t('listProductInfo.msgLoseTyped')))) return false
    this.waiting = undefined
    this.priceType = this.storedType
    this.isTakenUp = false
    const others = this.rows.filter(({ origin }) => origin !== 'added')
    this.show(others.map(({ product }) => this.rowOf(product)))
    keepTyped()
    return true
  }

  /** Goes to a form for a new product; what is typed is there when the user comes back. */
  openForm(address: string): void {
    // The choice that led here lacks the new product.
    closeTop()
    // Whoever has a product isn't offered any more, and more of them are to come.
    this.takeUp()
    this.unsaved.stepOut(() => openWindow(address))
  }

  // Rows and their fields

  private show(rows: PriceRow<T>[]): void {
    this.grid.rows = rows
    this.draw()
    this.unsaved.keep()
  }

  /** The same after the user has done something to them. */
  private change(rows = this.rows): void {
    this.takeUp()
    this.show(rows)
  }

  private touched = (): void => {
    this.takeUp()
    this.unsaved.keep()
  }

  /** Whatever the user does to products that are only offered, these and no others are to be saved. */
  private takeUp(): void {
    const offered = this.rows.filter(({ origin }) => origin === 'offered')
    if (!offered.length) return
    this.isTakenUp = true
    for (const row of offered) row.origin = 'added'
  }

  /** Shows something in the place of products, until others are loaded. */
  showInstead(instead: TemplateResult): void {
    this.instead = instead
    this.isLoaded = false
    this.grid.rows = []
    this.draw()
  }

  /** Puts products at the end that aren't stored yet. */
  add(products: T[]): void {
    const added = products.map(this.rowOf)
    for (const row of added) row.origin = 'added'
    this.change([...this.rows, ...added])
    this.grid.showLast()
  }

  /** Products that are stored have got new rows if they were loaded meanwhile. */
  remove(row: PriceRow<T>): void {
    const keyOf = ({ product }: PriceRow<T>) => product[this.options.key]
    this.change(
      this.rows.filter((each) => each !== row && !(keyOf(row) && keyOf(each) === keyOf(row))),
    )
  }

  private rowOf = (product: T): PriceRow<T> => {
    const { values, deptValue, key } = this.options
    const prices = this.depts.map((dept) => [
      fieldOf(dept),
      deptValue(priceOf(product, dept.deptId), this.priceType),
    ])
    const fields = { ...values(product), ...Object.fromEntries(prices) }
    return {
      product,
      origin: product[key] ? 'stored' : 'offered',
      edit: unedited(textsOf(fields)),
    }
  }

  private get columns(): GridColumn<PriceRow<T>>[] {
    const unit = this.priceType ? '%' : undefined
    return this.options.columns(
      this.depts.map((dept) => ({
        name: fieldOf(dept),
        title: dept.deptName,
        type: 'number',
        unit,
      })),
    )
  }

  /** What stands in the departments' fields of a row, each with the price that it had. */
  deptPrices(row: PriceRow<T>): { deptId: number; value: string; before?: DeptPrice }[] {
    return this.depts.map((dept) => ({
      deptId: dept.deptId,
      value: valuesOf(row.edit)[fieldOf(dept)] ?? '',
      before: priceOf(row.product, dept.deptId),
    }))
  }

  /** Fills in departments' fields of a row. */
  setPrices(row: PriceRow<T>, prices: DeptPrice[], value: (price: DeptPrice) => unknown): void {
    const known = prices.filter((price) => fieldOf(price) in row.edit.stored)
    const fields = known.map((price) => [fieldOf(price), value(price)])
    row.edit = enter(row.edit, textsOf(Object.fromEntries(fields)))
    this.change()
  }

  private changeType = async (type: PriceType): Promise<void> => {
    const { hasValuesByType } = this.options
    const isTyped = this.rows.some(({ edit }) => Object.keys(edit.typed).some(isDeptField))
    if (hasValuesByType && isTyped && !(await confirm(t('listProductInfo.msgLosePrices')))) {
      return this.draw()
    }
    this.priceType = type
    if (hasValuesByType) {
      for (const row of this.rows) {
        row.edit = enter(this.rowOf(row.product).edit, withoutPrices(row.edit.typed))
      }
    }
    this.show(this.rows)
  }
}
