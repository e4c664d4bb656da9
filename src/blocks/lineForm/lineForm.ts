// Lines that are entered: each is about one thing, of which some is known and the rest is typed.
import type { Column } from '#blocks/record'
import type { FormPart } from '#blocks/recordScreen'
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

interface LineFormOptions<Line> {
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
  /** Asked before a line goes, unless it is the usual question; nothing is with `false`. */
  askDelete?: string | false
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

/** What stands in a field that was entered. While it is the same as was found out by then, nothing was corrected. */
interface Typed {
  text: string
  /** When the user went there: what is found while they type is news to them. */
  found: string
  /** What was found since, where the user has been told that it is something else. */
  told?: string
}

interface LineDraft<Line> {
  given: Line[]
  source: number
  added: Line[]
  typed: Record<string, Record<string, Typed>>
  isCut: boolean
  deleted: string[]
}

export class LineForm<Line extends object> implements FormPart {
  /** Lines that the screen has found out, and from what. */
  private given: Line[] = []
  private source = 0
  /** Those that stood there before they were given last. */
  private former: Line[] = []
  /** Lines that the user has added. What is found out as well stands there as it was found. */
  private added: Line[] = []
  /** By what the lines are about, then by column: it outlasts lines that come back. */
  private typed: LineDraft<Line>['typed'] = {}
  /** What was entered of the field that the user is in: nothing else changes it under the finger. */
  private entered: Typed | undefined
  /** The user has deleted lines that were given. */
  private isCut = false
  /** All that the user has deleted, by what it was about: a save without an answer may have stored added lines, too. */
  private deleted: string[] = []
  private changed = (): void => {}

  constructor(private readonly options: LineFormOptions<Line>) {}

  /** As the user has left them. */
  get lines(): Line[] {
    return this.found.map(this.asTyped)
  }

  /**
   * Takes lines that come from something else, like a reading, in the place of those that came before. As long as that
   * `source` is the same, for example after the page was loaded again, nothing changes.
   */
  give(lines: Line[], source: unknown = lines): void {
    const mark = hashCode(JSON.stringify(source) ?? '')
    this.former = this.given
    if (mark === this.source) return
    this.given = lines
    this.source = mark
    this.changed()
  }

  /** What was given is done with: what was typed for it doesn't concern what comes next. */
  forgetTyped(): void {
    const added = this.added.map(this.idOf)
    this.keepTyped((id) => added.includes(id))
  }

  /** Whether the user has added lines. They may depend on what was chosen elsewhere, like a storage. */
  get hasAdded(): boolean {
    return this.added.length > 0
  }

  /** Other lines that are missing here were stored meanwhile. */
  wasDeleted = (line: Line): boolean => this.deleted.includes(this.idOf(line))

  dropAdded(): void {
    const given = this.given.map(this.idOf)
    const dropped = this.added.map(this.idOf).filter((id) => !given.includes(id))
    this.added = []
    this.keepTyped((id) => !dropped.includes(id))
  }

  begin(changed: () => void): void {
    this.changed = changed
  }

  get fields(): object {
    return this.options.fields(this.lines)
  }

  get news(): string[] {
    const { columns } = this.options
    return this.former.flatMap((line) => {
      const typed = this.asTyped(line)
      const name = this.nameOf(line)
      const now = this.given.find((each) => this.idOf(each) === this.idOf(line))
      if (!now) return t('lineForm.isGone', { name })
      // What was entered here and sent before is no news.
      const others = columns.filter((column) => {
        const text = textIn(now, column.name)
        return text !== textIn(line, column.name) && text !== textIn(typed, column.name)
      })
      return others.map((column) => `${name}，${column.title}：${textIn(now, column.name)}`)
    })
  }

  /** What was given can be found out again, unless the user has changed it. */
  get draft(): LineDraft<Line> | undefined {
    const { given, source, added, typed, isCut, deleted } = this
    const fields = Object.values(typed).flatMap((line) => Object.values(line))
    const isEdited = isCut || added.length > 0 || fields.some(isCorrected)
    return isEdited ? { given, source, added, typed, isCut, deleted } : undefined
  }

  restore(draft: LineDraft<Line>): void {
    Object.assign(this, draft)
    this.changed()
  }

  clear(): void {
    Object.assign(this, { given: [], source: 0, added: [], typed: {}, isCut: false, deleted: [] })
    this.changed()
  }

  private idOf = (line: Line): string => String(this.options.id(line))

  /** What people call a line. */
  private nameOf(line: Line): string {
    const { title } = this.options
    const box = document.createElement('div')
    render(typeof title === 'function' ? title(line) : textIn(line, title.name), box)
    return box.textContent.trim()
  }

  private get found(): Line[] {
    const given = this.given.map(this.idOf)
    return [...this.given, ...this.added.filter((line) => !given.includes(this.idOf(line)))]
  }

  private asTyped = (line: Line): Line => {
    const typed = Object.entries(this.typed[this.idOf(line)] ?? {})
    const mine = typed.filter(([, field]) => this.isMine(field))
    return { ...line, ...Object.fromEntries(mine.map(([name, { text }]) => [name, text])) }
  }

  private isMine = (field: Typed): boolean => field === this.entered || isCorrected(field)

  private enter(line: Line, name: string): void {
    const text = textIn(this.asTyped(line), name)
    // Whoever goes there has seen what is in doubt.
    this.entered = { text, found: textIn(line, name) }
    const id = this.idOf(line)
    this.typed[id] = { ...this.typed[id], [name]: this.entered }
    this.changed()
  }

  private leave(): void {
    this.entered = undefined
    this.changed()
  }

