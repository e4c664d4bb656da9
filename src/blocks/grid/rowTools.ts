// What can be done with one row: buttons that stand still at the lower edge, however often the row is moved by them.
import { html, icon, nothing, render, type TemplateResult } from '#kit'
import { t } from '#runtime'

export class RowTools<Row> {
  row: Row | undefined
  private readonly bar = document.createElement('div')

  constructor(
    private readonly title: (row: Row) => string,
    private readonly actions: (row: Row) => TemplateResult | typeof nothing,
    private readonly move: (row: Row, by: -1 | 1) => void,
  ) {
    this.bar.className = 'row-tools'
    document.querySelector('main')!.after(this.bar)
  }

  /** Who chose a row by the keyboard goes on from there. */
  focus(): void {
    this.bar.querySelector('button')?.focus({ preventScroll: true })
  }

  draw(): void {
    const { row, bar } = this
    bar.hidden = !row
    const mover = (by: -1 | 1) =>
      html`<button type="button" class="btn btn-small" @click=${() => this.move(row!, by)}>
        ${icon(by < 0 ? 'arrow-up' : 'arrow-down', 18)}${by < 0 ? t('grid.up') : t('grid.down')}
      </button>`
    render(
      row ? html`<h3>${this.title(row)}</h3>${mover(-1)}${mover(1)}${this.actions(row)}` : nothing,
      bar,
    )
  }
}
