import type { FormPart } from '#blocks/recordScreen'
import { confirm, html, icon, live, repeat, type TemplateResult } from '#kit'
import { t } from '#runtime'
import './lineForm.css'

/** What is typed in each line. */
export interface LineColumn<Line> {
  name: keyof Line & string
  title: string
  /** Whole pieces, or money. */
  kind: 'count' | 'amount'
}

export interface LineFormOptions<Line> {
  columns: LineColumn<Line>[]
  title: (line: Line) => TemplateResult | string
  /** What a line is about. Nothing gets a second line. */
  id: (line: Line) => unknown
  /** Lets the user choose what to add. */
  choose: () => Promise<Line[]>
  addText: string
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

export class LineForm<Line extends object> implements FormPart {
  private lines: Line[] = []
  private changed = (): void => {}

  constructor(private readonly options: LineFormOptions<Line>) {}

  begin(changed: () => void): void {
    this.changed = changed
  }

  get fields(): object {
    return this.options.fields(this.lines)
  }

  get draft(): Line[] | undefined {
    return this.lines.length ? this.lines : undefined
  }

  restore(lines: Line[]): void {
    this.lines = lines
    this.changed()
  }

  clear(): void {
    this.lines = []
    this.changed()
  }

  view(): TemplateResult {
    return html`<section class="card">
      <ul class="entry-lines">
        ${repeat(this.lines, (line) => line, this.row)}
      </ul>
      <div class="entry-add">
        <button type="button" class="btn" id="btnAddLine" @click=${this.add}>
          ${icon('plus', 20)}${this.options.addText}
        </button>
      </div>
    </section>`
  }

  private row = (line: Line): TemplateResult => {
    const { columns, title } = this.options
    const type = ({ name }: LineColumn<Line>, field: HTMLInputElement) => {
      Object.assign(line, { [name]: field.value })
      this.changed()
    }
    return html`<li>
      <div>
        <p>${title(line)}</p>
        <button type="button" aria-label=${t('common.btnDelete')} @click=${() => this.remove(line)}>
          ${icon('trash')}
        </button>
      </div>
      <div>
        ${columns.map(
          (column) =>
            html`<label>
              ${column.title}
              <input
                inputmode=${column.kind === 'count' ? 'numeric' : 'decimal'}
                validateType=${column.kind}
                autocomplete="off"
                maxlength="9"
                .value=${live(String(line[column.name] ?? ''))}
                @focus=${({ target }: Event) => (target as HTMLInputElement).select()}
                @input=${({ target }: Event) => type(column, target as HTMLInputElement)}
              />
            </label>`,
        )}
      </div>
    </li>`
  }

  private add = async (): Promise<void> => {
    const { choose, id } = this.options
    for (const line of await choose()) {
      if (this.lines.some((each) => String(id(each)) === String(id(line)))) continue
      this.lines.push(line)
    }
    this.changed()
  }

  private async remove(line: Line): Promise<void> {
    const title = t('common.msgTitle')
    if (!(await confirm(t('common.msgConfirmDelete'), { title, danger: true }))) return
    this.lines = this.lines.filter((each) => each !== line)
    this.changed()
  }
}
