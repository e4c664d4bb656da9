// Linen that is read as a part of a form.
import type { FormPart } from '#blocks/recordScreen'
import { html, type TemplateResult } from '#kit'
import type { ReadingDraft } from './reading'

/** A reader, or what stands around one. */
export interface PartReader {
  readonly fault: string | undefined
  readonly draft: ReadingDraft | undefined
  restore(draft: ReadingDraft | undefined): void
  finish(): Promise<boolean>
  rest(isResting: boolean): void
  agrees(question?: string): Promise<boolean>
  stop(): void
  /** What was read is saved. */
  saved(): Promise<void>
}

interface ReadingPartOptions<Reader> {
  /** `changed` is for the reader's `onChange`. */
  make: (place: HTMLElement, changed: () => void) => Reader
  fields: (reader: Reader) => object
  /** What keeps it from being saved besides a reading that isn't complete. */
  check?: (reader: Reader) => string | undefined
  /** It is told before all else that may be wrong with the form, too. */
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

  get condition(): string | undefined {
    // Told before any question: behind it the reading would go on, and end with other linen than was asked about.
    return this.options.comesFirst ? this.fault : this.reader?.fault
  }

  get fault(): string | undefined {
    return this.reader && (this.reader.fault ?? this.options.check?.(this.reader))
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

  async finish(): Promise<boolean> {
    return !this.reader || this.reader.finish()
  }

  rest(isResting: boolean): void {
    this.reader?.rest(isResting)
  }

  agrees(question?: string): Promise<boolean> {
    return this.reader!.agrees(question)
  }

  stop(): void {
    this.reader?.stop()
  }

  clear(): Promise<void> | undefined {
    return this.reader?.saved()
  }
}
