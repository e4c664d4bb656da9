// The lines of a work order that is counted by hand, made for one thumb beside a cart of linen: large fields,
// Enter goes on to the next kind, the sums never leave the screen.

import { nameNote, type ProductInfo } from '#business/products'
import type { WorkOrderDetail } from '#business/workOrders'
import { confirm, html, icon, live, nothing, repeat, selectWhole, type TemplateResult } from '#kit'
import { getProduct, t } from '#runtime'
import './countTable.css'

type Kind = Pick<
  WorkOrderDetail,
  'productId' | 'refProductId' | 'refSysProductId' | 'productName' | 'spec' | 'color'
>

export interface CountRow extends Kind {
  /** As typed: digits, or nothing yet. */
  getCount: string
  /** Pieces to wash again, typed for collections only. */
  backCount: string
  /** What the customer was owed before this order. */
  owed: number
}

interface CountTableOptions {
  isDelivery: () => boolean
  /** Whose products stand first among those to add. */
  customer?: () => string
  /** Products as they begin when they are added; nothing while nobody knows what the customer is owed of them. */
  newRows: (products: Partial<ProductInfo>[]) => Promise<CountRow[] | undefined>
  /** Runs after each change, to draw the screen again. */
  redraw: () => void
  /** Runs after the user has put the lines into another order. */
  onSorted?: (rows: CountRow[]) => void
}

const number = (value: unknown): number => Number(value) || 0
const isFilled = (value: unknown): boolean => value !== '' && value !== null && value !== undefined

const kindOf = (kind: Partial<Kind>): Kind => ({
  productId: number(kind.productId),
  refProductId: number(kind.refProductId),
  refSysProductId: number(kind.refSysProductId),
  productName: kind.productName ?? '',
  spec: kind.spec ?? '',
  color: kind.color ?? '',
})

/** Nothing counted yet. */
export const emptyRow = (product: Partial<ProductInfo>): CountRow => ({
  ...kindOf(product),
  getCount: '',
  backCount: '',
  owed: number(product.oweCount),
})

/** A line as it was saved. What is owed after a delivery tells what was owed before it. */
export const savedRow = (line: WorkOrderDetail, isDelivery: boolean): CountRow => ({
  ...kindOf(line),
  getCount: isFilled(line.getCount) ? String(line.getCount) : '',
  backCount: isDelivery || !isFilled(line.oweCount) ? '' : String(line.oweCount),
  owed: isDelivery ? number(line.oweCount) + number(line.getCount) : 0,
})

/** Of what was typed the whole pieces, without zeros in front. */
const wholeNumber = (typed: string): string => typed.split('.')[0]!.replace(/^0+(?=\d)/, '')

/**
 * What comes from the platform's templates has no number of the company's. Rows of a correction know products by their
 * names alone, which two sizes or colours can share.
 */
export function isSameKind(one: Kind, other: Kind): boolean {
  for (const id of ['refProductId', 'refSysProductId'] as const) {
    if (one[id] && other[id]) return one[id] === other[id]
  }
  return (
    one.productName === other.productName && one.spec === other.spec && one.color === other.color
  )
}

const countsOf = (row?: CountRow): string => [row?.getCount, row?.backCount].map(number).join()

/** A list is searched when it is longer than a look. */
const SEARCHED_FROM = 13

export class CountTable {
  rows: CountRow[] = []
  private isSorting = false
  private wanted = ''

  constructor(private readonly options: CountTableOptions) {}

  /** Whether anything was counted. What is owed doesn't count: it is there before anybody counts. */
  get isCounted(): boolean {
    return this.rows.some(
      (row) => row.getCount !== '' || (!this.options.isDelivery() && row.backCount !== ''),
    )
  }

  /** Whether anything is counted otherwise than it was before. */
  differs(before: CountRow[]): boolean {
    return [...before, ...this.rows].some((kind) => {
      const [was, is] = [before, this.rows].map((rows) => rows.find((row) => isSameKind(kind, row)))
      return countsOf(was) !== countsOf(is)
    })
  }

  get total(): number {
    return this.rows.reduce((sum, row) => sum + number(row.getCount), 0)
  }

