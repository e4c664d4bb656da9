// The lines of a work order whose linen is read by its chips.

import { fieldValue, noteField } from '#blocks/form'
import { ChipReader, type ReadingDraft } from '#blocks/reading'
import { lineTable } from '#blocks/record'
import { html, nothing, render, type TemplateResult } from '#kit'
import { type Held, t } from '#runtime'
import { type ChipLinen, findLinen } from './chipLinen'
import type { OrderChoices } from './orderChoices'
import type { FormHandle, OrderLines } from './pieces'
import './chipLines.css'

interface ChipDraft {
  reading: ReadingDraft
  customer: string
}

export class ChipLines implements OrderLines {
  private readonly place = document.createElement('div')
  private readonly codeList = document.createElement('ul')
  private reader: ChipReader<ChipLinen> | undefined
  /** For whom linen can be read: all that follows from the choice is known. */
  private customer = ''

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
    this.customer = fieldValue('cusComId')
    this.reader ??= new ChipReader(this.place, {
      onRead: this.show,
      lookUp: findLinen,
      noNames: t('addWorkOrderInfo.msgNoReaderNames'),
      onFound: this.found,
      onClear: this.show,
      onChange: () => this.form.changed(),
    })
  }

  private readonly found = ({ kinds, notStorageQty }: ChipLinen): string[] => {
    this.show()
    return [
      ...(notStorageQty ? [t('addWorkOrderInfo.msgNotStorage')] : []),
      ...(kinds.length ? [] : [t('addWorkOrderInfo.msgNotInStorage')]),
    ]
  }

  private readonly show = (): void => {
    this.drawCodes()
    this.form.changed()
  }

  // How it looks

  view(): TemplateResult {
    const { kinds = [], notStorageQty } = this.reader?.found ?? {}
    return html`${this.place}
      ${
        notStorageQty
          ? html`<p id="pStorageBox">${t('addWorkOrderInfo.msgNotStorage')}</p>`
          : nothing
      }
      ${
        kinds.length
          ? lineTable(kinds, [
              { title: t('common.thProduct'), value: ({ productName }) => productName },
              { title: t('common.thQty'), kind: 'count', sum: true, value: ({ qty }) => qty },
            ])
          : nothing
      }
      ${this.reader?.codes.length ? this.codesButton() : nothing} ${this.codeList}
      <div class="fields">${noteField({ name: 'note', label: t('addWorkOrderInfo.lblNote') })}</div>`
  }

  private codesButton(): TemplateResult {
    const text = this.codeList.hidden ? 'btnShowCodes' : 'btnHideCodes'
    const toggle = () => {
      this.codeList.hidden = !this.codeList.hidden
      this.drawCodes()
      this.form.draw()
    }
    return html`<button type="button" class="row" id="btnShowTagList" @click=${toggle}>
      <span>${t(`addWorkOrderInfo.${text}`)}</span>
    </button>`
  }

  /** Apart from the form, which is drawn at each change: there can be thousands of them. */
  private drawCodes(): void {
    const codes = this.codeList.hidden ? [] : (this.reader?.codes ?? [])
    render(
      codes.map((code) => html`<li>${code.toUpperCase()}</li>`),
      this.codeList,
    )
  }

  // Saving, and coming back

  get fault(): string | undefined {
    return this.reader?.codes.length ? undefined : t('addWorkOrderInfo.msgNoTag')
  }

  get holds(): Held | undefined {
    return this.reader
  }

  /** As the collecting screen saves: here the chips are all one customer's. */
  get fields(): Record<string, unknown> {
    return {
      tagList: this.reader?.codes.join(),
      orderType: this.choices.isDelivery ? 1 : 0,
      deviceName: this.reader?.deviceName,
    }
  }

  get isBehind(): boolean {
    return this.customer !== fieldValue('cusComId')
  }

  get isFilled(): boolean {
    return !!this.draft || !!fieldValue('note')
  }

  /** Nobody reads 300 pieces again because a phone was locked. */
  get draft(): ChipDraft | undefined {
    const reading = this.reader?.draft
    return reading && { reading, customer: this.customer }
  }

  restore(draft: ChipDraft | undefined): void {
    if (!draft) return
    this.load()
    this.customer = draft.customer
    this.reader?.restore(draft.reading)
  }
}
