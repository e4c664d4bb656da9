// What picker screens share: rows that are tapped or ticked, and how the choice gets to the caller.
import { html, live, nothing, type TemplateResult } from '#kit'
import { openerDialog, UrlParam } from '#runtime'
import './choice.css'

/** Callers get texts, empty ones where a record has nothing. */
export const asTexts = (fields: Record<string, unknown>): Record<string, string> =>
  Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, String(value ?? '')]))

interface ChoiceOptions<T> {
  /** The records in view, in their order. */
  records: () => T[]
  id: (record: T) => string | number
  /** Draws the rows again: who is pinned to the top may stand under their letter, too. */
  redraw: () => void
  /** What the caller gets for the chosen records; without an answer the dialog stays open. */
  answer: (records: T[]) => unknown[] | undefined
  /** One record at a time, whatever the caller asks for. */
  single?: boolean
}

/** One tap chooses: the second tap of the finger that opened the picker must not meet a row that has just appeared. */
const settle = () => {
  const { classList } = document.querySelector('main')!
  classList.add('settling')
  requestAnimationFrame(() => setTimeout(() => classList.remove('settling'), 400))
}

export class Choice<T> {
  private isShown = false
  readonly isMultiple: boolean
  private readonly closes = UrlParam.param('autoClose') === 'true'
  /** By its id what is marked; without the record where nobody has tapped it. */
  private marks = new Map<string, T | undefined>()
  private readonly marksOf = new Map<unknown, typeof this.marks>()

  constructor(private readonly options: ChoiceOptions<T>) {
    this.isMultiple = !options.single && UrlParam.param('isMultiple') === 'true'
    window.getReturnData = (dialog) => {
      window._dlg = dialog
      return this.closes ? this.handOver() : this.answer()
    }
  }

  /** For a screen whose views, its tabs for example, have marks of their own: only those of the view are handed over. */
  look(view: unknown): void {
    this.marks = this.marksOf.get(view) ?? new Map()
    this.marksOf.set(view, this.marks)
    this.tellQuantity()
  }

  /** Marks the record that was chosen before. Where several can be chosen, none is ticked in advance. */
  preset(id: string | number | undefined): void {
    if (id && !this.isMultiple && !this.marks.size) this.marks.set(String(id), undefined)
  }

  /** The records were loaded again: what is offered no more isn't chosen either. */
  forgetGone(): void {
    const offered = new Set(this.options.records().map((each) => String(this.options.id(each))))
    for (const id of this.marks.keys()) if (!offered.has(id)) this.marks.delete(id)
    this.tellQuantity()
  }

  /** A row that is tapped or ticked. */
  row(record: T, content: unknown, tag?: TemplateResult): TemplateResult {
    const id = String(this.options.id(record))
    if (!this.isShown) settle()
    this.isShown = true
    return html`<label class="list-item">
      <input
        type=${this.isMultiple ? 'checkbox' : 'radio'}
        class=${this.isMultiple || this.marks.size ? nothing : 'no-mark'}
        name="choice"
        value=${id}
        .checked=${live(this.marks.has(id))}
        @click=${({ target }: Event) => this.mark(record, (target as HTMLInputElement).checked)}
      />
      <div class="grow">${content}</div>
      ${tag ? html`<div class="side">${tag}</div>` : nothing}
    </label>`
  }

  private mark(record: T, isMarked: boolean): void {
    const id = String(this.options.id(record))
    if (!this.isMultiple) this.marks.clear()
    if (isMarked) this.marks.set(id, record)
    else this.marks.delete(id)
    this.options.redraw()
    if (this.isMultiple) this.tellQuantity()
    else this.handOver()
  }

  private answer(): unknown[] | undefined {
    const { records, id, answer } = this.options
    // Whoever stands in two places is still chosen once.
    const inView = new Map(records().map((record) => [String(id(record)), record]))
    const elsewhere = [...this.marks].filter(([key]) => !inView.has(key))
    const chosen = [...elsewhere, ...[...inView].filter(([key]) => this.marks.has(key))]
    return answer(chosen.flatMap(([, record]) => record ?? []))
  }

  /** The records go before the dialog closes: they belong to its frame. */
  private handOver(): void {
    const answer = this.answer()
    const dialog = openerDialog()
    if (!answer || !dialog) return
    dialog.callback(answer)
    if (this.closes) dialog.closeDlg()
  }

  private tellQuantity(): void {
    if (this.isMultiple) openerDialog()?.showQuantity(this.marks.size)
  }
}
