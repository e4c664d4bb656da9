import { nextField } from '#blocks/grid'
import type { Column } from '#blocks/record'
import {
  alert,
  confirm,
  html,
  icon,
  live,
  nothing,
  render,
  repeat,
  selectWhole,
  type TemplateResult,
} from '#kit'
import {
  addAmounts,
  type Edit,
  enter,
  renew,
  type Texts,
  t,
  toFixed,
  unedited,
  valuesOf,
} from '#runtime'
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

/** A name that is typed, in the place of a title. */
interface TypedTitle<Line> {
  name: keyof Line & string
  label: (line: Line) => string
  hint?: (line: Line) => string
}

/** What is only shown of each line: what is in stock, what the line costs as it stands. */
interface LineFact<Line> extends Pick<Column<Line>, 'title' | 'value' | 'kind'> {
  /** Added up below the lines; one of the facts can be. */
  sum?: boolean
}

export interface LineOptions<Line> {
  /** Above the lines, where they don't say by themselves what is counted. */
  heading?: string
  title: ((line: Line) => TemplateResult | string) | TypedTitle<Line>
  /** What a line is about. There is one line for each thing. */
  id: (line: Line) => unknown
  facts?: LineFact<Line>[]
  columns: LineColumn<Line>[]
  /** Lets the user add lines, and delete them again. */
  adding?: {
    text: string
    choose: () => Promise<Line[]>
  }
  /** Lines that weren't added by the user can be deleted, too. */
  deletesAll?: boolean
  /** Asked before a line goes, unless it is the usual question; with `false` nothing is. */
  askDelete?: string | false
}

/** Rows as a form sends them, numbered by their place: "detailList[0].qty". */
export const numbered = (name: string, rows: object[]): object =>
  Object.fromEntries(
    rows.flatMap((row, index) =>
      Object.entries(row).map(([field, value]) => [`${name}[${index}].${field}`, value]),
    ),
  )

/** A line as a form holds it. One that is neither found nor added is out of sight, with what was typed in it. */
export interface Row<Line> {
  /** By what the line is about. */
  key: string
  /** As the server or a reading has it. */
  found?: Line | undefined
  /** As the user has added it. */
  added?: Line | undefined
  /** What is known of it, and what was typed in its place. */
  edit: Edit
  isDeleted?: boolean
}

export const isTyped = ({ edit }: Row<object>): boolean => Object.keys(edit.typed).length > 0

const isShown = ({ found, added, isDeleted }: Row<object>): boolean =>
  !isDeleted && !!(found || added)

const textIn = (line: object, name: string): string =>
  String((line as Record<string, unknown>)[name] ?? '')

/** The lines of a form on the page: they are drawn and typed in, added and deleted. */
export class LineRows<Line extends object> {
  /** Change it with `hold`. */
  all: Row<Line>[] = []
  changed = (): void => {}

  constructor(private readonly options: LineOptions<Line>) {}

  get shown(): Row<Line>[] {
    return this.all.filter(isShown)
  }

  /** As the user has left them. */
  get lines(): Line[] {
    return this.shown.map(this.lineOf)
  }

  /** Whether there is more than what was found. */
  get isChanged(): boolean {
    return this.all.some((row) => !!row.added || row.isDeleted || isTyped(row))
  }

  get hasAdded(): boolean {
    return this.all.some(({ added }) => !!added)
  }

  hold(rows: Row<Line>[]): void {
    this.all = rows
    this.changed()
  }

  /** As the user has left it. */
  lineOf = ({ found, added, edit }: Row<Line>): Line => ({ ...(found ?? added)!, ...edit.typed })

  /** What people call a line. */
  nameOf(row: Row<Line>): string {
    const { title } = this.options
    const line = this.lineOf(row)
    const box = document.createElement('div')
    render(typeof title === 'function' ? title(line) : textIn(line, title.name), box)
    return box.textContent.trim()
  }

  /** The rows of these lines, with what was typed in them, and all others, which aren't found any more. */
  match(lines: Line[]): { found: Row<Line>[]; others: Row<Line>[] } {
    const ids = lines.map(this.idOf)
    const found = lines.map((line, index): Row<Line> => {
      const id = ids[index]!
      // The server may have the like of a line twice.
      const before = ids.slice(0, index).filter((each) => each === id).length
      const key = before ? `${id} ${before}` : id
      const known = this.all.find((row) => row.key === key)
      return { edit: unedited({}), ...known, key, found: line }
    })
    const others = this.all.filter(({ key }) => !found.some((row) => row.key === key))
    return { found: found.map(this.renew), others }
  }

  /** To be called when it is known otherwise: what was typed stays. */
  renew = (row: Row<Line>): Row<Line> => {
    const line = row.found ?? row.added
    return line ? { ...row, edit: renew(row.edit, this.textsOf(line)) } : row
  }

  /** Takes what is known by now of a line that was added; what was typed in it stays. */
  private learn(line: Line): void {
    const isMeant = ({ key, added }: Row<Line>) => added && key === this.idOf(line)
    this.hold(this.all.map((row) => (isMeant(row) ? this.renew({ ...row, added: line }) : row)))
  }

  type(key: string, name: string, text: string): void {
    this.hold(
      this.all.map((row) =>
        row.key === key ? { ...row, edit: enter(row.edit, { [name]: text }) } : row,
      ),
    )
  }

  private idOf = (line: Line): string => String(this.options.id(line))

