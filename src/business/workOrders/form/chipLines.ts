// The lines of a work order whose linen is read by its chips. They also tell whose linen it is: what belongs to others,
// or was collected before, isn't stored with the order.

import { fieldValue, noteField } from '#blocks/form'
import { ChipReader, type ReadingDraft } from '#blocks/reading'
import { lineTable } from '#blocks/record'
import { isSorted, type ReadLinen, sortReadLinen } from '#business/workOrders/collect'
import { alert, html, nothing, render, type TemplateResult } from '#kit'
import { load, t } from '#runtime'
import type { OrderChoices } from './orderChoices'
import type { FormHandle, OrderLines } from './pieces'
import './chipLines.css'

interface Kind {
  productName: string
  qty: number
}

/** What the server knows of the codes that were read last. */
interface Found {
  /** Missing when the server refused to tell. */
  kinds: Kind[] | undefined
  /** Pieces that were never booked into the storage. */
  notStorageQty: number
  linen: ReadLinen
}

export class ChipLines implements OrderLines {
  private readonly place = document.createElement('div')
  private readonly codeList = document.createElement('ul')
  private reader: ChipReader | undefined
  private found: Found | undefined

  constructor(
    private readonly form: FormHandle,
    private readonly choices: OrderChoices,
  ) {
    this.codeList.className = 'read-codes'
    this.codeList.id = 'tagList-view'
    this.codeList.hidden = true
  }

  /** Lines come from the reader alone, which stays connected whatever else is chosen. */
  async load(): Promise<void> {
    this.reader ??= new ChipReader(this.place, {
      onRead: () => this.show(undefined),
      lookUp: this.lookUp,
      onFound: this.take,
      onClear: () => this.show(undefined),
      onChange: () => this.form.changed(),
    })
  }

  private readonly lookUp = async (codes: string[]): Promise<Found | undefined> => {
    const [products, linen] = await Promise.all([
      load<Kind[]>(
        '/washing/companyProductInfo/ajax/loadProductByChipCodes',
        { chipCodes: codes.join() },
        {
          type: 'post',
          tell: (message) => alert(t('addWorkOrderInfo.msgQueryTagError') + message),
        },
      ),
      sortReadLinen(codes),
    ])
    if (!linen || !isSorted(linen)) return undefined
    const kinds = products && (products.data ?? [])
    return { kinds, notStorageQty: Number(products?.notStorageQty) || 0, linen }
  }

  private readonly take = async (found: Found): Promise<void> => {
    this.show(found)
    if (found.notStorageQty) await alert(t('addWorkOrderInfo.msgNotStorage'))
    if (found.kinds && !found.kinds.length) await alert(t('addWorkOrderInfo.msgNotInStorage'))
  }

  private show(found: Found | undefined): void {
    this.found = found
    this.drawCodes()
    this.form.changed()
  }

  // What is stored with the order, and what isn't

  /** Linen of others, and what is on its way to the laundry already. */
  private get leftOut(): (Kind & { why: string })[] {
    const { groups = [], alreadyIn = [] } = this.found?.linen ?? {}
    const customer = Number(fieldValue('cusComId'))
    return [
      ...groups
        .filter(({ cusInfo }) => cusInfo.cusComId && Number(cusInfo.cusComId) !== customer)
        .flatMap(({ cusInfo, productList }) =>
          productList.map((kind) => ({ ...kind, why: cusInfo.cusComName })),
        ),
      ...alreadyIn.map((kind) => ({ ...kind, why: t('addWorkOrderInfoByBle.hasGetTagQty') })),
    ]
  }

  /** How many pieces aren't stored with the order. */
  get leftOutQty(): number {
    return piecesIn(this.leftOut)
  }

  private get stored(): Kind[] {
    const { leftOut } = this
    return (this.found?.kinds ?? [])
      .map(({ productName, qty }) => {
        const others = leftOut.filter((kind) => kind.productName === productName)
        return { productName, qty: qty - piecesIn(others) }
      })
      .filter(({ qty }) => qty > 0)
  }

  // How it looks

  view(): TemplateResult {
    const { found, leftOut, stored } = this
    const codes = this.reader?.codes ?? []
    return html`${this.place}
      ${
        found?.notStorageQty
          ? html`<p id="pStorageBox">${t('addWorkOrderInfo.msgNotStorage')}</p>`
          : nothing
      }
      ${stored.length ? lineTable(stored, kindColumns()) : nothing}
      ${
        leftOut.length
          ? html`<h3>${t('addWorkOrderInfo.lblLeftOut')}</h3>
              ${lineTable(leftOut, [
                { title: t('common.lblCusComName'), value: ({ why }) => why },
                ...kindColumns(),
              ])}`
          : nothing
      }
      ${
        codes.length
          ? html`<button type="button" class="row" id="btnShowTagList" @click=${this.toggleCodes}>
              <span>${t(this.codeList.hidden ? 'addWorkOrderInfo.btnShowCodes' : 'addWorkOrderInfo.btnHideCodes')}</span>
            </button>`
          : nothing
      }
      ${this.codeList}
      <div class="fields">${noteField({ name: 'note', label: t('addWorkOrderInfo.lblNote') })}</div>`
  }

  private toggleCodes = (): void => {
    this.codeList.hidden = !this.codeList.hidden
    this.drawCodes()
    this.form.draw()
  }

  /** Apart from the form, which is drawn at each change: they can be thousands. */
  private drawCodes(): void {
    const codes = this.codeList.hidden ? [] : (this.reader?.codes ?? [])
    render(
      codes.map((code) => html`<li>${code.toUpperCase()}</li>`),
      this.codeList,
    )
  }

  // Saving, and coming back

  get fault(): string | undefined {
    if (this.reader?.fault) return this.reader.fault
    return this.reader?.codes.length ? undefined : t('addWorkOrderInfo.msgNoTag')
  }

  /** As the collecting screen saves: here the chips are all one customer's. */
  get fields(): Record<string, unknown> {
    const cusComId = fieldValue('cusComId')
    return {
      tagList: this.reader?.codes.join(),
      orderType: this.choices.isDelivery ? 1 : 0,
      newChipCusComId: cusComId,
      cusComIds: cusComId,
      deviceName: this.reader?.deviceName,
    }
  }

  get isFilled(): boolean {
    return !!this.draft || !!fieldValue('note')
  }

  /** Nobody reads 300 pieces again because a phone was locked. */
  get draft(): ReadingDraft | undefined {
    return this.reader?.draft
  }

  restore(draft: ReadingDraft | undefined): void {
    if (!draft) return
    this.load()
    this.reader?.restore(draft)
  }

  /** After the save, so that the next order begins with nothing. */
  async clear(): Promise<void> {
    await this.reader?.clear()
  }
}

const piecesIn = (kinds: Kind[]): number => kinds.reduce((sum, { qty }) => sum + Number(qty), 0)

const kindColumns = () => [
  { title: t('common.thProduct'), value: ({ productName }: Kind) => productName },
  { title: t('common.thQty'), kind: 'count' as const, sum: true, value: ({ qty }: Kind) => qty },
]
