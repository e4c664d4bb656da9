// Rows of fields that are filled in like a sheet of paper. Fields are dear, hundreds of rows of them would make every
// phone stumble: only the row that is typed into has some, and its neighbours. All others show what they hold.
import { guard, html, live, nothing, render, selectWhole, type TemplateResult } from '#kit'
import { type Edit, enter, t } from '#runtime'
import { followKeyboard } from './followKeyboard'
import { RowTools } from './rowTools'
import { nextField } from './steps'
import './grid.css'

export interface GridRow {
  /** What stands in the fields, by the names of their columns. */
  edit: Edit
}

export interface GridColumn<Row> {
  name: string
  title: string
  /** What is typed there; a column without it is only read. */
  type?: 'text' | 'number'
  /** What is read there, other than the value itself. */
  read?: (row: Row) => unknown
  /** A second line, for what tells rows of one name apart. */
  note?: (row: Row) => string
  /** Stands behind each value. */
  unit?: string
}

interface GridOptions<Row> {
  /** The first column holds what people call a row, and stays in view beside all others. */
  columns: () => GridColumn<Row>[]
  /** Stands above the head and goes out of view with the first rows. */
  above?: () => TemplateResult
  /** Stands in the place of rows when there are none. */
  instead?: () => TemplateResult | typeof nothing
  /** What can be done with a row besides moving it. */
  actions: (row: Row) => TemplateResult | typeof nothing
  /** Runs after something was typed. */
  typed: () => void
  /** Runs after the user has moved a row. */
  moved: () => void
}

const textIn = ({ edit: { stored, typed } }: GridRow, name: string): string =>
  typed[name] ?? stored[name] ?? ''

export class Grid<Row extends GridRow> {
  rows: Row[] = []
  private readonly main = document.querySelector('main')!
  private readonly tools: RowTools<Row>
  /** The place of the row that is typed into. */
  private place = 0
  /** Another one each time everything is drawn. */
  private drawing = {}
  /** How many characters a column has to hold, where they are more than usual. */
  private longest: Record<string, number> = {}

  constructor(private readonly options: GridOptions<Row>) {
    document.body.classList.add('fills')
    this.tools = new RowTools(this.titleOf, options.actions, this.move)
    followKeyboard()
  }

  /** To be called when rows or columns have changed. */
  draw = (): void => {
    // What is loaded again stands in rows of its own: moved among them, a former one would take the place of another.
    if (!this.rows.includes(this.tools.row!)) this.tools.row = undefined
    this.drawing = {}
    this.longest = {}
    this.measure(this.rows)
    this.refresh()
  }

  /** Answers whether a column has to become wider. */
  private measure(rows: Row[]): boolean {
    let isWider = false
    for (const { name, read } of this.options.columns().slice(1)) {
      for (const row of rows) {
        const { length } = String((read ? read(row) : textIn(row, name)) ?? '')
        if (length <= (this.longest[name] ?? 4)) continue
        this.longest[name] = length
        isWider = true
      }
    }
    return isWider
  }

  private widthOf({ name, unit }: GridColumn<Row>): string | typeof nothing {
    const length = this.longest[name]
    return length ? `width: max(66px, calc(${length}ch + ${unit ? 28 : 18}px))` : nothing
  }

  private isReady = (place: number): boolean => Math.abs(place - this.place) < 2

  /** Draws only those rows anew that a tap or a key can change. */
  private refresh(): void {
    const { above, instead } = this.options
    const columns = this.options.columns()
    const [first, ...others] = columns
    const isChosen = (row: Row) => this.tools.row === row
    const part = (draw: (row: Row, place: number) => unknown) =>
      html`<div>
        ${this.rows.map((row, place) =>
          guard(
            [this.drawing, isChosen(row), this.isReady(place) && {}],
            () =>
              html`<p class=${isChosen(row) ? 'chosen' : nothing} data-place=${place}>${draw(row, place)}</p>`,
          ),
        )}
      </div>`
    render(
      html`<div class="grid">
        <div class="grid-beside">${above?.()}</div>
        <div class="grid-head">
          <span><b>${t('grid.actions')}</b></span>${columns.map(
            (column) =>
              html`<span title=${column.title} style=${this.widthOf(column)}><b>${column.title}</b></span>`,
          )}
        </div>
        <div
          class="grid-rows"
          @focusin=${this.onFocus}
          @mousedown=${selectWhole}
          @mouseup=${selectWhole}
          @click=${this.onClick}
          @input=${this.onInput}
          @keydown=${this.onKey}
        >
          ${part(this.drawHandle)}${part((row, place) => this.drawCell(row, place, first!))}${part(
            (row, place) => others.map((column) => this.drawCell(row, place, column)),
          )}
        </div>
        <div class="grid-beside">${this.rows.length ? nothing : instead?.()}</div>
      </div>`,
      this.main,
    )
    this.tools.draw()
  }

