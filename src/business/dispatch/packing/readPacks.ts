// Packs that are found by the chips of their pieces.

import { ChipReader, type ReadingDraft } from '#blocks/reading'
import type { WorkCheckOrder } from '#business/chips'
import { html, type TemplateResult } from '#kit'
import { type ListPage, load, rowsOf, t } from '#runtime'
import type { Pack } from './packRows'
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
  readonly holds: ChipReader<Pack[]>

  constructor(place: HTMLElement, { changed }: PackEvents) {
    this.holds = new ChipReader<Pack[]>(place, {
      onRead: changed,
      lookUp: findPacks,
      onFound(packs) {
        changed()
        return packs.length ? undefined : [t('addWorkOutOrderInfo.msgTagNotCheck')]
      },
      onClear: changed,
      onChange: () => this.holds && changed(),
    })
  }

  /** Of a complete reading only: what is read meanwhile belongs to packs that nobody has asked about. */
  get packs(): Pack[] {
    const { stage } = this.holds
    return stage.is === 'known' ? stage.found : []
  }

  get chipCodes(): string[] {
    return this.holds.codes
  }

  get draft(): ReadingDraft | undefined {
    return this.holds.draft
  }

  restore(draft: ReadingDraft | undefined): void {
    this.holds.restore(draft)
  }

  lookUp(): void {
    this.holds.lookUp()
  }
}

/** Readers miss pieces of a pack, and read those of others. */
export const readTip = (more?: TemplateResult): TemplateResult =>
  html`<div class="read-tip">
    <p>${t('addWorkOutOrderInfo.lblTip')}</p>
    ${more}
  </div>`
