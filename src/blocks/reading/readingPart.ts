// Linen that is read as a part of a form.
import type { FormPart } from '#blocks/recordScreen'
import { alert, html, type TemplateResult } from '#kit'
import type { Held } from '#runtime'
import type { ReadingDraft } from './chipReader'

/** A reader, or what stands around one. */
export interface PartReader extends Held {
  readonly draft: ReadingDraft | undefined
  restore(draft: ReadingDraft | undefined): void
}

interface ReadingPartOptions<Reader> {
  /** `changed` is for the reader's `onChange`. */
  make: (place: HTMLElement, changed: () => void) => Reader
  fields: (reader: Reader) => object
  /** What keeps it from being saved besides a reading that isn't complete. */
  check?: (reader: Reader) => string | undefined
  /** That is told before all else that may be wrong with the form. */
  comesFirst?: boolean
  /** Stands below the reader. */
  view?: (reader: Reader) => TemplateResult | symbol
}

export class ReadingPart<Reader extends PartReader> implements FormPart {
  private readonly place = document.createElement('div')
  private reader: Reader | undefined

  constructor(private readonly options: ReadingPartOptions<Reader>) {}

  view(): TemplateResult {
    return html`${this.place}${this.reader && this.options.view?.(this.reader)}`
  }

  begin(changed: () => void): void {
    this.reader = this.options.make(this.place, () => this.reader && changed())
  }

  get holds(): Held | undefined {
    const { reader, options } = this
    if (!reader || !options.comesFirst) return reader
    return {
      hold: async () => {
        if (!(await reader.hold())) return false
        const { fault } = this
        if (fault) await alert(fault)
        return !fault
      },
      saved: () => reader.saved(),
      letGo: () => reader.letGo(),
    }
  }

  get fault(): string | undefined {
    return this.reader && this.options.check?.(this.reader)
  }

  get fields(): object {
    return this.reader ? this.options.fields(this.reader) : {}
  }

  get draft(): ReadingDraft | undefined {
    return this.reader?.draft
  }

  restore(draft: ReadingDraft): void {
    this.reader?.restore(draft)
  }
}
