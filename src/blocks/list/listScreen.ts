// A screen that is a list of records: pages, tabs by state, a query panel, actions of a row, ticked rows.
//
// What its rows show grows old, and each way to renew them has its occasion:
//
// | occasion                                     | call           | what stands there                       |
// | -------------------------------------------- | -------------- | --------------------------------------- |
// | something was done with records, or refused  | `refresh`      | stays in its place, as it is by now     |
// | a deletion; news, on the way back to here    | none is needed | the same                                |
// | somebody agrees to counts or money of theirs | `asSeen`       | the same                                |
// | something else is asked for                  | `held.ask`     | goes; the list begins at its first page |
// | a payment has been heard of                  | `lookAgain`    | the same; nobody hears of a failure     |
// | the screen itself knows more about them      | `redraw`       | is drawn again                          |
import { asSeen, type Facts } from '#blocks/decision'
import { confirm, html, nothing, render, swipeRow, type TemplateResult, tabs } from '#kit'
import {
  type Answer,
  type IsAsSeen,
  keepWithPage,
  keptPlace,
  keptWithPage,
  PagedList,
  type PagedListOptions,
  t,
} from '#runtime'
import { HeldQuery, type QueryOptions } from './heldQuery'
import type { Query } from './query'
import { type Deletion, deleteAction, type RowAction, swipeItem } from './rowActions'
import { TickBar, type Ticks } from './tickBar'

type Fields = Record<string, unknown>

const TAB = 'tab'

export interface ListTab {
  text: string
  /** What is sent for this tab, for example `{ checkState: 0 }`. */
  params?: Fields
  /** The id of its badge, which shows how many records the tab has altogether. */
  badge?: string
  /** What the badge shows where the server counts for itself; `redraw` shows a count that came later. */
  count?: () => number
  /** Part of the ids of its elements, as in `ulUnCheckListBox` and `pullrefreshUnCheck`. */
  name?: string
}

type Key<T> = (record: T) => string | number

/**
 * What a record is known by: it keeps its row when the list loads again, and never has two. That is its `id`, unless told
 * otherwise.
 */
type Keyed<T> = T extends { id: string | number } ? { key?: Key<T> } : { key: Key<T> }

export type ListScreenOptions<T> = Options<T> & Keyed<T>

/**
 * The `key` of records that have no number of their own, and never change: two that say part of the same are two all the
 * same. Of two that say all the same, one at the end of a page and one at the beginning of the next, only one is shown:
 * nothing tells them from a record that comes again because newer ones have pushed it on.
 */
export const byContent = (record: object): string => JSON.stringify(record)

interface Options<T> extends QueryOptions {
  /** The call that answers the pages. */
  url: string
  type?: PagedListOptions<T>['type']
  pageSize?: number
  isWhole?: PagedListOptions<T>['isWhole']
  /**
   * What is sent with every page besides the tab's fields and the query; later ones win. A function gets the query and
   * answers all that is sent.
   */
  params?: Fields | ((query: Query, tab: ListTab) => Fields)
  tabs?: ListTab[]
  /** The place of the tab to begin with, where the address names one; the way back leads to the one that was left. */
  firstTab?: number
  /** What rows below each other can have in common, like their day: it stands above the first of them. */
  group?: (record: T) => string
  /** The content of a row: a block with title and notes, then perhaps one of class `side`. */
  row: (record: T) => TemplateResult
  /** Rows that stand out among the others; `good` are those that are done with. */
  isMarked?: (record: T) => boolean | 'good'
  /** The address that a tap on the row opens. */
  open?: (record: T) => string | undefined
  /** What a swipe uncovers. */
  actions?: (record: T) => RowAction[]
  /** Adds a swipe action that asks, then deletes. */
  deletion?: Deletion<T>
  ticks?: Ticks<T>
  /** The counts and sums of a record to which somebody agrees who approves or pays it: for `asSeen`. */
  agreedTo?: (record: T) => Facts
  /**
   * Nothing is loaded until the user asks for something, or pulls the list down: this stands there, and says so. Each tab
   * is loaded by itself. For lists that cost the server much.
   */
  waits?: string
  /** What an empty list says. */
  empty?: string
  /** What stands above the rows, as their first page tells it. */
  head?: (answer: Answer) => TemplateResult | typeof nothing
  /**
   * Sees each answer before its rows are shown, for counts and side values. Once something else is asked for, it gets an
   * empty one, as page 0: what was told before is no answer to it.
   */
  onAnswer?: (answer: Answer, tab: ListTab, page: number) => void
  /** Where the list stands; the whole screen unless told otherwise. */
  box?: HTMLElement
}