  /** Takes other lines; what was counted stays, also of kinds that aren't among them. */
  replace(rows: CountRow[]): void {
    const counted = this.rows.filter((row) => row.getCount !== '' || row.backCount !== '')
    this.rows = rows
    for (const old of counted) {
      const { getCount, backCount } = old
      const row = this.rows.find((each) => isSameKind(each, old))
      if (row) Object.assign(row, { getCount, backCount })
      else this.rows.push({ ...old, productId: 0, owed: 0 })
    }
    this.wanted = ''
  }

  /** Others have corrected the lines that stood here: those in which nobody has counted since become what they are now. */
  takeUp(before: CountRow[], now: CountRow[]): void {
    for (const kind of [...now, ...before]) {
      const [was, is, here] = [before, now, this.rows].map((rows) =>
        rows.find((row) => isSameKind(kind, row)),
      )
      if (countsOf(is) === countsOf(was) || countsOf(here) !== countsOf(was)) continue
      const { getCount = '', backCount = '' } = is ?? {}
      if (here) Object.assign(here, { getCount, backCount })
      else this.rows.push(kind)
    }
  }

  /** One list for each field, as the server reads the lines. */
  get fields(): Record<string, unknown[]> {
    const list = (value: (row: CountRow) => unknown) => this.rows.map(value)
    return {
      productId: list((row) => row.productId),
      refProductId: list((row) => row.refProductId),
      refSysProductId: list((row) => row.refSysProductId),
      productName: list((row) => row.productName),
      spec: list((row) => row.spec),
      color: list((row) => row.color),
      getCount: list((row) => row.getCount),
      oweCount: list((row) => this.second(row)),
    }
  }

  /** The second column: typed for a collection; of a delivery what the customer is owed afterwards. */
  private second(row: CountRow): string {
    return this.options.isDelivery() ? String(row.owed - number(row.getCount)) : row.backCount
  }

  template(): TemplateResult {
    const { rows, wanted } = this
    const isDelivery = this.options.isDelivery()
    const titles = isDelivery
      ? [t('addWorkOrderInfo.thSendQty'), t('addWorkOrderInfo.thOweQty')]
      : [t('addWorkOrderInfo.thGetQty'), t('addWorkOrderInfo.thBackQty')]
    const sum = rows.reduce((total, row) => total + number(this.second(row)), 0)
    const name = wanted.trim().toLowerCase()
    const isShown = (row: CountRow) => row.productName.toLowerCase().includes(name)
    return html`<div class="count-head">
        ${
          rows.length < SEARCHED_FROM
            ? html`<span>${t('common.thProduct')}</span>`
            : html`<label class="count-search">
                ${icon('search', 20)}
                <input
                  type="search"
                  aria-label=${t('addWorkOrderInfo.lblFindProduct')}
                  placeholder=${t('addWorkOrderInfo.lblFindProduct')}
                  .value=${live(wanted)}
                  @input=${this.search}
                  @keydown=${this.onKey}
                />
              </label>`
        }
        <span><i class="cls-qty-label">${titles[0]}</i><output id="totalQty">${this.total}</output></span>
        <span><i class="cls-owe-label">${titles[1]}</i><output>${sum}</output></span>
      </div>
      <ul class="count-list" id="ulProductListBox">
        ${repeat(
          rows,
          (row) => row,
          (row) => this.row(row, isDelivery, isShown(row)),
        )}
      </ul>
      ${wanted && !rows.some(isShown) ? html`<p class="muted count-none">${t('addWorkOrderInfo.msgNotFound')}</p>` : nothing}
      <div class="count-tools" id="addBtnBox">
        <button type="button" class="btn" id="btnSelectProduct" @click=${this.add}>
          ${icon('plus', 20)}${t('addWorkOrderInfo.btnSelectProduct')}
        </button>
        ${
          rows.length
            ? html`<button type="button" class="btn" id="btnSortProduct" @click=${this.toggleSorting}>
                ${icon(this.isSorting ? 'check' : 'arrow-up-down', 20)}
                ${this.isSorting ? t('addWorkOrderInfo.btnSorted') : t('addWorkOrderInfo.btnSort')}
              </button>`
            : nothing
        }
      </div>`
  }

