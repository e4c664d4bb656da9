// Lists that load page by page.
import { alert, html, PullRefresh, render, repeat, stateBox, type TemplateResult } from '#kit'
import type { Answer } from './ajax'
import { retryDicts } from './dicts'
import { type ListPage, requestQuietly, rowsOf } from './load'

type Fields = Record<string, unknown>

export interface PagedListOptions<T> {
  /** The element that receives the rows, which are list items. */
  box: HTMLElement
  /** The scroll area with the pull controls; none: the list shows one page. */
  area?: HTMLElement
  url: string
  /** The query, asked when a list starts afresh; its further pages keep it. */
  params?: () => Fields
  /** What has to be chosen or read before anything can be asked for, if so: the list says it in the place of rows. */
  lacks?: () => string | undefined
  row: (record: T, index: number) => TemplateResult
  /** What a record is known by: it keeps its row when the list loads again, with whatever is open or chosen there. */
  key: (record: T) => unknown
  /** `get` unless told otherwise, perhaps by what is sent. */
  type?: string | ((query: Fields) => string)
  pageSize?: number
  /** All of it comes at once, and isn't asked for by pages. */
  isWhole?: boolean
  /** Texts of the list's own for "nothing here". */
  empty?: string
  /** Sees each answer before its rows are shown, for counts and side values. */
  onAnswer?: (answer: Answer, page: number) => void
  /** Runs when the rows are on the screen. */
  onShown?: (rows: T[]) => void
}

function repeated(keys: unknown[]): unknown[] {
  const seen = new Set()
  return keys.filter((key) => seen.has(key) || !seen.add(key))
}

/**
 * A list of records from the server. `restart` begins at its first page, since something else is asked for; so does
 * pulling it down. `refresh` shows how the same rows stand by now. Reaching its end loads the next page of the same query,
 * and of two loads under way only the later one counts.
 */
export class PagedList<T = Fields> {
  rows: T[] = []
  /** The page shown last; 0 until the server has answered. */
  page = 0
  entityCount = 0
  /** Of the rows shown, which further pages belong to. */
  query: Fields = {}
  /** Something was done with the rows, and how they stand since hasn't come: they offer nothing. */
  isOld = false
  private loads = 0
  private failed = ''
  private waiting: string | undefined
  private loading: 'nothing' | 'afresh' | 'more' = 'nothing'
  private pageCount = 1
  /** Rows taken out since the last answer: the server's pages have moved up by as many. */
  private removed = 0
  private readonly pull?: PullRefresh

  constructor(private readonly options: PagedListOptions<T>) {
    if (options.area) {
      this.pull = new PullRefresh(options.area, {
        down: () => this.restart(),
        up: () => this.more(),
      })
    }
  }

  /** What stands here is about to be replaced. */
  get isRenewing(): boolean {
    return this.loading === 'afresh'
  }

  /** Loads the first page for the query as it stands now. */
  restart = async (): Promise<void> => this.tell(await this.begin(1))

  /**
   * Loads again all pages that are shown, in one call: nobody loses the row that they are about to tap. Returns why that
   * failed, for the caller to tell. While no page has ever come, the failure stands in the place of the rows, and nothing
   * is returned.
   */
  async refresh(): Promise<string | undefined> {
    const failure = await this.lookAgain()
    if (failure && this.rows.length) {
      this.isOld = true
      this.redraw()
    }
    return this.page ? failure : undefined
  }

  /** The same where nothing was done with the rows: when it fails, they are as good as before. */
  lookAgain = (): Promise<string | undefined> => this.begin(this.page || 1)

  private async begin(pages: number): Promise<string | undefined> {
    const lack = this.options.lacks?.()
    if (lack) {
      this.wait(lack)
      return undefined
    }
    retryDicts()
    return this.load(1, { ...this.options.params?.() }, pages)
  }

  /** Without rows it stands in their place. */
  private async tell(failure: string | undefined): Promise<void> {
    if (failure && this.rows.length) await alert(failure)
  }

  /** Says why nothing is asked for, in the place of rows. */
  wait(text: string): void {
    this.waiting = text
    this.clear()
  }

  /** Takes out all rows, which answer something else; what is still on its way comes too late. */
  clear(): void {
    this.loads++
    this.loading = 'nothing'
    this.failed = ''
    this.rows = []
    this.page = 0
    this.entityCount = 0
    this.redraw()
    this.pull?.endDown()
    this.pull?.reset()
  }

  /** Loads the page behind the last one shown. */
  more = async (): Promise<void> => {
    // A list that starts afresh is about to have another end.
    if (this.loading === 'afresh') return
    // No further page belongs to rows of before.
    if (this.isOld) return this.pull?.endUp(false)
    if (!this.page || this.page >= this.pageCount) this.pull?.endUp(true)
    else {
      const { pageSize = 10 } = this.options
      const next = this.page + 1 - Math.ceil(this.removed / pageSize)
      await this.tell(await this.load(next, this.query))
    }
  }

