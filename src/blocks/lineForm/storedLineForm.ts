import type { FormPart } from '#blocks/recordScreen'
import type { TemplateResult } from '#kit'
import { mayBeStored } from '#runtime'
import { isTyped, type LineOptions, LineRows, type Row } from './lineRows'

interface StoredLine<Line> {
  line: Line
  /** What becomes of it with the next save. */
  state: 'added' | 'kept' | 'deleted'
}

interface StoredLineFormOptions<Line> extends LineOptions<Line> {
  /** What is sent of the lines. */
  fields: (all: StoredLine<Line>[]) => object
}

/**
 * Lines that the server has, as a part of a record. They are loaded again with it: what nobody has touched here is as others
 * have left it.
 */
export class StoredLineForm<Line extends object> implements FormPart {
  private readonly rows: LineRows<Line>
  private stored: Line[] = []

  constructor(private readonly options: StoredLineFormOptions<Line>) {
    this.rows = new LineRows(options)
  }

  /** As the user has left them. */
  get lines(): Line[] {
    return this.rows.lines
  }

  /** With those that the user has deleted. */
  get all(): StoredLine<Line>[] {
    return this.rows.all.map((row) => ({
      line: this.rows.lineOf(row),
      state: row.isDeleted ? 'deleted' : row.found ? 'kept' : 'added',
    }))
  }

  /** The form takes them up with the rest of the record. */
  load(lines: Line[]): void {
    this.stored = lines
  }

  take(): void {
    // After a save without an answer the same has to go out again.
    if (this.rows.all.length && mayBeStored()) return
    const { found, others } = this.rows.match(this.stored)
    this.rows.hold([
      ...found.map((row) => ({ ...row, added: undefined })),
      // Others may have deleted a line in which something was typed here: it is added again then.
      ...others
        .filter((row) => row.added || isTyped(row))
        .map((row) => ({ ...row, found: undefined, added: row.found ?? row.added })),
    ])
  }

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
    return this.options.fields(this.all)
  }

  get draft(): Row<Line>[] | undefined {
    return this.rows.isChanged ? this.rows.all : undefined
  }

  restore(rows: Row<Line>[]): void {
    this.rows.hold(rows)
    this.take()
  }
}