interface View<T> {
  tab: ListTab
  /** Says what is asked for; a tap changes it. */
  heading: HTMLElement
  list: PagedList<T>
  /** Its first page has been answered, or is on its way. */
  isLoaded: boolean
  scrolled: number
}

/** Loads its first tab at once, the others when they are first looked at. */
export class ListScreen<T extends object> {
  private readonly bar = document.createElement('div')
  private readonly head = document.createElement('div')
  private readonly views: View<T>[]
  private active = 0
  readonly held: HeldQuery
  private readonly ticks?: TickBar<T>
  private readonly returnToPlace = keptPlace()

  constructor(private readonly options: ListScreenOptions<T> | (Options<T> & { key: Key<T> })) {
    const { box = document.querySelector('main')!, lacks, ticks } = options
    this.held = new HeldQuery(options, this.askAnew)
    if (options.tabs) {
      this.bar.className = 'tabs'
      box.append(this.bar)
    }
    if (options.head) box.append(this.head)
    const { firstTab = 0, tabs: all = [{ text: '' }] } = options
    const open = keptWithPage<number>(TAB) ?? firstTab
    this.active = all[open] ? open : 0
    this.views = all.map((tab, index) => this.makeView(tab, index, box))
    if (options.tabs) {
      this.drawTabs()
      tabs(this.bar, (_, index) => this.show(index))
    }
    if (ticks) {
      const offered = () => {
        const { isOld, isRenewing, rows } = this.views[this.active]!.list
        return { tab: this.active, rows: isOld ? [] : rows, isRenewing }
      }
      this.ticks = new TickBar(ticks, offered, this.redraw)
    }
    window.addEventListener('reloadList', this.refresh)
    this.tellAsked()
    const isReady = lacks ? !lacks(this.held.query) : this.held.isSearched
    if (options.waits && !isReady) this.views[this.active]!.list.wait(options.waits)
    else this.startAll()
  }

  /** The records of the tab in view. */
  get records(): T[] {
    return this.views[this.active]!.list.rows
  }

  /** Whether the server has told what the tab in view holds, be it nothing. */
  get isAnswered(): boolean {
    return this.views[this.active]!.list.page > 0
  }

  /** After something was done with the ticked records. */
  untick = (): void => this.ticks?.setAll(false)

  /**
   * Loads all again that was loaded, in its place: records may stand far down, or belong to another tab by now. What was
   * done is done all the same when that fails, so it says that only the list is old. Answers whether it is up to date now.
   */
  refresh = async (): Promise<boolean> => {
    const loaded = this.views.filter(({ isLoaded }) => isLoaded)
    const renewed = Promise.all(loaded.map(({ list }) => list.refresh()))
    this.ticks?.draw()
    const failure = (await renewed).find(Boolean)
    if (!failure) return this.isAnswered
    const goesOn = await confirm([t('list.msgOld'), failure], { ok: t('list.btnRenew') })
    return goesOn && this.refresh()
  }

  /** The same unasked, as before a decision, for the tab in view: when it fails, nobody hears of it, and the rows stay. */
  lookAgain = (): Promise<unknown> => this.views[this.active]!.list.lookAgain()

  /** Draws the rows again after their records have changed. */
  redraw = (): void => {
    if (this.options.tabs) this.drawTabs()
    for (const { list, isLoaded } of this.views) if (isLoaded) list.redraw()
  }

  /** For a `save` by which somebody agrees to what these records say. One that is gone by now stops nobody. */
  asSeen = (...records: T[]): IsAsSeen => {
    const { agreedTo = () => [] } = this.options
    const { list } = this.views[this.active]!
    let shown = records
    return asSeen(
      () => shown.flatMap(agreedTo),
      async () => {
        await this.lookAgain()
        const now = new Map(list.rows.map((row) => [this.key(row), row]))
        shown = records.map((record) => now.get(this.key(record)) ?? record)
      },
    )
  }

  /** What the server is sent for a file of the tab in view: what stands in the query panel. */
  get sentForFile(): Fields {
    return this.paramsOf(this.views[this.active]!.tab, this.held.entered)
  }

  private key = (record: T): unknown => {
    const { key = ({ id }: { id?: unknown }) => id } = this.options as { key?: Key<T> }
    const own = key(record)
    // Two calls can tell of one number as number and as text.
    return typeof own === 'number' ? String(own) : own
  }

