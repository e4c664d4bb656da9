// Lines that are entered: each is about one thing, of which some is known and the rest is typed.
import type { Column } from '#blocks/record'
import type { FormPart } from '#blocks/recordScreen'
import { alert, confirm, html, icon, live, nothing, repeat, type TemplateResult } from '#kit'
import { addAmounts, hashCode, t, toFixed } from '#runtime'
import './lineForm.css'

/** What is typed in each line. */
export interface LineColumn<Line> {
  name: keyof Line & string
  title: string
  /** Whole pieces, or money. */
  kind: 'count' | 'amount'
  required?: boolean
  min?: number
  /** More than this can't be, as more than a storage holds; `text` says so. */
  limit?: { of: (line: Line) => number; text: string }
}

/** What is only shown of each line: what is in stock, what the line costs as it stands. */
export interface LineFact<Line> extends Pick<Column<Line>, 'title' | 'value' | 'kind'> {
  /** Added up below the lines; one of the facts can be. */
  sum?: boolean
}

export interface LineFormOptions<Line> {
  title: (line: Line) => TemplateResult | string
  facts?: LineFact<Line>[]
  columns: LineColumn<Line>[]
  /** Lets the user add lines, and delete them again. */
  adding?: {
    text: string
    choose: () => Promise<Line[]>
    /** What a line is about. Nothing is added a second time. */
    id: (line: Line) => unknown
  }
  /** Lines that weren't added by the user can be deleted, too. */
  deletesAll?: boolean
  /** Asked before a line goes, unless it is the usual question. */
  askDelete?: string
  /** What is sent of the lines. */
  fields: (lines: Line[]) => object
}

/** Rows as a form sends them, numbered by their place: "detailList[0].qty". */
export const numbered = (name: string, rows: object[]): object =>
  Object.fromEntries(
    rows.flatMap((row, index) =>
      Object.entries(row).map(([field, value]) => [`${name}[${index}].${field}`, value]),
    ),
  )

interface LineDraft<Line> {
  given: Line[]
  source: number
  added: Line[]
}

export class LineForm<Line extends object> implements FormPart {
  /** Lines that the screen has found out, and from what. */
  private given: Line[] = []
  private source = 0
  /** Lines that the user has added. */
  private added: Line[] = []
  /** There is something to lose: the rest can be found out again. */
  private isEdited = false
  private changed = (): void => {}

  constructor(private readonly options: LineFormOptions<Line>) {}

  get lines(): Line[] {
    return [...this.given, ...this.added]
  }

  /**
   * Takes lines that come from something else, like a reading, in the place of those that came before. As long as that
   * `source` is the same, for example after the page was loaded again, they stay as the user has left them.
   */
  give(lines: Line[], source: unknown = lines): void {
    const mark = hashCode(JSON.stringify(source) ?? '')
    if (mark === this.source) return
    this.given = lines
    this.source = mark
    this.edited(this.added.length > 0 || (this.isEdited && lines.length > 0))
  }

  /** Whether the user has added lines. They may depend on what was chosen elsewhere, like a storage. */
  get hasAdded(): boolean {
    return this.added.length > 0
  }

  dropAdded(): void {
    this.added = []
    this.edited()
  }

  begin(changed: () => void): void {
    this.changed = changed
  }

  get fields(): object {
    return this.options.fields(this.lines)
  }

  get draft(): LineDraft<Line> | undefined {
    const { given, source, added } = this
    return this.isEdited ? { given, source, added } : undefined
  }

  restore(draft: LineDraft<Line>): void {
    Object.assign(this, draft)
    this.edited()
  }

  clear(): void {
    Object.assign(this, { given: [], source: 0, added: [] })
    this.edited(false)
  }

  private edited(isEdited = true): void {
    this.isEdited = isEdited
    this.changed()
  }

  view(): TemplateResult {
    const { adding, facts = [] } = this.options
    const { lines } = this
    const total = facts.find(({ sum }) => sum && lines.length)
    return html`<section class="card" ?hidden=${!adding && !lines.length}>
      <ul class="entry-lines">
        ${repeat(lines, (line) => line, this.row)}
      </ul>
      ${
        total
          ? html`<div class="entry-total">
              ${shown({ ...total, title: t('common.lblSum') }, addAmounts(lines.map(total.value)))}
            </div>`
          : nothing
      }
      ${
        adding
          ? html`<div class="entry-add">
              <button type="button" class="btn" id="btnAddLine" @click=${this.add}>
                ${icon('plus', 20)}${adding.text}
              </button>
            </div>`
          : nothing
      }
    </section>`
  }

  private row = (line: Line): TemplateResult => {
    const { facts = [], columns, title, deletesAll } = this.options
    const canDelete = deletesAll || this.added.includes(line)
    return html`<li>
      <h3>
        <span>${title(line)}</span>
        ${
          canDelete
            ? html`<button
                type="button"
                aria-label=${t('common.btnDelete')}
                @click=${() => this.remove(line)}
              >${icon('trash')}</button>`
            : nothing
        }
      </h3>
      <div>
        ${facts.map((fact) => shown(fact, fact.value(line)))}
        ${columns.map((column) => this.input(line, column))}
      </div>
    </li>`
  }

  private input(line: Line, column: LineColumn<Line>): TemplateResult {
    const { name, title, kind, required, min = nothing, limit } = column
    const put = (value: string) => {
      Object.assign(line, { [name]: value })
      this.edited()
    }
    const refuseTooMuch = async ({ target }: Event) => {
      const field = target as HTMLInputElement
      if (!limit || !(Number(field.value) > limit.of(line))) return
      put('')
      await alert(limit.text)
      field.focus()
    }
    return html`<label>
      ${title}
      <input
        inputmode=${kind === 'count' ? 'numeric' : 'decimal'}
        validateType=${kind}
        dataType="int"
        min=${min}
        max=${limit?.of(line) ?? nothing}
        autocomplete="off"
        maxlength="9"
        ?require=${required}
        .value=${live(String(line[name] ?? ''))}
        @focus=${({ target }: Event) => (target as HTMLInputElement).select()}
        @input=${({ target }: Event) => put((target as HTMLInputElement).value)}
        @change=${refuseTooMuch}
      />
    </label>`
  }

  private add = async (): Promise<void> => {
    const { choose, id } = this.options.adding!
    for (const line of await choose()) {
      if (this.lines.some((each) => String(id(each)) === String(id(line)))) continue
      this.added.push(line)
    }
    this.edited(this.isEdited || this.added.length > 0)
  }

  private async remove(line: Line): Promise<void> {
    const { askDelete = t('common.msgConfirmDelete') } = this.options
    if (!(await confirm(askDelete, { title: t('common.msgTitle'), danger: true }))) return
    this.given = this.given.filter((each) => each !== line)
    this.added = this.added.filter((each) => each !== line)
    this.edited(this.source !== 0 || this.added.length > 0)
  }
}

/** Nothing stands where a number can't be worked out, as while a price is being typed. */
const shown = <Line>({ title, kind }: LineFact<Line>, value: unknown): TemplateResult => {
  const number = Number(value)
  const isWrong = kind && Number.isNaN(number)
  const text = isWrong ? '–' : kind === 'amount' ? toFixed(number, 2) : value
  return html`<span>${title}<b>${text}</b></span>`
}
