// Lines that are entered: each is about one thing, of which some is known and the rest is typed.
import { nextField } from '#blocks/grid'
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
import {
  acceptNews,
  addAmounts,
  comma,
  type Edit,
  enter,
  fact,
  hashCode,
  hear,
  newsIn,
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
  /**
   * What is known of added lines by now, like how many a storage holds. Asked when the server has refused a save: somebody
   * else may have been faster.
   */
  lookAgain?: (added: Line[]) => Promise<Line[]>
  /** Lines that weren't added by the user can be deleted, too. */
  deletesAll?: boolean
  /** Asked before a line goes, unless it is the usual question; with `false` only where something was entered in it. */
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

/** A line as the form holds it. */
interface Held<Line> {
  /** Stays the same when the server gives a new line its id. */
  key: string
  /** As it was found last, or added. */
  line: Line
  /** What is known of it, and what the user has entered instead. */
  edit: Edit
  /** It is among the lines that were found last: those that are stored, or those that were given. */
  isFound?: boolean
  /** As the user has added it. It stands there whatever is found; once it is stored, it is like all others. */
  added?: Line | undefined
  isDeleted?: boolean
  /** Counts found since that the user has been told of: whoever saves again means what was entered. */
  told?: Texts
}

interface LineDraft<Line> {
  held: Held<Line>[]
  source: number
}

const isShown = ({ isFound, added, isDeleted }: Held<object>): boolean =>
  !isDeleted && !!(isFound || added)

const isTyped = ({ edit }: Held<object>): boolean => Object.keys(edit.typed).length > 0

const textIn = (line: object, name: string): string =>
  String((line as Record<string, unknown>)[name] ?? '')

/** What wasn't entered stays as it is, a number for example. */
function asSeen<Line extends object>({ line, edit }: Held<Line>): Line {
  const texts = Object.entries(valuesOf(edit))
  const others = texts.filter(([name, text]) => text !== textIn(line, name))
  return { ...line, ...Object.fromEntries(others) }
}

/**
 * Lines are found in one of two ways, and a form keeps to one:
 *
 * |                                | `load`: the server has them          | `give`: a reading or the like has found them |
 * | ------------------------------ | ------------------------------------ | -------------------------------------------- |
 * | found anew                     | before each save, with the record    | whenever something else is given             |
 * | a line that was typed in       | keeps what was typed                 | keeps what was typed                         |
 * | is found with other values     | named before the save (`news`)       | marked, and named before the save (`doubts`) |
 * | isn't found any more           | stays until its user is told (`take`)| is out of sight until it is found again      |
 * | a line that was added          | once it is found, like all others    | stays one that was added                     |
 * | a line that was deleted        | stays deleted; `all` has it          | is there when it is found again              |
 */
export class LineForm<Line extends object> implements FormPart {
  private held: Held<Line>[] = []
  /** As the server has them; nothing where they are given. */
  private stored: Line[] | undefined
  /** What the lines were found out from. */
  private source = 0
  /** The field that the user is in: no reading changes it under the finger. */
  private entered: { key: string; name: string } | undefined
  private changed = (): void => {}

  constructor(private readonly options: LineFormOptions<Line>) {}

  /** As the user has left them. */
  get lines(): Line[] {
    return this.held.filter(isShown).map(asSeen)
  }

  /** With those that the user has deleted while they are still stored. */
  get all(): { line: Line; isDeleted: boolean }[] {
    return this.held
      .filter((each) => isShown(each) || (each.isDeleted && each.isFound))
      .map((each) => ({ line: asSeen(each), isDeleted: !!each.isDeleted }))
  }

  /** The form takes them up with the rest of the record. */
  load(lines: Line[]): void {
    this.stored = lines
  }

  take(how: typeof renew): void {
    const { stored } = this
    if (!stored) return
    // Whoever has deleted a line has decided by what stood there then, until they are told what others have changed.
    const isKept = ({ isDeleted }: Held<Line>) => isDeleted && how !== acceptNews
    this.find(stored, (known, now) => (isKept(known) ? known.edit : how(known.edit, now)))
    // The user has been told that the others are gone.
    if (how !== acceptNews) return
    this.hold(this.held.filter(({ line, added }) => added || stored.includes(line)))
  }

  /**
   * Takes lines that come from something else, like a reading, in the place of those that came before. As long as that
   * `source` is the same, for example after the page was loaded again, nothing changes.
   */
  give(lines: Line[], source: unknown = lines): void {
    const mark = hashCode(JSON.stringify(source) ?? '')
    if (mark === this.source) return
    this.source = mark
    // Whoever has deleted a line, it is there when it is found again.
    this.held = this.held.filter(({ isDeleted }) => !isDeleted)
    this.find(lines, this.recount)
  }

  /** What was given is done with: what was typed for it doesn't concern what comes next. */
  forgetTyped(): void {
    this.hold(
      this.held
        .filter(isShown)
        .map((each) => (each.added ? each : { ...each, edit: unedited(this.textsOf(each.line)) })),
    )
  }

  /** Whether the user has added lines. They may depend on what was chosen elsewhere, like a storage. */
  get hasAdded(): boolean {
    return this.held.some(({ added }) => added)
  }

  dropAdded(): void {
    const others = this.held.filter(({ added, isFound }) => isFound || !added)
    this.hold(others.map((each) => ({ ...each, added: undefined })))
  }

  begin(changed: () => void): void {
    this.changed = changed
  }

  get fields(): object {
    return this.options.fields(this.lines)
  }

  hears(news: 'sent' | 'refused'): void {
    this.held = this.held.map((each) => ({ ...each, edit: hear(each.edit, news) }))
    if (news === 'refused') this.lookAgain()
  }

  private async lookAgain(): Promise<void> {
    const added = this.held.flatMap((each) => each.added ?? [])
    if (!added.length) return
    for (const line of (await this.options.lookAgain?.(added)) ?? []) this.know(line)
  }

  /** Takes what is known by now of a line that was added; what was typed in it stays. */
  private know(line: Line): void {
    const id = this.idOf(line)
    const known = this.held.find((each) => each.added && this.idOf(each.line) === id)
    if (!known) return
    const edit = renew(known.edit, this.textsOf(line))
    this.change(known.key, () => ({ line, edit, added: line }))
  }

  /** What was found can be found out again, unless the user has changed it. */
  get draft(): LineDraft<Line> | undefined {
    const { held, source } = this
    const isChanged = held.some((each) => each.added || each.isDeleted || isTyped(each))
    return isChanged ? { held, source } : undefined
  }

  restore({ held, source }: LineDraft<Line>): void {
    this.held = held
    this.source = source
    this.take(renew)
    this.changed()
  }

  clear(): void {
    this.source = 0
    this.hold([])
  }

  private hold(held: Held<Line>[]): void {
    this.held = held
    this.changed()
  }

  private change(key: string, change: (held: Held<Line>) => Partial<Held<Line>>): void {
    this.hold(this.held.map((each) => (each.key === key ? { ...each, ...change(each) } : each)))
  }

  private idOf = (line: Line): string => String(this.options.id(line))

  /** All that can be entered of a line. */
  private textsOf(line: Line): Texts {
    const { title, columns } = this.options
    const entered = typeof title === 'object' ? [title, ...columns] : columns
    return Object.fromEntries(entered.map(({ name }) => [name, textIn(line, name)]))
  }

  /** What people call a line. */
  private nameOf(held: Held<Line>): string {
    const { title } = this.options
    const line = asSeen(held)
    const box = document.createElement('div')
    render(typeof title === 'function' ? title(line) : textIn(line, title.name), box)
    return box.textContent.trim()
  }

  /**
   * Finds each line among those that are held. One whose name is typed gets its id from the server: until then it goes by
   * its name, as it is or as it was sent.
   */
  private match(lines: Line[]): { line: Line; known: Held<Line> | undefined }[] {
    const { title } = this.options
    const left = new Set(this.held)
    const isCalled = (line: Line, { isFound, edit }: Held<Line>) =>
      typeof title === 'object' &&
      !isFound &&
      [valuesOf(edit), ...edit.inDoubt].some(
        (each) => each[title.name] === textIn(line, title.name),
      )
    return lines.map((line) => {
      const id = this.idOf(line)
      const known =
        [...left].find((each) => this.idOf(each.line) === id) ??
        [...left].find((each) => isCalled(line, each))
      if (known) left.delete(known)
      return { line, known }
    })
  }

  private find(lines: Line[], take: (known: Held<Line>, now: Texts) => Edit): void {
    const matched = this.match(lines)
    const found = matched.map(({ line, known }, index): Held<Line> => {
      const now = this.textsOf(line)
      // The server may have the like of a line twice.
      const key = `${this.idOf(line)} ${index}`
      if (!known) return { key, line, edit: unedited(now), isFound: true }
      // Once it is stored, it is like all others.
      const added = this.stored ? undefined : known.added
      return { ...known, line, edit: take(known, now), isFound: true, added }
    })
    const others = this.held
      .filter((each) => !matched.some(({ known }) => known === each))
      // What was typed waits for its line to be read again. On a record it stands there until the user hears that it is gone.
      .filter((each) => each.added || each.isDeleted || isTyped(each))
      .map((each) => {
        const { added: line } = each
        const rest = line && { line, edit: take(each, this.textsOf(line)) }
        return { ...each, ...rest, isFound: !!this.stored && each.isFound && isTyped(each) }
      })
    this.hold([...found, ...others])
  }

  /** Another reading takes the place of the one before, but not of what was entered. */
  private recount = (held: Held<Line>, now: Texts): Edit => {
    const { edit, key } = held
    const isKept = (name: string) =>
      name in edit.typed || (this.entered?.key === key && this.entered.name === name)
    const kept = Object.entries(edit.stored).filter(([name]) => isKept(name))
    return { ...edit, stored: { ...now, ...Object.fromEntries(kept) } }
  }

  private enter(key: string, name: string): void {
    this.entered = { key, name }
    this.change(key, (held) => {
      const isDoubtful = this.inDoubt(held).some((column) => column.name === name)
      // Whoever goes there has seen what is in doubt.
      const seen = isDoubtful && { [name]: textIn(held.line, name) }
      return { edit: { ...held.edit, stored: { ...held.edit.stored, ...seen } } }
    })
  }

  private leave(key: string): void {
    this.entered = undefined
    if (this.stored) return
    this.change(key, (held) => ({ edit: this.recount(held, this.textsOf(held.line)) }))
  }

  private type(key: string, name: string, text: string): void {
    this.change(key, ({ edit }) => ({ edit: enter(edit, { [name]: text }) }))
  }

  get news(): string[] {
    const { title, columns } = this.options
    const matched = this.match(this.stored ?? [])
    return this.held.flatMap((each) => {
      const name = this.nameOf(each)
      const now = matched.find(({ known }) => known === each)?.line
      if (!now) {
        if (each.isDeleted || each.added) return []
        return t(isTyped(each) ? 'lineForm.isGoneWithEntry' : 'lineForm.isGone', { name })
      }
      const changes = newsIn(each.edit, this.textsOf(now))
      const titles = typeof title === 'object' ? [{ ...title, title: title.label(now) }] : []
      return [...titles, ...columns]
        .filter((column) => changes.includes(column.name))
        .map((column) => `${name}${comma()}${fact(column.title, textIn(now, column.name))}`)
        .map((change) => (each.isDeleted ? t('lineForm.isDeletedHere', { change }) : change))
    })
  }

  /** Counts that were entered before another one was found: nobody knows which of the two holds. */
  private inDoubt({ edit, line }: Held<Line>): LineColumn<Line>[] {
    if (this.stored) return []
    const changes = newsIn(edit, this.textsOf(line))
    return this.options.columns.filter(
      ({ name, kind }) => kind === 'count' && changes.includes(name),
    )
  }

  doubts(): string[] {
    const lines = this.held.filter(isShown).flatMap((each) =>
      this.inDoubt(each).flatMap(({ name, title }) => {
        const count = textIn(each.line, name) || '0'
        if (each.told?.[name] === count) return []
        each.told = { ...each.told, [name]: count }
        const typed = valuesOf(each.edit)[name] || '0'
        return t('lineForm.doubt', { name: this.nameOf(each), title, typed, count })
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
      <ul class="entry-lines" @keydown=${this.onKey}>
        ${repeat(this.held.filter(isShown), ({ key }) => key, this.row)}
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

  private row = (held: Held<Line>): TemplateResult => {
    const { facts = [], columns, title, deletesAll } = this.options
    const line = asSeen(held)
    const canDelete = deletesAll || !held.isFound
    const doubts = this.inDoubt(held)
    const css = [doubts.length ? 'in-doubt' : '', typeof title === 'object' ? 'named' : '']
    return html`<li class=${css.join(' ')}>
      <h3>
        ${
          typeof title === 'function'
            ? html`<span>${title(line)}</span>`
            : this.titleInput(held, line, title)
        }
        ${
          canDelete
            ? html`<button
                type="button"
                aria-label=${t('common.btnDelete')}
                @click=${() => this.remove(held)}
              >${icon('trash')}</button>`
            : nothing
        }
      </h3>
      <div>
        ${facts.map((fact) => shown(fact, fact.value(line)))}
        ${columns.map((column) => this.input(held, line, column))}
      </div>
      ${doubts.map(
        ({ name, title }) =>
          html`<p>${t('lineForm.isInDoubt', { title, count: textIn(held.line, name) || 0 })}</p>`,
      )}
    </li>`
  }

  private titleInput({ key }: Held<Line>, line: Line, { name, label, hint }: TypedTitle<Line>) {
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

  private input({ key }: Held<Line>, line: Line, column: LineColumn<Line>): TemplateResult {
    const { name, title, kind, required, min = nothing, limit } = column
    const text = textIn(line, name)
    const put = (value: string) => this.type(key, name, value)
    const refuseTooMuch = async ({ target }: Event) => {
      const field = target as HTMLInputElement
      if (!limit || !(Number(field.value) > limit.of(line))) return
      put('')
      await alert(limit.text)
      field.focus()
    }
    const enter = (event: Event) => {
      this.enter(key, name)
      selectWhole(event)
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
        .value=${live(text)}
        @focus=${enter}
        @blur=${() => this.leave(key)}
        @mousedown=${selectWhole}
        @mouseup=${selectWhole}
        @input=${({ target }: Event) => put((target as HTMLInputElement).value)}
        @change=${refuseTooMuch}
      />
    </label>`
  }

  /** Past the bins, where a number that is typed next would be lost. Backwards the keys reach them, too. */
  private onKey = (event: KeyboardEvent): void => {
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

  private add = async (): Promise<void> => {
    for (const line of await this.options.adding!.choose()) {
      const id = this.idOf(line)
      const before = this.held.find((each) => this.idOf(each.line) === id)
      if (before && isShown(before)) {
        if (!before.isFound) this.know(line)
        continue
      }
      const others = this.held.filter((each) => each !== before)
      const texts = this.textsOf(line)
      // One that was deleted may still be stored.
      const added = before?.isDeleted
        ? { ...before, edit: enter(before.edit, texts), isDeleted: false }
        : { key: id, line, edit: unedited(texts) }
      this.held = [...others, { ...added, added: line }]
    }
    this.changed()
  }

  private async remove(held: Held<Line>): Promise<void> {
    const { askDelete } = this.options
    if (askDelete !== false || isTyped(held)) {
      const question = [askDelete || t('common.msgConfirmDelete'), this.nameOf(held)].filter(
        Boolean,
      )
      if (!(await confirm(question, { title: t('common.msgTitle'), danger: true }))) return
    }
    const { key } = held
    // What was added may be stored by a save without an answer.
    const mayBeStored = ({ isFound, edit }: Held<Line>) => isFound || edit.inDoubt.length > 0
    this.held = this.held.filter((each) => each.key !== key || mayBeStored(each))
    this.change(key, ({ edit }) => ({
      edit: { ...edit, typed: {} },
      added: undefined,
      isDeleted: true,
    }))
  }
}

/** Nothing stands where a number can't be worked out, as while a price is being typed. */
const shown = <Line>({ title, kind }: LineFact<Line>, value: unknown): TemplateResult => {
  const number = Number(value)
  const isWrong = kind && Number.isNaN(number)
  const text = isWrong ? '–' : kind === 'amount' ? toFixed(number, 2) : value
  return html`<span>${title}<b>${text}</b></span>`
}
