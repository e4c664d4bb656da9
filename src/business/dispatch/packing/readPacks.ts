// Packs that are found by the chips of their pieces.

import { ChipReader, type ReadingDraft } from '#blocks/reading'
import type { WorkCheckOrder } from '#business/chips'
import { alert, html, type TemplateResult } from '#kit'
import { type ListPage, load, rowsOf, t } from '#runtime'
import { type Pack, piecesIn } from './packRows'
import type { PackEvents, PackSource } from './packSource'

/** The packs that hold any of these chips and are on no order yet; nothing where nobody knows, as the user has been told. */
async function findPacks(chipCodes: string[]): Promise<Pack[] | undefined> {
  const answer = await load<ListPage<WorkCheckOrder>>(
    '/washing/workCheckOrder/ajax/loadWorkCheckOrderList',
    { pageSize: -1, chipCodes, orderState: 0 },
    { type: 'post' },
  )
  return answer && rowsOf(answer.data)
}

export class ReadPacks implements PackSource {
  private readonly reader: ChipReader<Pack[]>

  constructor(place: HTMLElement, { changed }: PackEvents) {
    this.reader = new ChipReader<Pack[]>(place, {
      givesUpOnLeaving: true,
      onRead: changed,
      lookUp: findPacks,
      onFound: async (packs) => {
        changed()
        // Linen that is on another order already lies there, too, or some that nobody has checked in.
        const others = this.reader.codes.length - piecesIn(packs)
        if (!packs.length) await alert(t('addWorkOutOrderInfo.msgTagNotCheck'))
        else if (others > 0) await alert(t('addWorkOutOrderInfo.msgOthers', { count: others }))
      },
      onClear: changed,
      onChange: () => this.reader && changed(),
    })
  }

  /** Of a complete reading only: what is read meanwhile belongs to packs that nobody has asked about. */
  get packs(): Pack[] {
    const { stage } = this.reader
    return stage.is === 'known' ? stage.found : []
  }

  get chipCodes(): string[] {
    return this.reader.codes
  }

  get fault(): string | undefined {
    return this.reader.fault
  }

  finish(): Promise<boolean> {
    return this.reader.finish()
  }

  /** The sled doesn't tell once more of pieces that were checked in with it and scanned again. */
  get missing(): string | undefined {
    return this.reader.leftOutText
  }

  asks(ask: () => Promise<boolean>): Promise<boolean> {
    return this.reader.asks(ask)
  }

  get draft(): ReadingDraft | undefined {
    return this.reader.draft
  }

  restore(draft: ReadingDraft | undefined): void {
    this.reader.restore(draft)
  }

  lookUp(): void {
    this.reader.lookUp()
  }

  rest(isResting: boolean): void {
    this.reader.rest(isResting)
  }

  stop(): void {
    this.reader.stop()
  }

  clear(): Promise<void> {
    return this.reader.saved()
  }
}

/** Readers miss pieces of a pack, and read those of others. */
export const readTip = (more?: TemplateResult): TemplateResult =>
  html`<div class="read-tip">
    <p>${t('addWorkOutOrderInfo.lblTip')}</p>
    ${more}
  </div>`
