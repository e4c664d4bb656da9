// Packs that are found by the chips of their pieces.

import { ChipReader, type ReadingDraft } from '#blocks/reading'
import { findPacks } from '#business/chips/packs'
import { alert, html, type TemplateResult } from '#kit'
import { t } from '#runtime'
import type { Pack } from './packRows'
import type { PackEvents, PackSource } from './packSource'

interface Found {
  codes: string[]
  packs: Pack[]
}

export class ReadPacks implements PackSource {
  private readonly reader: ChipReader<Found>
  private found: Found | undefined

  constructor(place: HTMLElement, { changed, mayAdd }: PackEvents) {
    const show = (found?: Found) => {
      this.found = found
      changed()
    }
    this.reader = new ChipReader<Found>(place, {
      onBeforeRead: () => {
        const may = mayAdd()
        if (may === true) return true
        may.then((goesOn) => goesOn && this.reader.read())
        return false
      },
      onRead: () => show(),
      lookUp: async (codes) => {
        const packs = await findPacks(codes)
        if (typeof packs !== 'string') return packs && { codes, packs }
        alert(packs)
        return undefined
      },
      onFound: async (found) => {
        show(found)
        if (!found.packs.length) await alert(t('addWorkOutOrderInfo.msgTagNotCheck'))
      },
      onClear: () => show(),
      onChange: () => this.reader && changed(),
    })
  }

  /** Of a complete reading only: what is read meanwhile belongs to packs that nobody has asked about. */
  get packs(): Pack[] {
    return this.found?.codes === this.reader.codes ? this.found.packs : []
  }

  get chipCodes(): string[] {
    return this.reader.codes
  }

  get fault(): string | undefined {
    return this.reader.fault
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

  stop(): void {
    this.reader.stop()
  }

  async clear(): Promise<void> {
    this.found = undefined
    await this.reader.clear()
  }
}

/** Readers miss pieces of a pack, and read those of others. */
export const readTip = (more?: TemplateResult): TemplateResult =>
  html`<div class="read-tip">
    <p>${t('addWorkOutOrderInfo.lblTip')}</p>
    ${more}
  </div>`
