// A long list under its letters. Only the rows around those in view are on the page: thousands open as fast as ten.
import {
  alert,
  html,
  letterBar,
  nothing,
  render,
  repeat,
  stateBox,
  swipeRow,
  type TemplateResult,
} from '#kit'
import {
  type Answer,
  keepWithPage,
  keptPlace,
  keptWithPage,
  requestQuietly,
  whenPutAway,
} from '#runtime'
import './letterList.css'

export interface LetterListOptions<T> {
  /** Where it stands; the page scrolls. */
  box: HTMLElement
  key: (record: T) => string | number
  /** A list item; every row has the same height. */
  row: (record: T) => TemplateResult
  /** Buttons that a swipe uncovers, if there are any for this record. */
  actions?: (record: T) => TemplateResult | typeof nothing
  /** Gives the list a search field, which looks for what is typed in this text. */
  text?: (record: T) => string
  placeholder?: string
  empty?: string
}

interface LoadOptions<T> {
  /** The rows stay until there are new ones. */
  isRefresh?: boolean
  /** Stands before the reason when the call fails. */
  failure?: string
  /** The records of an answer; its `data` unless told otherwise. */
  read?: (answer: Answer) => Records<T> | undefined
}

/** Records by letter, or a plain list. */
type Records<T> = Record<string, T[]> | T[]

type Group<T> = [letter: string, records: T[]]

const WORDS = 'words'

/** As in the style. */
const rowHeight = 64
const headHeight = 32

export class LetterList<T> {
  /** Runs when what is searched for isn't among the records: there may be others. */
  onNotFound = (): void => {}
  private groups: Group<T>[] = []
  /** What the search leaves of the groups. */
  private found: Group<T>[] = []
  private words = ''
  private state: TemplateResult | undefined
  private drawnAt = 0
  private loads = 0
  private readonly list = document.createElement('div')
  private readonly rows = document.createElement('div')
  private readonly searchField = document.createElement('input')
  private readonly returnToPlace = keptPlace()

  constructor(private readonly options: LetterListOptions<T>) {
    const { box, text } = options
    if (text) {
      box.append(this.makeSearchBar())
      // The way back leads to what was searched for, too.
      this.searchField.value = keptWithPage<string>(WORDS) ?? ''
      this.words = this.searchText.toLowerCase()
      whenPutAway(() => keepWithPage(WORDS, this.searchText))
    }
    this.list.className = 'letter-list'
    this.list.append(this.rows)
    box.append(this.list)
    swipeRow(this.rows)
    const follow = () => Math.abs(scrollY - this.drawnAt) > innerHeight / 2 && this.redraw()
    addEventListener('scroll', follow, { passive: true })
    addEventListener('resize', this.redraw)
    this.showState(stateBox('loading'))
  }

  /** All records in their order, whatever is searched for. */
  get records(): T[] {
    return this.groups.flatMap(([, records]) => records)
  }

  /** Records stand there, not a word that they are loading or couldn't be loaded. */
  get isShown(): boolean {
    return !this.state
  }

  /** What is typed in the search field. */
  get searchText(): string {
    return this.searchField.value.trim()
  }

  /** Searches as if the text were typed. */
  searchFor(text: string): void {
    this.searchField.value = text
    this.searchAgain()
  }

  /**
   * Shows what a call answers, or what went wrong and a way to try again. Of two loads only the later one counts:
   * the earlier one gives nothing.
   */
  async load(
    url: string,
    data: Record<string, unknown> = {},
    options: LoadOptions<T> = {},
  ): Promise<Answer | undefined> {
    const { isRefresh, failure = '', read } = options
    if (!isRefresh) this.showState(stateBox('loading'))
    const load = ++this.loads
    const answer = await requestQuietly(url, data)
    if (load !== this.loads) return undefined
    if (typeof answer !== 'string') {
      this.show(read ? read(answer) : answer.data)
      return answer
    }
    if (isRefresh) await alert(failure + answer)
    else this.showState(stateBox('failed', failure + answer, () => this.load(url, data, options)))
    return undefined
  }

