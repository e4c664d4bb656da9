// Products with what they cost, in a grid: a column for each department that earns by the piece.
import { Grid, type GridColumn } from '#blocks/grid'
import { type DeptPrice, earnsByPiece, type PriceType } from '#business/products'
import type { DeptInfo } from '#business/staff'
import {
  alert,
  closeTop,
  confirm,
  hideProgress,
  html,
  type nothing,
  showProgress,
  stateBox,
  type TemplateResult,
} from '#kit'
import {
  type Answer,
  byId,
  isCode,
  openWindow,
  requestQuietly,
  save,
  settle,
  t,
  Unsaved,
} from '#runtime'
import { asText, fieldOf, newRow, type Priced, type PriceRow, priceOf, typedIn } from './priceRow'
import { RowOrder } from './rowOrder'
import { typeChoice } from './typeChoice'
import './priceGrid.css'

interface PriceGridOptions<T, More> {
  /** The calls that answer the products, store all of them, and store their order. */
  url: string
  saveUrl: string
  orderUrl: string
  query: () => object
  read: (answer: Answer) => { products: T[]; depts: DeptInfo[]; priceType: unknown }
  /** The field that holds a product's key; empty as long as it isn't stored. */
  key: keyof T & string
  /** Whether the first one is what has become of the other since. */
  isSame: (stored: T, before: T, values: Record<string, string>) => boolean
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
  /** What belongs to what was typed, and has to be there before it comes back. */
  more?: () => More
}

/** What was typed, to be laid over the products as the server has them by then. */
interface Draft<T, More> {
  priceType: PriceType
  rows: Pick<PriceRow<T>, 'product' | 'values' | 'isAdded'>[]
  more?: More
}

export class PriceGrid<T extends Priced, More = undefined> {
  priceType: PriceType = 0
  private storedType: PriceType = 0
  private depts: DeptInfo[] = []
  private readonly grid: Grid<PriceRow<T>>
  private readonly order: RowOrder
  private readonly unsaved = new Unsaved<Draft<T, More>>(() => this.draft)
  /** What was typed before the page was loaded again, until its products are there. */
  private waiting = this.unsaved.kept
  private loads = 0
  private isLoaded = false
  private instead = stateBox('loading')
  /** A save has gone out since the products were loaded: new ones may have got keys that the rows don't know. */
  private isOutdated = false