  private type(line: Line, name: string, text: string): void {
    const id = this.idOf(line)
    const before = this.typed[id]?.[name]
    if (before && before === this.entered) before.text = text
    else this.typed[id] = { ...this.typed[id], [name]: { text, found: textIn(line, name) } }
    this.changed()
  }

  private keepTyped(isKept: (id: string) => boolean): void {
    this.typed = Object.fromEntries(Object.entries(this.typed).filter(([id]) => isKept(id)))
    this.changed()
  }

  /** Counts that were corrected before another one was found: nobody knows which of the two holds. */
  private inDoubt(line: Line): LineColumn<Line>[] {
    const typed = this.typed[this.idOf(line)] ?? {}
    return this.options.columns.filter(({ name, kind }) => {
      const field = typed[name]
      if (kind !== 'count' || !field || !this.isMine(field)) return false
      const now = textIn(line, name)
      return now !== field.found && now !== field.text
    })
  }

  doubts(): string[] {
    const lines = this.found.flatMap((line) =>
      this.inDoubt(line).flatMap((column) => {
        const typed = this.typed[this.idOf(line)]![column.name]!
        const count = textIn(line, column.name) || '0'
        if (typed.told === count) return []
        typed.told = count
        const counts = { title: column.title, typed: typed.text || '0', count }
        return t('lineForm.doubt', { name: this.nameOf(line), ...counts })
      }),
    )
    return lines.length ? [t('lineForm.msgInDoubt'), ...lines] : []
  }

  view(): TemplateResult {
    const { heading, adding, facts = [] } = this.options
    const { lines } = this
    const total = facts.find(({ sum }) => sum && lines.length)
    return html`<section class="card" ?hidden=${!adding && !lines.length}>
      ${heading ? html`<h3>${heading}</h3>` : nothing}
      <ul class="entry-lines">
        ${repeat(this.found, this.idOf, this.row)}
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

  private row = (found: Line): TemplateResult => {
    const { facts = [], columns, title, deletesAll } = this.options
    const line = this.asTyped(found)
    const canDelete = deletesAll || !this.given.includes(found)
    const doubts = this.inDoubt(found)
    const css = [doubts.length ? 'in-doubt' : '', typeof title === 'object' ? 'named' : '']
    return html`<li class=${css.join(' ')}>
      <h3>
        ${
          typeof title === 'function'
            ? html`<span>${title(line)}</span>`
            : this.titleInput(found, line, title)
        }
        ${
          canDelete
            ? html`<button
                type="button"
                aria-label=${t('common.btnDelete')}
                @click=${() => this.remove(found)}
              >${icon('trash')}</button>`
            : nothing
        }
      </h3>
      <div>
        ${facts.map((fact) => shown(fact, fact.value(line)))}
        ${columns.map((column) => this.input(found, line, column))}
      </div>
      ${doubts.map(
        ({ name, title }) =>
          html`<p>${t('lineForm.isInDoubt', { title, count: textIn(found, name) || 0 })}</p>`,
      )}
    </li>`
  }

  private titleInput(found: Line, line: Line, { name, label, hint }: TypedTitle<Line>) {
    return html`<label>
      ${label(line)}
      <input
        autocomplete="off"
        maxlength="50"
        placeholder=${hint?.(line) ?? nothing}
        require
        .value=${live(textIn(line, name))}
        @input=${({ target }: Event) => this.type(found, name, (target as HTMLInputElement).value)}
      />
    </label>`
  }

  private input(found: Line, line: Line, column: LineColumn<Line>): TemplateResult {
    const { name, title, kind, required, min = nothing, limit } = column
    const text = textIn(line, name)
    const put = (value: string) => this.type(found, name, value)
    const refuseTooMuch = async ({ target }: Event) => {
      const field = target as HTMLInputElement
      if (!limit || !(Number(field.value) > limit.of(line))) return
      put('')
      await alert(limit.text)
      field.focus()
    }
    const enter = (event: Event) => {
      this.enter(found, name)
      selectWhole(event)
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
        .value=${live(text)}
        @focus=${enter}
        @blur=${() => this.leave()}
        @mousedown=${selectWhole}
        @mouseup=${selectWhole}
        @input=${({ target }: Event) => put((target as HTMLInputElement).value)}
        @change=${refuseTooMuch}
      />
    </label>`
  }

  private add = async (): Promise<void> => {
    for (const line of await this.options.adding!.choose()) {
      const id = this.idOf(line)
      if (this.found.some((each) => this.idOf(each) === id)) continue
      this.added.push(line)
      delete this.typed[id]
    }
    this.changed()
  }

  private async remove(line: Line): Promise<void> {
    const { askDelete = t('common.msgConfirmDelete') } = this.options
    const title = t('common.msgTitle')
    if (askDelete && !(await confirm(askDelete, { title, danger: true }))) return
    const id = this.idOf(line)
    const isOther = (each: Line) => this.idOf(each) !== id
    this.isCut ||= !this.given.every(isOther)
    this.deleted = [...this.deleted, id]
    this.given = this.given.filter(isOther)
    this.added = this.added.filter(isOther)
    this.keepTyped((each) => each !== id)
  }
}

const isCorrected = ({ text, found }: Typed): boolean => text !== found

const textIn = (line: object, name: string): string =>
  String((line as Record<string, unknown>)[name] ?? '')

/** Nothing stands where a number can't be worked out, as while a price is being typed. */
const shown = <Line>({ title, kind }: LineFact<Line>, value: unknown): TemplateResult => {
  const number = Number(value)
  const isWrong = kind && Number.isNaN(number)
  const text = isWrong ? '–' : kind === 'amount' ? toFixed(number, 2) : value
  return html`<span>${title}<b>${text}</b></span>`
}
