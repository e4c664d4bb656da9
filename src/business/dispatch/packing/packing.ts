// Packs are put together for a customer: whom they are for, which they are, and an order that holds them. A screen says
// where its packs come from, what of them is shown, what the order holds and what follows once it is stored.

import { fieldValue, put, wantsNext } from '#blocks/form'
import type { Column } from '#blocks/record'
import {
  addToTitleBar,
  alert,
  confirm,
  html,
  nothing,
  render,
  stateBox,
  type TemplateResult,
} from '#kit'
import {
  goBack,
  keepWithPage,
  keptWithPage,
  leaveTo,
  mayLoseContent,
  openWindow,
  save,
  t,
  Unsaved,
} from '#runtime'
import {
  namedPacks,
  type Pack,
  type PackRow,
  packedColumns,
  packRows,
  packTable,
  piecesIn,
} from './packRows'
import type { AfterSave, PackEvents, PackedOrder, PackSource } from './packSource'
import { type Chosen, Recipient, type RecipientOptions } from './recipient'

const text = (key: string, values = {}) => t(`addWorkOutOrderInfo.${key}`, values)

interface PackingOptions extends Omit<RecipientOptions, 'changed'> {
  source: (place: HTMLElement, events: PackEvents) => PackSource
  columns: (rows: PackRow[], owner: Chosen) => Column<PackRow>[]
  url: string
  /** What the order holds besides its customer and the number of pieces. */
  order: (packs: Pack[]) => object
  /** Stands above the packs; `fields` are the ids of what is entered there. */
  more?: { view: () => TemplateResult; fields: string[] }
  /** Stands below the reader, for the chosen customer. */
  below?: (cusComId: string) => TemplateResult
  stored?: AfterSave | undefined
  /** Where the orders can be seen. */
  list?: string
}

interface Draft {
  chosen: Chosen
  fields: Record<string, string>
  packs: unknown
}

/** Stays with the page from the order's save until the user goes on to the next one. */
const IS_STORED = 'isStored'

export class Packing {
  private readonly place = document.createElement('div')
  private readonly footer = document.createElement('div')
  private readonly recipient: Recipient
  private readonly source: PackSource
  private readonly unsaved = new Unsaved<Draft>(() => this.draft)

  constructor(private readonly options: PackingOptions) {
    this.recipient = new Recipient({ ...options, changed: this.changed })
    this.footer.className = 'actions'
    document.querySelector('main')!.after(this.footer)
    this.draw()
    this.source = options.source(this.place, { changed: this.changed })
    const { list } = options
    if (list) {
      const open = () => this.leaveTo(list)
      addToTitleBar(
        html`<button type="button" id="btnOrderList" @click=${open}>${text('btnOrderList')}</button>`,
      )
    }
    if (keptWithPage(IS_STORED)) this.leadToStored()
    else this.begin()
  }

  private begin(): void {
    if (this.unsaved.kept) this.restore(this.unsaved.kept)
    this.recipient.begin()
  }

  private readonly changed = (): void => {
    // The source says so while it is being made, too.
    if (!this.source) return
    this.draw()
    this.unsaved.keep()
  }

  // What the user sees

  private draw(): void {
    const { options, recipient, place } = this
    const { cusComId, cusComName, cusDeptName } = recipient.chosen
    const row = (id: string, label: string, value: string, choose: () => unknown) =>
      html`<div class="row opens">
        <label for=${id}>${label}</label>
        <input id=${id} readonly .value=${value} placeholder=${t('common.optSelect')} @click=${choose} />
      </div>`
    render(
      html`<section class="card">
          ${row('cusComName', t('common.lblCusComName'), cusComName, recipient.choose)}
          ${recipient.hasDepts ? row('cusDeptPicker', text('lblCustomerDept'), cusDeptName, recipient.chooseDept) : nothing}
        </section>
        <div ?hidden=${!cusComId}>
          ${options.more?.view()} ${place} ${options.below?.(cusComId)}
          <section class="card pack-table">${cusComId ? this.table : nothing}</section>
        </div>`,
      document.querySelector('main')!,
    )
    render(
      html`<button type="button" class="btn btn-primary" id="btnSave" @click=${this.save}>
        ${t('common.btnSave')}
      </button>`,
      this.footer,
    )
    this.footer.hidden = !cusComId
  }