  constructor(private readonly options: PriceGridOptions<T, More>) {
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
      typed: () => this.unsaved.keep(),
      moved: () => this.order.save(this.rows.map(({ product }) => product[key] ?? '')),
    })
    window.addEventListener('reloadList', () => this.loads && this.load())
  }

  get rows(): PriceRow<T>[] {
    return this.grid.rows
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
  load = async (): Promise<boolean> => {
    const { url, query, read, saveUrl } = this.options
    const load = ++this.loads
    if (this.rows.length) showProgress(t('common.txtLoading'))
    this.instead = stateBox('loading')
    this.draw()
    const answer = await requestQuietly(url, query())
    if (load !== this.loads) return false
    hideProgress()
    if (typeof answer === 'string') {
      this.instead = stateBox('failed', answer, this.load)
      this.draw()
      if (this.rows.length) await alert(answer)
      return false
    }
    this.instead = stateBox('empty')
    this.isLoaded = true
    // What has become of earlier saves can be seen now.
    this.isOutdated = false
    settle(saveUrl)
    this.show(read(answer))
    return true
  }

  private show({ products, depts, priceType }: ReturnType<typeof this.options.read>): void {
    const { draft } = this
    this.waiting = undefined
    this.depts = (depts ?? []).filter(earnsByPiece)
    this.storedType = isCode(priceType, 1) ? 1 : 0
    this.priceType = draft?.priceType ?? this.storedType
    const stored = (products ?? []).map(this.rowOf)
    const added: PriceRow<T>[] = []
    for (const { product, values, isAdded } of draft?.rows ?? []) {
      const row = stored.find((each) => this.options.isSame(each.product, product, values))
      if (row) Object.assign(row.values, values)
      else if (isAdded) added.push({ ...this.rowOf(product), values, isAdded })
    }
    this.change([...stored, ...added])
  }

  /** Saves all rows, which `fields` gives as the call takes them, or nothing when they can't be saved like that. */
  async save(
    fields: () => object | undefined | Promise<object | undefined>,
    progress?: string,
  ): Promise<boolean> {
    const data = async () => {
      // Whoever saves again without an answer must not store new products twice.
      if (this.isOutdated && !(await this.load())) return undefined
      const sent = await fields()
      this.isOutdated = !!sent
      return sent
    }
    const { saveUrl: url } = this.options
    const afterRefusal = () => this.load()
    if (!(await save({ url, button: 'btnSave', data, progress, afterRefusal }))) return false
    this.storedType = this.priceType
    for (const row of this.rows) Object.assign(row, { begun: { ...row.values }, isAdded: false })
    this.unsaved.keep()
    return true
  }

  // What is typed

  private get draft(): Draft<T, More> | undefined {
    if (this.waiting) return this.waiting
    const rows = this.rows
      .map(({ product, values, begun, isAdded }) =>
        isAdded
          ? { product, values, isAdded }
          : { product: { ...product, priceList: [] }, values: typedIn({ values, begun }) },
      )
      .filter(({ values }) => Object.keys(values).length)
    if (!rows.length && this.priceType === this.storedType) return undefined
    return { priceType: this.priceType, rows, more: this.options.more?.() }
  }

  /** What was kept with what was typed, before the page was loaded again. */
  get kept(): More | undefined {
    return this.waiting?.more
  }

  /** Whether what is typed may be lost, if there is anything; it is forgotten then. */
  async mayForget(): Promise<boolean> {
    if (this.draft && !(await confirm(t('listProductInfo.msgLoseTyped')))) return false
    this.waiting = undefined
    this.priceType = this.storedType
    const stored = this.rows.filter(({ isAdded }) => !isAdded)
    this.change(stored.map(({ product }) => this.rowOf(product)))
    return true
  }

  /** Goes to a form for a new product; what is typed is there when the user comes back. */
  openForm(address: string): void {
    // The choice that led here lacks the new product.
    closeTop()
    this.unsaved.stepOut(() => openWindow(address))
  }

  // Rows and their fields

  private change(rows = this.rows): void {
    this.grid.rows = rows
    this.draw()
    this.unsaved.keep()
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
    const added = products.map((product) => ({ ...this.rowOf(product), isAdded: true }))
    this.change([...this.rows, ...added])
    this.grid.showLast()
  }

  remove(row: PriceRow<T>): void {
    this.change(this.rows.filter((each) => each !== row))
  }

  private rowOf = (product: T): PriceRow<T> => {
    const { values, deptValue } = this.options
    const prices = this.depts.map((dept) => [
      fieldOf(dept),
      deptValue(priceOf(product, dept.deptId), this.priceType),
    ])
    return newRow(product, { ...values(product), ...Object.fromEntries(prices) })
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
      value: row.values[fieldOf(dept)] ?? '',
      before: priceOf(row.product, dept.deptId),
    }))
  }

  /** Fills in departments' fields of a row. */
  setPrices(row: PriceRow<T>, prices: DeptPrice[], value: (price: DeptPrice) => unknown): void {
    for (const price of prices) row.values[fieldOf(price)] = asText(value(price))
    this.change()
  }

  private changeType = async (type: PriceType): Promise<void> => {
    const fields = this.options.hasValuesByType ? this.depts.map(fieldOf) : []
    const isTyped = this.rows.some((row) => fields.some((name) => name in typedIn(row)))
    if (isTyped && !(await confirm(t('listProductInfo.msgLosePrices')))) return this.draw()
    this.priceType = type
    for (const row of this.rows) {
      const { begun } = this.rowOf(row.product)
      for (const name of fields) row.values[name] = row.begun[name] = begun[name]!
    }
    this.change()
  }
}