  private makeView(tab: ListTab, index: number, box: Element): View<T> {
    const { url, type, pageSize, isWhole, empty, onAnswer } = this.options
    const name = tab.name ?? ''
    const area = document.createElement('section')
    area.id = `pullrefresh${name}`
    area.className = 'list-area'
    if (this.options.tabs) area.dataset.tabContent = ''
    area.hidden = index !== this.active
    const heading = document.createElement('button')
    heading.type = 'button'
    heading.className = 'list-asked'
    heading.onclick = this.held.open
    const rows = document.createElement('ul')
    rows.id = `ul${name}ListBox`
    rows.className = 'list'
    area.append(heading, rows)
    box.append(area)
    swipeRow(rows)
    const list: PagedList<T> = new PagedList<T>({
      url,
      type,
      pageSize,
      isWhole,
      empty,
      area,
      box: rows,
      key: this.key,
      row: (record, place) =>
        html`${this.groupHead(record, list.rows[place - 1])}${this.drawRow(record, list.rows, index)}`,
      params: () => this.paramsOf(tab),
      lacks: () => this.options.lacks?.(this.held.query),
      onAnswer: (answer, page) => {
        // It may have been pulled down.
        view.isLoaded = true
        if (page === 1) this.drawHead(answer)
        onAnswer?.(answer, tab, page)
      },
      onShown: (records) => {
        if (this.held.learn(records)) this.tellAsked()
        if (this.options.tabs?.some(({ badge }) => badge)) this.drawTabs()
        this.ticks?.draw()
        if (records.length) this.returnToPlace()
      },
    })
    // Old rows let a tap through.
    area.addEventListener('click', () => list.isOld && this.refresh())
    const view: View<T> = { tab, heading, list, isLoaded: false, scrolled: 0 }
    return view
  }

  private paramsOf(tab: ListTab, query = this.held.query): Fields {
    const { params } = this.options
    const sent = this.held.sent(query)
    return typeof params === 'function' ? params(sent, tab) : { ...params, ...tab.params, ...sent }
  }

  private start(index: number): Promise<void> {
    const view = this.views[index]!
    view.isLoaded = true
    return view.list.restart()
  }

  /** The first tab often says how many records wait in it, also while another one is in view. */
  private startAll = (): Promise<unknown> =>
    Promise.all([...new Set([0, this.active])].map((index) => this.start(index)))

  private askAnew = (): Promise<unknown> => {
    scrollTo(0, 0)
    this.tellAsked()
    // Neither the rows nor what was told beside them are an answer to it.
    this.drawHead()
    for (const view of this.views) {
      this.options.onAnswer?.({ state: 0, data: undefined }, view.tab, 0)
      view.list.clear()
      view.isLoaded = false
    }
    return this.startAll()
  }

  private tellAsked(): void {
    for (const { heading } of this.views) render(this.held.heading(), heading)
  }

  private show(index: number): void {
    this.views[this.active]!.scrolled = scrollY
    this.active = index
    keepWithPage(TAB, index)
    const { isLoaded, scrolled, list } = this.views[index]!
    scrollTo(0, scrolled)
    if (isLoaded) list.fill()
    else if (this.options.waits) {
      list.wait(this.held.isSearched ? t('list.msgPullDown') : this.options.waits)
    } else this.start(index)
    this.ticks?.draw()
  }

  private drawTabs(): void {
    const badge = ({ tab, list: { entityCount } }: View<T>) => {
      const count = tab.count?.() ?? entityCount
      return html`<i class="badge" id=${tab.badge!} ?hidden=${!(count > 0)}>${count}</i>`
    }
    render(
      this.views.map(
        (view, index) =>
          html`<button type="button" class="tab ${index === this.active ? 'active' : ''}">
            ${view.tab.text} ${view.tab.badge ? badge(view) : nothing}
          </button>`,
      ),
      this.bar,
    )
  }

  private drawHead(answer?: Answer): void {
    const head = (answer && this.options.head?.(answer)) ?? nothing
    this.head.className = head === nothing ? '' : 'card'
    render(head, this.head)
  }

  private groupHead(record: T, before: T | undefined): TemplateResult | typeof nothing {
    const { group } = this.options
    const name = group?.(record)
    return !name || (before && group!(before) === name)
      ? nothing
      : html`<li class="list-group">${name}</li>`
  }

  private drawRow(record: T, rows: T[], tab: number): TemplateResult {
    const { row, isMarked, open, actions, deletion } = this.options
    const offered = [...(actions?.(record) ?? [])]
    if (deletion && (deletion.can?.(record) ?? true)) {
      const after = () => {
        this.views[tab]!.list.remove(record)
        this.refresh()
      }
      offered.push(deleteAction(record, deletion, after, this.refresh))
    }
    const mark = isMarked?.(record)
    const css = mark === 'good' ? 'marked-good' : mark ? 'marked' : ''
    const item = html`<div class="list-item ${css}" url=${open?.(record) ?? nothing}>
      ${this.ticks?.box(record, rows, tab)}${row(record)}
    </div>`
    return swipeItem(item, offered)
  }
}
