// The lines of a work order that is counted by hand: one for each of the customer's products.

import { fieldValue } from '#blocks/form'
import { loadCustomerProducts, type ProductInfo } from '#business/products'
import { isCollection, isDelivery, type WorkOrderInfo, workOrderCall } from '#business/workOrders'
import { ask, showProgress, type TemplateResult } from '#kit'
import { ajax, getLoginStaffId, isCode, keepTyped, type LoadOptions, load, t } from '#runtime'
import { type CountRow, CountTable, emptyRow, isSameKind, savedRow } from './countTable'
import type { OrderChoices } from './orderChoices'
import type { FormHandle, OrderLines, SavedOrder } from './pieces'

interface CountDraft {
  rows: CountRow[]
  customer: string
}

export class CountedLines implements OrderLines {
  private readonly table: CountTable
  /** Whose products stand there. */
  private customer: string

  constructor(
    private readonly form: FormHandle,
    private readonly choices: OrderChoices,
    /** The order that is corrected. */
    private readonly saved?: SavedOrder,
    offersOwnProducts = false,
  ) {
    this.table = new CountTable({
      isDelivery: () => choices.isDelivery,
      customer: offersOwnProducts ? () => fieldValue('cusComId') : undefined,
      newRows: this.newRows,
      redraw: () => form.changed(),
      onSorted: saved ? undefined : saveSort,
    })
    this.table.rows = saved ? rowsOf(saved.data) : []
    this.customer = String(saved?.data.cusComId ?? '')
  }

  /** As they are printed. */
  get rows(): CountRow[] {
    return this.table.rows
  }

  async load(): Promise<void> {
    const owner = chosenOwner()
    const found = await this.form.load(async (options) => {
      const [products, answer] = await Promise.all([
        loadCustomerProducts({ ...owner, staffId: getLoginStaffId() }, options),
        this.loadOrder(options),
      ])
      return products && answer && { products, order: answer.data }
    })
    if (!found) return
    const { products, order } = found
    if (this.isBehind && !(await this.keepsCounts())) this.table.rows = []
    this.customer = owner.cusComId
    this.table.replace(products.map((product) => this.rowFor(product, order)))
    this.form.draw()
    // Counts that were given up must not come back with the page.
    keepTyped()
    document.querySelector<HTMLElement>('#ulProductListBox input')?.focus({ preventScroll: true })
  }

  /** The order as others have corrected it since it was loaded. */
  takeUp(order: WorkOrderInfo): void {
    this.table.takeUp(rowsOf(this.saved!.data), rowsOf(order))
  }

  /** One customer's counts must not become another's unnoticed; nor be lost when only the customer was wrong. */
  private async keepsCounts(): Promise<boolean> {
    if (this.saved || !this.table.isCounted) return true
    const answer = await ask(t('addWorkOrderInfo.msgKeepCounts', { count: this.table.total }), [
      { text: t('addWorkOrderInfo.btnDropCounts'), value: false },
      { text: t('addWorkOrderInfo.btnKeepCounts'), value: true },
    ])
    // The back key drops nothing.
    return answer !== false
  }

  /** The order that is corrected, as it is by now: so it counts in what the customer is owed. */
  private async loadOrder(options: LoadOptions): Promise<{ data?: WorkOrderInfo } | undefined> {
    const { saved } = this
    if (!saved) return {}
    return load(workOrderCall('loadWorkOrderInfo'), { orderId: saved.data.orderId }, options)
  }

  private rowFor(product: ProductInfo, order?: WorkOrderInfo): CountRow {
    const row = emptyRow(product)
    if (!order) return row
    // A correction names the customer's products alone.
    return { ...row, owed: owedBefore(row, order), refProductId: 0, refSysProductId: 0 }
  }

  private newRows = async (added: Partial<ProductInfo>[]): Promise<CountRow[] | undefined> => {
    const rows = added.map(emptyRow)
    if (!this.choices.isDelivery) return rows
    const products = await showProgress(loadCustomerProducts(chosenOwner()))
    return (
      products &&
      rows.map((row) => {
        const own = products.find((product) => isSameKind(emptyRow(product), row))
        return own ? { ...row, owed: this.rowFor(own, this.saved?.data).owed } : row
      })
    )
  }

  get isBehind(): boolean {
    return this.customer !== fieldValue('cusComId')
  }

  view(): TemplateResult {
    return this.table.template()
  }

  get fault(): string | undefined {
    return this.table.isCounted ? undefined : t('addWorkOrderInfo.msgNoQty')
  }

  get fields(): Record<string, unknown[]> {
    return this.table.fields
  }

  get isFilled(): boolean {
    const { saved, table } = this
    return saved ? table.differs(rowsOf(saved.data)) : table.isCounted
  }

  get draft(): CountDraft {
    return { rows: this.table.rows, customer: this.customer }
  }

  restore({ rows, customer }: CountDraft): void {
    this.table.rows = rows
    this.customer = customer
  }
}

const chosenOwner = () => ({
  cusComId: fieldValue('cusComId'),
  cusDeptId: fieldValue('cusDeptId'),
})

const rowsOf = (order: WorkOrderInfo): CountRow[] =>
  (order.workOrderDetailList ?? []).map((line) => savedRow(line, isDelivery(order)))

/**
 * What the customer was owed before the order that is corrected. If it is theirs, the lines of a delivery tell that; what
 * they are owed by now counts it already.
 */
function owedBefore({ productId, owed }: CountRow, order: WorkOrderInfo): number {
  const isSame = (id: string, before: unknown) => Number(fieldValue(id)) === (Number(before) || 0)
  if (!isSame('cusComId', order.cusComId) || !isSame('cusDeptId', order.cusDeptId)) return owed
  const line = order.workOrderDetailList?.find((each) => isCode(each.productId, productId))
  if (!line) return owed
  return isCollection(order) ? owed - (Number(line.getCount) || 0) : savedRow(line, true).owed
}

/** The customer's products come in this order from now on. */
function saveSort(rows: CountRow[]): void {
  if (rows.length < 2) return
  const data = { productId: rows.map((row) => row.productId) }
  ajax({ url: '/washing/productInfo/ajax/updateSort', type: 'post', data })
}
