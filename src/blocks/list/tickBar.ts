// The bar below a list whose rows can be ticked: all, none, and what can be done with the ticked ones.
import { alert, html, live, nothing, render, type TemplateResult } from '#kit'
import { keepWithPage, keptWithPage, t } from '#runtime'

interface BatchAction<T> {
  text: string
  id?: string
  /** It is there once so many are ticked. */
  from?: number
  /** Gets the ticked records of the tab in view; there is at least one. */
  tap: (records: T[], button: HTMLElement) => unknown
}

export interface Ticks<T> {
  /** Name of the tick boxes. */
  name: string
  value: (record: T) => string | number
  /** Which records can be ticked; all unless told otherwise. Ticks last while lists load again, as long as this holds. */
  can?: (record: T) => boolean
  actions: BatchAction<T>[]
  /** Shown beside the number of ticked records, for example what they cost. */
  sum?: (records: T[]) => string
  /** Said when an action is tapped with nothing ticked. */
  nothingTicked: string
}

const KEY = 'ticked'

export class TickBar<T extends object> {
  private readonly bar = document.createElement('div')
  private readonly ticked = new Set(keptWithPage<string[]>(KEY))

  constructor(
    private readonly ticks: Ticks<T>,
    /** The tab in view, with its rows; none while these are old. While they are renewed, some may be decided on already. */
    private readonly offered: () => { tab: number; rows: T[]; isRenewing: boolean },
    private readonly redraw: () => void,
  ) {
    this.bar.className = 'actions tick-bar'
    document.querySelector('main')!.after(this.bar)
    this.draw()
  }

  get records(): T[] {
    const { tab, rows } = this.offered()
    return rows.filter((record) => this.can(record) && this.ticked.has(this.key(record, tab)))
  }

  private can = (record: T): boolean => this.ticks.can?.(record) ?? true
  /** A record that has gone over to another tab, since it was decided on, isn't ticked there. */
  private key = (record: T, tab: number): string => `${tab}/${this.ticks.value(record)}`

  /** The tick box of one of a tab's rows. */
  box(record: T, rows: T[], tab: number): TemplateResult | typeof nothing {
    const { name, value } = this.ticks
    // The texts of all rows begin at the same place.
    if (!this.can(record)) return rows.some(this.can) ? html`<span class="tick"></span>` : nothing
    const onChange = ({ target }: Event) => {
      this.set([record], tab, (target as HTMLInputElement).checked)
      this.draw()
    }
    return html`<label class="tick"
      ><input
        type="checkbox"
        name=${name}
        aria-label=${t('list.tick')}
        value=${value(record)}
        .checked=${live(this.ticked.has(this.key(record, tab)))}
        @change=${onChange}
    /></label>`
  }

  private set(records: T[], tab: number, isTicked: boolean): void {
    for (const record of records) {
      const key = this.key(record, tab)
      if (isTicked) this.ticked.add(key)
      else this.ticked.delete(key)
    }
    keepWithPage(KEY, [...this.ticked])
  }

  setAll(isTicked: boolean): void {
    const { tab, rows } = this.offered()
    this.set(rows.filter(this.can), tab, isTicked)
    this.redraw()
  }

  draw(): void {
    const { rows, isRenewing } = this.offered()
    this.bar.hidden = !rows.some(this.can)
    const { actions, sum, nothingTicked } = this.ticks
    const records = this.records
    const tap = (action: BatchAction<T>, { currentTarget }: Event) => {
      // What could be ticked a while ago may not hold any more.
      const ticked = this.records
      if (ticked.length) action.tap(ticked, currentTarget as HTMLElement)
      else alert(nothingTicked)
    }
    render(
      html`<div>
          <button
            type="button"
            class="btn btn-small"
            id="bntCheckedAll"
            ?disabled=${isRenewing}
            @click=${() => this.setAll(true)}
          >
            ${t('list.all')}
          </button>
          <button
            type="button"
            class="btn btn-small"
            id="bntUnCheckedAll"
            ?hidden=${!records.length}
            @click=${() => this.setAll(false)}
          >
            ${t('list.none')}
          </button>
          <p ?hidden=${!records.length}>
            ${t(sum ? 'list.tickedSum' : 'list.ticked', { count: records.length })}<b>${sum?.(records)}</b>
          </p>
        </div>
        ${actions.map(
          (action, index) =>
            html`<button
              type="button"
              class="btn ${index === actions.length - 1 ? 'btn-primary' : ''}"
              id=${action.id ?? nothing}
              ?hidden=${records.length < (action.from ?? 0)}
              ?disabled=${isRenewing}
              @click=${(event: Event) => tap(action, event)}
            >${action.text}</button>`,
        )}`,
      this.bar,
    )
  }
}
