// What a page asks for: the one query that holds, from its opening until the page is left. The address begins it; a search
// changes it, and a choice that the screen offers itself. Lists and reports ask here, whatever happens with the panel
// meanwhile. A file that the server makes holds what stands in the panel: whoever wants only the file needn't search first.
//
// |             | is                                   | is changed by                   | after a reload            |
// | ----------- | ------------------------------------ | ------------------------------- | ------------------------- |
// | `query`     | what holds, with names for people    | a search, `ask`, names we learn | is there, if searched for |
// | `first`     | what it began with: a reset's goal   | names we learn                  | is there, if searched for |
// | `entered`   | what stands in the panel, closed too | its fields, and with `query`    | is `query` again          |
// | `sent()`    | one of them without the names        | follows from it                 | follows from it           |
// | `heading()` | one of them as people read it        | follows from it                 | follows from it           |
import type { FieldRow } from '#blocks/form'
import { addToTitleBar, html, icon, type TemplateResult } from '#kit'
import { comma, keepWithPage, keptWithPage, t } from '#runtime'
import {
  changed,
  firstQuery,
  given,
  named,
  type Query,
  rowsIn,
  sentOf,
  shown,
  textsOf,
} from './query'
import { QueryPanel } from './queryPanel'
import './list.css'

export interface QueryOptions {
  /** The rows of the query panel; a screen without them has none. */
  query?: TemplateResult
  queryTitle?: string
  /** What it is narrowed to from the start, for example by its address. What has a field can be lifted there. */
  presets?: Record<string, unknown>
  /** What keeps a query from being sent, like a choice that is missing. */
  lacks?: (query: Query) => string | undefined
}

const KEY = 'query'

/** Once somebody has searched, both are there again when the page is loaded again. */
interface Kept {
  holds: Query
  first: Query
}

export class HeldQuery {
  private readonly rows: FieldRow[]
  private readonly panel?: QueryPanel
  private first: Query
  private holds: Query
  /** What stands in the panel, whether anybody has searched for it or not. */
  entered: Query

  /** `offers` stands in the panel until somebody has searched, though nothing is narrowed to it yet. */
  constructor(
    { query, queryTitle, presets, lacks }: QueryOptions,
    private readonly load: () => Promise<unknown>,
    offers?: Query,
  ) {
    this.rows = rowsIn(query)
    const opened = firstQuery(this.rows, presets)
    const kept = keptWithPage<Kept>(KEY)
    this.holds = kept?.holds ?? opened
    this.first = kept?.first ?? opened
    this.entered = kept?.holds ?? { ...opened, ...offers, ...given(presets) }
    if (!query) return
    this.panel = new QueryPanel({
      rows: query,
      title: queryTitle,
      lacks,
      first: () => this.first,
      held: this,
      shown: (query) => shown(this.rows, query),
      onSearch: this.set,
    })
    addToTitleBar(
      html`<button type="button" id="btnShowSearch" aria-label=${t('common.btnQuery')} @click=${this.open}>
        ${icon('search')}
      </button>`,
    )
  }

  /** All that is known of it. */
  get query(): Query {
    return this.holds
  }

  /** The user has asked for something, perhaps before they went on from here and came back: only that is kept. */
  get isSearched(): boolean {
    return keptWithPage(KEY) !== undefined
  }

  /** Opens the panel. */
  open = (): void => this.panel?.open()

  /** Asks for what stands in the panel, and something else besides, which the screen offers outside it. */
  ask = (more: Query): Promise<unknown> => this.set(changed(this.rows, this.entered, more))

  /** What is sent. */
  sent = (query = this.holds): Query => sentOf(this.rows, query)

  /** What it says to people, for the heading above the records. */
  heading = (query = this.holds): unknown =>
    textsOf(this.rows, query).map((text, place) => (place ? html`${comma()}${text}` : text))

  /** Records that are found tell the names of what is asked for. Answers whether they did. */
  learn(records: object[]): boolean {
    const { holds, first } = this
    this.first = named(this.rows, first, records)
    this.holds = named(this.rows, holds, records)
    this.entered = named(this.rows, this.entered, records)
    const hasLearned = this.holds !== holds
    if (this.isSearched && (hasLearned || this.first !== first)) this.keep()
    return hasLearned
  }

  private set = (query: Query): Promise<unknown> => {
    this.holds = query
    this.entered = query
    this.keep()
    return this.load()
  }

  private keep(): void {
    const kept: Kept = { holds: this.holds, first: this.first }
    keepWithPage(KEY, kept)
  }
}