  /** All that can be typed in a line. */
  private textsOf(line: Line): Texts {
    const { title, columns } = this.options
    const typed = typeof title === 'object' ? [title, ...columns] : columns
    return Object.fromEntries(typed.map(({ name }) => [name, textIn(line, name)]))
  }

  private add = async (): Promise<void> => {
    for (const line of await this.options.adding!.choose()) {
      const key = this.idOf(line)
      const before = this.all.find((row) => row.key === key)
      if (before && isShown(before)) {
        this.learn(line)
        continue
      }
      // One that was deleted may still be stored.
      const found = before?.found
      const edit = enter(unedited(this.textsOf(found ?? line)), this.textsOf(line))
      this.hold([...this.all.filter((row) => row !== before), { key, found, added: line, edit }])
    }
  }

  private async remove(row: Row<Line>): Promise<void> {
    const { askDelete } = this.options
    if (askDelete !== false) {
      const question = [askDelete || t('common.msgConfirmDelete'), this.nameOf(row)].filter(Boolean)
      if (!(await confirm(question, { title: t('common.msgTitle'), danger: true }))) return
    }
    this.hold(
      this.all.flatMap((each) => {
        if (each.key !== row.key) return each
        const { key, found, edit } = each
        return found ? { key, found, edit: unedited(edit.stored), isDeleted: true } : []
      }),
    )
  }

  view(): TemplateResult {
    const { heading, adding, facts = [] } = this.options
    const { shown } = this
    const total = facts.find(({ sum }) => sum && shown.length)
    return html`<section class="card" ?hidden=${!adding && !shown.length}>
      ${heading ? html`<h3>${heading}</h3>` : nothing}
      <ul class="entry-lines" @keydown=${toNextField}>
        ${repeat(shown, ({ key }) => key, this.row)}
      </ul>
      ${
        total
          ? html`<div class="entry-total">
              ${factView(
                { ...total, title: t('common.lblSum') },
                addAmounts(this.lines.map(total.value)),
              )}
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

  private row = (row: Row<Line>): TemplateResult => {
    const { facts = [], columns, title, deletesAll } = this.options
    const line = this.lineOf(row)
    return html`<li class=${typeof title === 'object' ? 'named' : nothing}>
      <h3>
        ${
          typeof title === 'function'
            ? html`<span>${title(line)}</span>`
            : this.titleInput(row, line, title)
        }
        ${
          deletesAll || !row.found
            ? html`<button
                type="button"
                aria-label=${t('common.btnDelete')}
                @click=${() => this.remove(row)}
              >${icon('trash')}</button>`
            : nothing
        }
      </h3>
      <div>
        ${facts.map((fact) => factView(fact, fact.value(line)))}
        ${columns.map((column) => this.input(row, line, column))}
      </div>
    </li>`
  }

  private titleInput({ key }: Row<Line>, line: Line, { name, label, hint }: TypedTitle<Line>) {
    return html`<label>
      <span class="require">${label(line)}</span>
      <input
        autocomplete="off"
        maxlength="50"
        placeholder=${hint?.(line) ?? nothing}
        require
        .value=${live(textIn(line, name))}
        @input=${({ target }: Event) => this.type(key, name, (target as HTMLInputElement).value)}
      />
    </label>`
  }

  private input(row: Row<Line>, line: Line, column: LineColumn<Line>): TemplateResult {
    const { name, title, kind, required, min = nothing, limit } = column
    const put = (text: string) => this.type(row.key, name, text)
    const refuseTooMuch = async ({ target }: Event) => {
      const field = target as HTMLInputElement
      if (!limit || !(Number(field.value) > limit.of(line))) return
      put('')
      await alert(limit.text)
      field.focus()
    }
    return html`<label>
      <span class=${required ? 'require' : nothing}>${title}</span>
      <input
        inputmode=${kind === 'count' ? 'numeric' : 'decimal'}
        validateType=${kind}
        dataType="int"
        min=${min}
        max=${limit?.of(line) ?? nothing}
        autocomplete="off"
        maxlength="9"
        ?require=${required}
        .value=${live(valuesOf(row.edit)[name] ?? '')}
        @focus=${selectWhole}
        @mousedown=${selectWhole}
        @mouseup=${selectWhole}
        @input=${({ target }: Event) => put((target as HTMLInputElement).value)}
        @change=${refuseTooMuch}
      />
    </label>`
  }
}

/** Past the bins, where a number that is typed next would be lost. Backwards the keys reach them, too. */
function toNextField(event: KeyboardEvent): void {
  const field = event.target as HTMLInputElement
  if (event.shiftKey || !field.matches('input')) return
  const list = event.currentTarget as HTMLElement
  const lines = [...list.children].map((line) => [...line.querySelectorAll('input')])
  const row = lines.findIndex((fields) => fields.includes(field))
  const fields = lines[row]!
  const next = nextField(event, {
    row,
    column: fields.indexOf(field),
    rows: lines.length,
    columns: fields.length,
  })
  if (!next) return
  event.preventDefault()
  lines[next.row]![next.column]!.focus()
}

/** Nothing stands where a number can't be worked out, as while a price is being typed. */
const factView = <Line>({ title, kind }: LineFact<Line>, value: unknown): TemplateResult => {
  const number = Number(value)
  const isWrong = kind && Number.isNaN(number)
  const text = isWrong ? '–' : kind === 'amount' ? toFixed(number, 2) : value
  return html`<span>${title}<b>${text}</b></span>`
}