  /** Loads further pages while there is room for them, for example when the list comes into view. */
  fill = (): void => this.pull?.fill()

  /** Draws the rows again after their records have changed. */
  redraw = (): void => {
    const { box, row, onShown } = this.options
    const taken = new Set<unknown>()
    // Whatever the server answers, no two rows have the same.
    const ownKey = (record: T) => {
      const key = this.key(record)
      return taken.has(key) ? record : taken.add(key) && key
    }
    const { rows } = this
    box.classList.toggle('old', this.isOld && rows.length > 0)
    render(rows.length ? repeat(rows, ownKey, row) : html`<li>${this.state()}</li>`, box)
    this.pull?.place()
    onShown?.(rows)
  }

  /** What stands in the place of rows. */
  private state(): TemplateResult {
    if (this.loading !== 'nothing') return stateBox('loading')
    if (this.failed) return stateBox('failed', this.failed, this.restart)
    return stateBox('empty', this.waiting ?? this.options.empty)
  }

  private key = (record: T): unknown => this.options.key(record) ?? record

  /** Takes a record out, for example after it has been deleted. */
  remove = (record: T): void => {
    const rows = this.rows.filter((row) => this.key(row) !== this.key(record))
    if (rows.length === this.rows.length) return
    this.rows = rows
    this.removed++
    this.entityCount--
    this.redraw()
    // The answer that is on its way may still have it.
    if (this.loading === 'afresh') this.refresh()
    else this.fill()
  }

  /** `pages` are asked for as one. Gives why it failed. */
  private async load(page: number, query: Fields, pages = 1): Promise<string | undefined> {
    const { url, type, onAnswer, pageSize = 10, isWhole } = this.options
    const load = ++this.loads
    const { removed } = this
    this.loading = page === 1 ? 'afresh' : 'more'
    this.waiting = undefined
    if (!this.rows.length) {
      this.redraw()
      // Nothing has an end yet that could be reached.
      this.pull?.reset()
    }
    const answer = await requestQuietly(
      url,
      { ...query, ...(!isWhole && { page, pageSize: pageSize * pages }) },
      {
        type: typeof type === 'function' ? type(query) : type,
      },
    )
    if (load !== this.loads) return undefined
    this.loading = 'nothing'
    if (typeof answer === 'string') {
      this.failed = answer
      // Rows stay, and the next pull tries again, unless something else was asked for.
      if (JSON.stringify(query) !== JSON.stringify(this.query)) {
        this.rows = []
        this.page = 0
      }
    } else {
      this.failed = ''
      this.query = query
      this.removed -= removed
      if (page === 1) this.isOld = false
      onAnswer?.(answer, page)
      this.take(answer.data, page, pages)
    }
    this.redraw()
    this.pull?.endDown()
    if (page === 1) this.pull?.reset()
    this.pull?.endUp(this.page >= this.pageCount)
    if (typeof answer === 'string') return answer
    this.fill()
    return undefined
  }

  private take(data: ListPage<T> | T[] | null, page: number, pages: number): void {
    const { pageSize = 10, isWhole } = this.options
    const { entityCount, pageCount } = { ...data } as ListPage<T>
    // A page that is asked for once more stands in for what is left of it.
    const before = page > this.page ? this.rows : this.rows.slice(0, (page - 1) * pageSize)
    const rows = rowsOf(data)
    const [known, come] = [before.map(this.key), rows.map(this.key)]
    // Of several in one answer that nothing tells apart, nobody knows whether one comes again: none may vanish.
    const unclear = new Set([...repeated(known), ...repeated(come)])
    // Records that are new to the list push those at the end of a page on to the next one, where they come again.
    const again = new Set(come.filter((key) => !unclear.has(key)))
    this.rows = [...before.filter((_, place) => !again.has(known[place])), ...rows]
    this.page = pages > 1 ? Math.ceil(rows.length / pageSize) || 1 : page
    this.entityCount = Number(entityCount ?? this.rows.length)
    // Some calls tell only how many records there are.
    const all = Array.isArray(data) ? 1 : Math.ceil(this.entityCount / pageSize / pages)
    // The server counts by the size that it was asked for.
    const count = Number(pageCount ?? all)
    this.pageCount = count > 1 ? count * pages : this.page
    // A plain list doesn't tell its end: behind a full one that has brought something there may be more.
    const isFull = rows.length === pageSize * pages && this.rows.length > before.length
    if (Array.isArray(data) && isFull) this.pageCount++
    if (isWhole) this.pageCount = 1
  }
}
