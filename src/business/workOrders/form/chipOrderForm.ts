// The form of a written work order, with lines that aren't counted but read by their chips.

import { fieldValue } from '#blocks/form'
import { ChipReader, type ReadingDraft } from '#blocks/reading'
import { lineTable } from '#blocks/record'
import { workOrderCall } from '#business/workOrders'
import { alert, confirm, html, nothing, type TemplateResult } from '#kit'
import { type Answer, ajax, goBack, isOk, save, t, toJSON } from '#runtime'
import { rememberForm } from './lastForm'
import { ORDERS, type OrderDraft, OrderForm } from './orderForm'

interface Kind {
  productName: string
  qty: number
}

/**
 * The reading travels with the draft of the base form; it is undefined as long as no reader has
 * been made.
 */
interface ChipDraft extends OrderDraft {
  reading: ReadingDraft | undefined
}

export class ChipOrderForm extends OrderForm {
  /**
   * Made on first demand by getReader. Until then the other methods reach it with ?. and take its
   * absence for nothing read.
   */
  private reader: ChipReader | undefined
  /**
   * One element for the whole life of the form: the reader is given it once, and content puts the
   * same node into each drawing, so what stands in it outlasts a redraw.
   */
  private readonly place = document.createElement('div')
  private kinds: Kind[] = []
  private showsCodes = false
  /** Pieces that were never booked into the storage. */
  private notStorageQty = 0

  constructor() {
    super()
    rememberForm('addWorkOrderInfoByBle')
  }

  /** These orders aren't printed. */
  protected override async preparePrinter(): Promise<void> {}

  protected override get content(): TemplateResult {
    return html`${this.place}
      ${
        this.notStorageQty
          ? html`<p id="pStorageBox">${t('addWorkOrderInfo.msgNotStorage')}</p>`
          : nothing
      }
      ${
        this.kinds.length
          ? lineTable(this.kinds, [
              { title: t('common.thProduct'), value: ({ productName }) => productName },
              { title: t('common.thQty'), kind: 'count', sum: true, value: ({ qty }) => qty },
            ])
          : nothing
      }
      ${this.codes}
      <div class="fields">
        <label class="field">
          <span>${t('addWorkOrderInfo.lblNote')}</span>
          <textarea id="note" name="note" rows="2" @input=${this.touched}></textarea>
        </label>
      </div>`
  }

  /** One code a line, for who wants to compare them. */
  private get codes(): TemplateResult | typeof nothing {
    const codes = this.reader?.codes ?? []
    if (!codes.length) return nothing
    // Whether the codes are shown isn't part of the draft, so a restored form begins with them
    // hidden.
    const toggle = () => {
      this.showsCodes = !this.showsCodes
      this.draw()
    }
    return html`<button type="button" class="row" id="btnShowTagList" @click=${toggle}>
        <span>${this.showsCodes ? t('addWorkOrderInfo.btnHideCodes') : t('addWorkOrderInfo.btnShowCodes')}</span>
      </button>
      <ul class="read-codes" id="tagList-view" ?hidden=${!this.showsCodes}>
        ${codes.map((code) => html`<li>${code.toUpperCase()}</li>`)}
      </ul>`
  }

  /** Lines come from the reader alone. */
  protected override async loadLines(): Promise<void> {
    // Nothing is fetched here. The kinds appear later, when the reader hands its codes to
    // loadProducts.
    this.getReader()
  }

  private getReader(): ChipReader {
    this.reader ??= new ChipReader(this.place, {
      onRead: this.loadProducts,
      onClear: () => this.showKinds([]),
    })
    return this.reader
  }

  // Nobody reads 300 pieces again because a phone was locked.

  protected override get hasContent(): boolean {
    // A reading or a note is enough to count as content, even before the products of the chips are
    // known.
    return !!this.reader?.draft || !!fieldValue('note') || super.hasContent
  }

  protected override get draft(): ChipDraft {
    return { ...super.draft, reading: this.reader?.draft }
  }

  protected override restore(draft: ChipDraft): void {
    super.restore(draft)
    // While something else stands in place of the content, the reading isn't handed to a reader.
    if (this.instead) return
    this.getReader().restore(draft.reading)
  }

  /**
   * An arrow function, because the reader gets it as a bare callback. Codes are compared by
   * reference, not by content: an answer counts only while the reader still holds the very array
   * that this call was given.
   */
  private readonly loadProducts = async (codes: string[]): Promise<void> => {
    // Emptied before asking, so that the kinds of an earlier reading don't stand beside the new
    // codes while the answer is on its way or after it has failed.
    this.showKinds([])
    if (!codes.length) return
    const answer = await ajax<Kind[]>({
      url: '/washing/companyProductInfo/ajax/loadProductByChipCodes',
      type: 'post',
      data: { chipCodes: codes.join() },
    })
    // Of an earlier reading.
    if (!answer || codes !== this.reader?.codes) return
    if (!isOk(answer)) {
      return alert(t('addWorkOrderInfo.msgQueryTagError') + (answer.message ?? ''))
    }
    // A missing or unreadable quantity becomes 0, which hides the note. Both messages can follow
    // one another: with no products and a quantity of 3, the user is first told of the pieces not
    // booked, then that nothing was found.
    this.showKinds(answer.data ?? [], Number(answer.notStorageQty) || 0)
    if (this.notStorageQty) await alert(t('addWorkOrderInfo.msgNotStorage'))
    if (!answer.data?.length) await alert(t('addWorkOrderInfo.msgNotInStorage'))
  }

  /**
   * Without a second argument the quantity falls back to 0, so clearing the kinds takes the note
   * about unbooked pieces away too.
   */
  private showKinds(kinds: Kind[], notStorageQty = 0): void {
    this.kinds = kinds
    this.notStorageQty = notStorageQty
    this.touched()
  }

  /** As the collecting screen saves: the chips are all one customer's. */
  protected override saveOrder(): Promise<Answer | undefined> {
    return save({
      url: workOrderCall('saveChipWorkOrderInfo'),
      button: 'btnSave',
      form: '#formData',
      // The first fault found is the one told: the choices, then the reader's own, then that no
      // chip was read.
      check: () =>
        this.choiceFault ??
        this.reader?.fault ??
        (this.reader?.codes.length ? undefined : t('addWorkOrderInfo.msgNoTag')),
      data: async () => {
        // A user who declines makes this undefined, so no order data is built.
        if (!(await this.agrees(t('addWorkOrderInfo.msgConfirmEdit')))) return undefined
        const form = toJSON<Record<string, unknown>>('#formData')
        const { cusComId } = form
        // The form is spread first, so the fields named below win over form fields of the same
        // name. The customer goes out under its own name and two others.
        return {
          ...form,
          tagList: this.reader?.codes.join(),
          orderType: this.choices.isDelivery ? 1 : 0,
          newChipCusComId: cusComId,
          cusComIds: cusComId,
          deviceName: this.reader?.deviceName,
        }
      },
      seenIn: ORDERS,
      keepLocked: true,
    })
  }

  protected override async goOn({ extra }: Answer): Promise<void> {
    await this.reader?.clear()
    // A missing list counts as empty, and then nobody is told of new chips.
    const isNew = extra?.notStorageChipList ?? []
    if (isNew.length) await alert(t('addWorkOrderInfo.msgNewChips', { count: isNew.length }))
    if (await confirm(t('addWorkOrderInfoByBle.msgPrinted'))) location.reload()
    else goBack()
  }
}