  /** Brings a field into view, ready to be typed into. */
  focus(place: number, column: string): void {
    this.place = place
    this.refresh()
    const field = this.main.querySelector<HTMLElement>(`[data-place="${place}"] [name="${column}"]`)
    field?.focus({ preventScroll: true })
    // With the unit behind it.
    field?.parentElement?.scrollIntoView({ block: 'nearest', inline: 'nearest' })
  }

  /** Rows that were put at the end must not stay unseen there. */
  showLast(): void {
    this.main.scrollTop = this.main.scrollHeight
  }

  private drawHandle = (row: Row, place: number): TemplateResult =>
    html`<button type="button" tabindex=${this.isReady(place) ? 0 : -1} aria-label="${t('grid.actions')} ${this.nameOf(row)} ${place + 1}">
      ${place + 1}
    </button>`

  private nameOf = (row: Row) => textIn(row, this.options.columns()[0]!.name)

  /** With all that the column may be too narrow for. */
  private titleOf = (row: Row) =>
    [this.nameOf(row), this.options.columns()[0]!.note?.(row)].filter(Boolean).join(' ')

  private drawCell(row: Row, place: number, column: GridColumn<Row>): TemplateResult {
    const { name, title, type, read, note, unit } = column
    const value = textIn(row, name)
    const second = note?.(row)
    return html`<span
      data-name=${type ? name : nothing}
      class=${second ? 'noted' : nothing}
      style=${this.widthOf(column)}
      >${
        type && this.isReady(place)
          ? html`<input
              name=${name}
              aria-label="${this.nameOf(row)} ${title}"
              autocomplete="off"
              inputmode=${type === 'number' ? 'decimal' : 'text'}
              ?data-digits=${type === 'number'}
              enterkeyhint="next"
              .value=${live(value)}
            />`
          : html`<b>${read ? read(row) : value}</b>`
      }${unit ? html`<i>${unit}</i>` : nothing}${second ? html`<small>${second}</small>` : nothing}</span
    >`
  }

  /** The place of the row that an element stands in. */
  private placeOf = (target: EventTarget | null): number =>
    Number((target as Element).closest<HTMLElement>('[data-place]')?.dataset.place)

  private onFocus = (event: Event): void => {
    const { target } = event
    if (!(target instanceof HTMLInputElement)) return
    const place = this.placeOf(target)
    if (place !== this.place || this.tools.row) {
      this.place = place
      this.tools.row = undefined
      this.refresh()
    }
    selectWhole(event)
  }

  private onClick = ({ target }: Event): void => {
    const element = target as Element
    const place = this.placeOf(element)
    const isName = !this.options.columns()[0]!.type && element.closest('.grid-rows > :nth-child(2)')
    if (element.matches('button') || isName) {
      const row = this.rows[place]
      this.tools.row = row === this.tools.row ? undefined : row
      this.refresh()
      this.showChosen()
      this.tools.focus()
    } else if (!element.matches('input')) {
      const cell = element.closest<HTMLElement>('[data-name]')
      if (cell) this.focus(place, cell.dataset.name!)
    }
  }

  private onInput = ({ target }: Event): void => {
    const field = target as HTMLInputElement
    const row = this.rows[this.placeOf(field)]!
    row.edit = enter(row.edit, { [field.name]: field.value })
    if (this.measure([row])) this.draw()
    // What is worked out from it stands in the same row.
    else if (this.options.columns().some(({ read }) => read)) this.refresh()
    this.options.typed()
  }

  private onKey = (event: KeyboardEvent): void => {
    const columns = this.options.columns().filter(({ type }) => type)
    const field = event.target as HTMLInputElement
    if (!field.matches('input')) return
    const next = nextField(event, {
      row: this.placeOf(field),
      column: columns.findIndex(({ name }) => name === field.name),
      rows: this.rows.length,
      columns: columns.length,
    })
    if (!next) return
    event.preventDefault()
    this.focus(next.row, columns[next.column]!.name)
  }

  private move = (row: Row, by: -1 | 1): void => {
    const { rows } = this
    const place = rows.indexOf(row)
    const other = rows[place + by]
    if (other) {
      rows[place] = other
      rows[place + by] = row
    }
    this.draw()
    this.showChosen()
    this.options.moved()
  }

  /** The buttons at the lower edge mustn't hide the row that they are for. */
  private showChosen(): void {
    const { scrollLeft } = this.main
    this.main.querySelector('.chosen')?.scrollIntoView({ block: 'nearest' })
    this.main.scrollLeft = scrollLeft
  }
}
