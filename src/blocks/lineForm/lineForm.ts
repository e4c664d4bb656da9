import type { FormPart } from '#blocks/recordScreen'
import type { TemplateResult } from '#kit'
import { hashCode, unedited } from '#runtime'
import { isTyped, type LineOptions, LineRows, type Row } from './lineRows'

interface LineFormOptions<Line> extends LineOptions<Line> {
  /** What is sent of the lines. */
  fields: (lines: Line[]) => object
}

interface LineDraft<Line> {
  rows: Row<Line>[]
  source: number
}

/**
 * Lines that are found out, for example by a reading, or added by hand. What is typed in them outlasts the next reading; a
 * count, until another one is found in its line.
 */
export class LineForm<Line extends object> implements FormPart {
  private readonly rows: LineRows<Line>
  /** What the lines were found out from. */
  private source = 0

  constructor(private readonly options: LineFormOptions<Line>) {
    this.rows = new LineRows(options)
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
    const before = this.rows.all
    const { found, others } = this.rows.match(lines)
    this.rows.hold([
      // Whoever has deleted a line, it is there when it is found again.
      ...found.map((row) => ({ ...this.recount(row, before), isDeleted: false })),
      // What was typed waits for its line to be found again.
      ...others
        .filter((row) => row.added || isTyped(row))
        .map((row) => this.rows.renew({ ...row, found: undefined })),
    ])
  }

  /** Without the counts that were typed in the place of another one than was found now. */
  private recount(row: Row<Line>, before: Row<Line>[]): Row<Line> {
    const { stored, typed } = row.edit
    const known = before.find(({ key }) => key === row.key)?.edit.stored
    const counts = this.options.columns.filter(({ kind }) => kind === 'count')
    const isOver = (name: string) =>
      counts.some((column) => column.name === name) && known?.[name] !== stored[name]
    const kept = Object.entries(typed).filter(([name]) => !isOver(name))
    return { ...row, edit: { stored, typed: Object.fromEntries(kept) } }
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
    const { rows, source } = this
    return rows.isChanged ? { rows: rows.all, source } : undefined
  }

  restore({ rows, source }: LineDraft<Line>): void {
    this.source = source
    this.rows.hold(rows)
  }
}