  private get table(): TemplateResult {
    const { state, products, load, chosen } = this.recipient
    const rows = packRows(products, this.source?.packs ?? [])
    // Each department is owed its own.
    if (this.recipient.hasDepts && !chosen.cusDeptId && !rows.some(({ packed }) => packed)) {
      return stateBox('empty', t('addWorkOrderInfo.txtChooseCusDept'))
    }
    if (state === 'ready') return packTable(rows, this.options.columns(rows, chosen))
    return html`${
      state === 'loading'
        ? stateBox('loading', text('txtLoadingProducts'))
        : stateBox('failed', undefined, load)
    }
    ${rows.length ? packTable(rows, packedColumns()) : nothing}`
  }

  // Saving

  private readonly save = async (): Promise<void> => {
    const { options, source, recipient } = this
    const say = async (message: string, then?: () => unknown) => {
      await alert(message)
      then?.()
      return undefined
    }
    let packs: Pack[] = []
    const saved = await save<{ id: number } | null>({
      url: options.url,
      contentType: 'application/json',
      button: '#btnSave',
      holds: source.holds,
      data: async () => {
        if (!recipient.chosen.cusComId) return say(text('msgNoCustomer'), recipient.choose)
        if (!(await recipient.isKnown())) return undefined
        // Another one may have been chosen meanwhile.
        const { cusComId, cusDeptId } = recipient.chosen
        if (recipient.hasDepts && !cusDeptId) {
          return say(text('msgNoCustomerDept'), recipient.chooseDept)
        }
        const { chipCodes, fault } = source
        packs = source.packs
        if (fault) return say(fault)
        if (!packs.length) return say(t('common.msgNotScanTag'))
        if (!(await confirm(text('msgConfirmSave'), { title: t('common.msgTitle') })))
          return undefined
        return {
          cusComId,
          ...(cusDeptId && { cusDeptId }),
          totalQty: piecesIn(packs),
          ...options.order(packs),
          chipCodes,
        }
      },
      stores: 'addition',
      afterRefusal: () => source.lookUp?.(),
      keepLocked: true,
    })
    if (!saved) return
    packs = namedPacks(recipient.products, packs)
    await this.finish({ ...recipient.chosen, packs, id: saved.data?.id })
  }

  private async finish(order: PackedOrder): Promise<void> {
    this.unsaved.end()
    keepWithPage(IS_STORED, true)
    this.source.clear?.()
    this.draw()
    await this.options.stored?.(order)
    const goesOn = await wantsNext(text('msgSaveAndAdd'))
    keepWithPage(IS_STORED, undefined)
    if (goesOn) location.reload()
    else goBack()
  }

  /** The phone was locked before its slip was printed, or before the user had seen that the order is stored. */
  private async leadToStored(): Promise<void> {
    await alert(text('msgStored'))
    keepWithPage(IS_STORED, undefined)
    leaveTo(this.options.list)
  }

  private async leaveTo(address: string): Promise<void> {
    if (!(await mayLoseContent())) return
    this.unsaved.end()
    openWindow(address, '_self')
  }

  // What a page that is loaded again needs

  private get draft(): Draft | undefined {
    const { recipient, source, options } = this
    const fields: Draft['fields'] = {}
    for (const id of options.more?.fields ?? []) fields[id] = fieldValue(id)
    const packs = source?.draft
    if (!packs && !Object.values(fields).some(Boolean)) return undefined
    return { chosen: recipient.chosen, fields, packs }
  }

  private restore({ chosen, fields, packs }: Draft): void {
    this.recipient.restore(chosen)
    for (const [id, value] of Object.entries(fields)) put(id, value)
    if (packs !== undefined) this.source.restore(packs)
  }
}