  private row(row: CountRow, isDelivery: boolean, isShown: boolean): TemplateResult {
    const { productName } = row
    const field = (name: 'getCount' | 'oweCount', value: string, set: (typed: string) => void) => {
      const type = (event: Event) => {
        // What is drawn into the field meanwhile would stand beside what the keyboard composes.
        if ((event as InputEvent).isComposing) return
        set(wholeNumber((event.target as HTMLInputElement).value))
        this.options.redraw()
      }
      // Half a piece stands there until the field is left: without its point, 12.5 would become 125.
      const leave = ({ target }: Event) => Object.assign(target as HTMLInputElement, { value })
      return html`<input
        name=${name}
        inputmode="numeric"
        data-digits
        enterkeyhint="go"
        autocomplete="off"
        maxlength="6"
        aria-label="${productName} ${name === 'getCount' ? t('common.thQty') : t('addWorkOrderInfo.thBackQty')}"
        .value=${value}
        ?readonly=${name === 'oweCount' && isDelivery}
        tabindex=${name === 'oweCount' && isDelivery ? -1 : 0}
        ?hidden=${this.isSorting}
        @focus=${selectWhole}
        @mousedown=${selectWhole}
        @mouseup=${selectWhole}
        @keydown=${this.onKey}
        @input=${type}
        @blur=${leave}
      />`
    }
    const button = (css: string, text: string, mark: TemplateResult, tap: () => void) =>
      html`<button type="button" class=${css} aria-label="${text} ${productName}" ?hidden=${!this.isSorting} @click=${tap}>${mark}</button>`
    return html`<li class=${row.getCount === '' ? '' : 'counted'} ?hidden=${!isShown}>
      <p>${productName}<small>${nameNote(row, ' ')}</small></p>
      ${field('getCount', row.getCount, (typed) => {
        row.getCount = typed
      })}
      ${field('oweCount', this.second(row), (typed) => {
        row.backCount = typed
      })}
      ${button('btnUp', t('addWorkOrderInfo.btnUp'), icon('arrow-up'), () => this.moveUp(row))}
      ${button('btn-del-item', t('common.btnDelete'), icon('trash'), () => this.remove(row))}
    </li>`
  }

  /** Enter goes down the column, from the search to the first kind found. */
  private onKey = (event: KeyboardEvent): void => {
    if (event.key !== 'Enter') return
    event.preventDefault()
    const from = event.target as HTMLInputElement
    const name = from.name || 'getCount'
    const fields = document.querySelectorAll<HTMLInputElement>(`#ulProductListBox [name=${name}]`)
    const seen = [...fields].filter((field) => field.offsetParent)
    const next = seen[seen.indexOf(from) + 1]
    if (!next) return from.blur()
    next.focus({ preventScroll: true })
    next.scrollIntoView({ block: 'center' })
  }

  private search = (event: Event): void => {
    this.wanted = (event.target as HTMLInputElement).value
    this.options.redraw()
  }

  private toggleSorting = (): void => {
    this.isSorting = !this.isSorting
    this.wanted = ''
    this.options.redraw()
  }

  private add = (): void => {
    const table = this
    const params = { workType: 1, cusComId: this.options.customer?.() }
    getProduct({ isMultiple: true, params }, async function (products) {
      const rows = await table.options.newRows(products)
      // Whoever has ticked them can try again.
      if (!rows) return
      table.addNew(rows)
      this.closeDlg()
    })
  }

  /** Kinds that the table has by name are left out. */
  private addNew(rows: CountRow[]): void {
    const known = new Set(this.rows.map((row) => row.productName.trim()))
    this.rows.push(...rows.filter(({ productName }) => !known.has(productName.trim())))
    this.wanted = ''
    this.options.redraw()
  }

  private async remove(row: CountRow): Promise<void> {
    const question = [t('addWorkOrderInfo.msgDeleteProduct'), row.productName]
    if (!(await confirm(question, { danger: true }))) return
    this.rows.splice(this.rows.indexOf(row), 1)
    this.options.redraw()
  }

  private moveUp(row: CountRow): void {
    const index = this.rows.indexOf(row)
    if (index > 0) this.rows.splice(index - 1, 2, row, this.rows[index - 1]!)
    this.options.redraw()
    this.options.onSorted?.(this.rows)
  }
}