  show(records: Records<T> | undefined): void {
    this.loads++
    const groups = Array.isArray(records) ? { '': records } : (records ?? {})
    this.groups = Object.entries(groups).map(([letter, group]) => [letter, group ?? []])
    this.state = undefined
    this.search()
    this.returnToPlace()
  }

  /** Says in the place of the rows that they are loading or can't be loaded. */
  showState(state: TemplateResult): void {
    this.loads++
    this.state = state
    this.redraw()
  }

  /** Brings a record to the top, if it is in the list. */
  scrollTo(isWanted: (record: T) => boolean): void {
    let top = 0
    for (const [, records] of this.found) {
      const place = records.findIndex(isWanted)
      if (place >= 0) {
        window.scrollTo(0, top + place * rowHeight)
        this.redraw()
        const key = String(this.options.key(records[place]!))
        const row = [...this.rows.querySelectorAll('li')].find((one) => one.dataset.key === key)
        row?.scrollIntoView()
        return
      }
      top += headHeight + records.length * rowHeight
    }
  }

  /** Draws the rows again after their records have changed. */
  redraw = (): void => {
    this.drawnAt = scrollY
    const isEmpty = !this.found.some(([, records]) => records.length)
    const state = this.state ?? (isEmpty ? stateBox('empty', this.options.empty) : undefined)
    let top = this.rows.getBoundingClientRect().top
    const draw = (group: Group<T>) => {
      const drawn = this.drawGroup(group, top)
      top += headHeight + group[1].length * rowHeight
      return drawn
    }
    render(state ?? this.found.map(draw), this.rows)
  }

  /** `top`: where the group begins, seen from the upper edge of the screen. */
  private drawGroup([letter, records]: Group<T>, top: number): TemplateResult {
    const { key, row, actions } = this.options
    const draw = (record: T) => {
      const buttons = actions?.(record) ?? nothing
      const hasNone = buttons === nothing
      return html`<li class=${hasNone ? nothing : 'swipe-row'} data-key=${key(record)}>
        ${row(record)}${hasNone ? nothing : html`<div class="swipe-actions">${buttons}</div>`}
      </li>`
    }
    const place = (y: number) =>
      Math.min(Math.max(Math.floor((y - top) / rowHeight), 0), records.length)
    const from = place(-innerHeight)
    const room = `height:${records.length * rowHeight}px;padding-top:${from * rowHeight}px`
    return html`<section>
      ${letter ? html`<h2 data-letter=${letter}>${letter}</h2>` : nothing}
      <ul class="list" style=${room}>
        ${repeat(records.slice(from, place(2 * innerHeight) + 1), key, draw)}
      </ul>
    </section>`
  }

  private search(): void {
    const { text } = this.options
    const has = (record: T) => text!(record).toLowerCase().includes(this.words)
    this.found = this.words
      ? this.groups
          .map(([letter, records]): Group<T> => [letter, records.filter(has)])
          .filter(([, records]) => records.length)
      : this.groups
    const letters = this.found.map(([letter]) => letter).filter(Boolean)
    this.list.classList.toggle('has-letters', letters.length > 0)
    letterBar(this.list, letters)
    this.redraw()
    if (this.isShown && this.words && !this.found.length) this.onNotFound()
  }

  private searchAgain(): void {
    this.words = this.searchText.toLowerCase()
    this.search()
    window.scrollTo(0, 0)
  }

  private makeSearchBar(): HTMLElement {
    const bar = document.createElement('form')
    bar.className = 'search-bar'
    const { searchField } = this
    searchField.type = 'search'
    searchField.placeholder = this.options.placeholder ?? ''
    // Half-entered letters of an input method are in no name.
    searchField.oninput = (event) => (event as InputEvent).isComposing || this.searchAgain()
    searchField.addEventListener('compositionend', () => this.searchAgain())
    bar.append(searchField)
    // The keyboard goes away and uncovers what was found.
    bar.onsubmit = (event) => {
      event.preventDefault()
      searchField.blur()
    }
    return bar
  }
}
