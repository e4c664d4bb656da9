import type { FormPart } from '#blocks/recordScreen'
import type { TemplateResult } from '#kit'
import { hashCode, type Texts, t, unedited, valuesOf } from '#runtime'
import { isTyped, type LineColumn, type LineOptions, LineRows, type Row } from './lineRows'

interface LineFormOptions<Line> extends LineOptions<Line> {
  /** What is sent of the lines. */
  fields: (lines: Line[]) => object
}

interface LineDraft<Line> {
  rows: Row<Line>[]
  source: number
  seen: Texts
}

const fieldOf = ({ key }: Row<object>, name: string) => `${name} ${key}`

/**
 * Lines that are found out, for example by a reading, or added by hand. What is typed in them outlasts the next reading. A
 * count that was typed before another one was found is marked, and told once before the lines are saved.
 */
export class LineForm<Line extends object> implements FormPart {
  private readonly rows: LineRows<Line>
  /** What the lines were found out from. */
  private source = 0
  /** What was found of each field when the user last went there. */
  private seen: Texts = {}
  /** The field that the user is in. */
  private entered: { key: string; name: string } | undefined
  /** What was found otherwise, as the user has been told: whoever saves again means what was typed. */
  private readonly told: Texts = {}

  constructor(private readonly options: LineFormOptions<Line>) {
    this.rows = new LineRows(options, {
      marks: (row) =>
        this.inDoubt(row).map(({ name, title }) =>
          t('lineForm.isInDoubt', { title, count: row.edit.stored[name] || 0 }),
        ),
      enter: (row, name) => {
        this.entered = { key: row.key, name }
        this.seen = { ...this.seen, [fieldOf(row, name)]: row.edit.stored[name] }
        this.rows.changed()
      },
      leave: this.leave,
    })
  }

  /** As the user has left them. */
  get lines(): Line[] {
    return this.rows.lines
  }

  /**
   * Takes lines that come from something else, like a reading, in the place of those that came before. As long as that
   * `source` is the same, for example after the page was loaded again, nothing changes.
   */
  give(lines: Line[], source: unknown = lines): void {
    const mark = hashCode(JSON.stringify(source) ?? '')
    if (mark === this.source) return
    this.source = mark
    const { entered, enteredRow } = this
    const { found, others } = this.rows.match(lines)
    this.rows.hold([
      // Whoever has deleted a line, it is there when it is found again.
      ...found.map((row) => ({ ...row, isDeleted: false })),
      // What was typed waits for its line to be found again.
      ...others
        .filter((row) => row.added || isTyped(row))
        .map((row) => this.rows.renew({ ...row, found: undefined })),
    ])
    // Nothing changes under the finger.
    if (entered && enteredRow) {
      this.rows.type(entered.key, entered.name, valuesOf(enteredRow.edit)[entered.name] ?? '')
    }
  }

  /** What was given is done with: what was typed for it doesn't concern what comes next. */
  forgetTyped(): void {
    this.rows.hold(
      this.rows.shown.map((row) => (row.added ? row : { ...row, edit: unedited(row.edit.stored) })),
    )
  }

  /** Whether the user has added lines. They may depend on what was chosen elsewhere, like a storage. */
  get hasAdded(): boolean {
    return this.rows.hasAdded
  }

  view(): TemplateResult {
    return this.rows.view()
  }

  begin(changed: () => void): void {
    this.rows.changed = changed
  }

  get fields(): object {
    return this.options.fields(this.lines)
  }

  /** What was found can be found out again, unless the user has changed it. */
  get draft(): LineDraft<Line> | undefined {
    const { rows, source, seen } = this
    return rows.isChanged ? { rows: rows.all, source, seen } : undefined
  }

  restore({ rows, source, seen }: LineDraft<Line>): void {
    this.source = source
    this.seen = seen
    this.rows.hold(rows)
  }

  doubts(): string[] {
    const lines = this.rows.shown.flatMap((row) =>
      this.inDoubt(row).flatMap(({ name, title }) => {
        const [typed, count] = [row.edit.typed[name] || '0', row.edit.stored[name] || '0']
        const field = fieldOf(row, name)
        if (this.told[field] === count) return []
        this.told[field] = count
        return t('lineForm.doubt', { name: this.rows.nameOf(row), title, typed, count })
      }),
    )
    return lines.length ? [t('lineForm.msgInDoubt'), ...lines] : []
  }

  /** Counts that were typed before another one was found: nobody knows which of the two holds. */
  private inDoubt(row: Row<Line>): LineColumn<Line>[] {
    const { typed, stored } = row.edit
    return this.options.columns.filter(
      ({ name, kind }) =>
        kind === 'count' && name in typed && this.seen[fieldOf(row, name)] !== stored[name],
    )
  }

  private get enteredRow(): Row<Line> | undefined {
    return this.rows.all.find(({ key }) => key === this.entered?.key)
  }

  private leave = (): void => {
    const { entered, enteredRow: row } = this
    this.entered = undefined
    if (!entered || !row) return
    const { key, name } = entered
    const isOnlySeen = row.edit.typed[name] === this.seen[fieldOf(row, name)]
    if (isOnlySeen) this.rows.type(key, name, row.edit.stored[name] ?? '')
  }
}
