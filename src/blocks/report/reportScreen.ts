// Loads what the query panel asks for, all at once, and shows it as a table that fills the screen.
import { exportButton, HeldQuery, type Query, type QueryOptions } from '#blocks/list'
import {
  html,
  nothing,
  PullRefresh,
  render,
  showProgress,
  stateBox,
  type TemplateResult,
  tabs as watchTabs,
} from '#kit'
import {
  type Answer,
  json2parameter,
  keepWithPage,
  keptPlace,
  keptWithPage,
  loadList,
  rowsOf,
  t,
} from '#runtime'
import { table2excel } from '#runtime/files'
import { type Report, reportTable } from './reportTable'

interface ReportTab<Row> {
  text: string
  report: (answer: Answer, query: Query) => Report<Row>
}

interface ReportScreenOptions<Row extends object> extends QueryOptions {
  /** The call that answers everything at once. */
  url: string
  /** What is sent; the query itself unless told otherwise. */
  params?: (query: Query) => object
  /**
   * The call answers a plain list of ten rows at a time, asked for by `page`; fewer are the last ones. The table's end
   * loads more, and pulling it down begins anew.
   */
  isPaged?: boolean
  /** What stands in the query panel until somebody has searched, while the report shows more than that. */
  offers?: Query
  /** Nothing is loaded until the user asks for something, and this stands there. */
  waits?: string
  /** The query panel opens by itself for it. */
  opensQuery?: true
  /** One table, or several of the same answer. */
  report: ReportTab<Row>['report'] | ReportTab<Row>[]
  /** What stands above the table, and stays in view. */
  summary?: (answer: Answer, query: Query) => TemplateResult
  /** Stands below it. */
  note?: string
  /** Offers a spreadsheet: of the table, under this name, or by a call that makes one of what stands in the query panel. */
  fileTitle?: string
  fileUrl?: string
  /** What a report without rows says. */
  empty?: string
}

const PAPER = 'tblPaper'
const TAB = 'tab'
const PAGE_SIZE = 10

export class ReportScreen<Row extends object> {
  private readonly main = document.querySelector('main')!
  readonly held: HeldQuery
  private readonly tabs: ReportTab<Row>[]
  private readonly bar = document.createElement('div')
  private active: number
  /** Heading, rows and sums are always those of one answer, and of what was asked for it. */
  private loaded: { answer: Answer; query: Query } | undefined
  /** The last page in view; 0 until something is asked for. */
  private page = 0
  private isBeginning = false
  private pull: PullRefresh | undefined
  private readonly returnToPlace = keptPlace(() => this.main.querySelector('.report'))

  constructor(private readonly options: ReportScreenOptions<Row>) {
    const { offers, lacks, report, waits, opensQuery, fileTitle, fileUrl } = options
    this.held = new HeldQuery(options, this.loadAsked, offers)
    this.tabs = Array.isArray(report) ? report : [{ text: '', report }]
    this.active = keptWithPage<number>(TAB) ?? 0
    document.body.classList.add('fills', 'report-page')
    const asked = () => json2parameter(this.held.sent(this.held.entered))
    if (fileUrl) exportButton(() => `${fileUrl}?${asked()}`)
    else if (fileTitle) exportButton(this.storeTable)
    if (this.tabs.length > 1) this.showTabs()
    window.addEventListener('reloadList', () => this.page && this.loadPages(this.page))
    if (waits && (lacks ? lacks(this.held.query) : !this.held.isSearched)) {
      render(html`${stateBox('empty', waits)}${this.note}`, this.main)
      if (opensQuery) this.held.open()
    } else this.load()
  }

  private loadAsked = (): Promise<void> => showProgress(this.load(), t('common.txtLoading'))

  private load = (): Promise<void> => this.loadPages(1)

  private async loadPages(count: number): Promise<void> {
    const { query } = this.held
    if (this.options.lacks?.(query)) return
    this.page ||= 1
    this.isBeginning = true
    let answer = await this.loadPage(1, query, this.load)
    for (let page = 2; answer && page <= count; page++) {
      answer = await this.loadPage(page, query, this.load, answer)
    }
    this.isBeginning = false
    this.pull?.endDown()
    this.pull?.endUp(false)
    if (!answer) return
    this.loaded = { answer, query }
    this.showPages(count)
  }

  /** With the rows of those `before` it. */
  private async loadPage(
    page: number,
    query: Query,
    again: () => Promise<void>,
    before?: Answer,
  ): Promise<Answer | undefined> {
    const answer = await loadList(this.main, this.options.url, this.paramsOf(page, query), again)
    if (!answer || !before) return answer
    return { ...answer, data: [...rowsOf(before.data), ...rowsOf(answer.data)] }
  }

  /** The page behind the last one, of the query that the table shows. */
  private loadMore = async (): Promise<void> => {
    const { loaded } = this
    // A table that begins anew is about to have another end.
    if (!loaded || this.isBeginning) return
    const page = this.page + 1
    const answer = await this.loadPage(page, loaded.query, this.loadMore, loaded.answer)
    if (!answer) return this.pull?.endUp(false)
    this.loaded = { ...loaded, answer }
    this.showPages(page)
  }

  private showPages(count: number): void {
    this.page = count
    this.draw()
    this.returnToPlace()
    const table = this.main.querySelector<HTMLElement>('.report')
    if (!this.options.isPaged || !table) return
    // A table that made way for another state is another one afterwards.
    if (this.pull?.element !== table) {
      this.pull = new PullRefresh(table, { down: this.load, up: this.loadMore })
    }
    const isLast = rowsOf(this.loaded!.answer.data).length < count * PAGE_SIZE
    this.pull.endUp(isLast)
    if (!isLast) this.pull.fill()
  }

  private draw(): void {
    if (!this.loaded) return
    const { summary, empty } = this.options
    const { answer } = this.loaded
    const isOfHeld = this.loaded.query === this.held.query
    const shown = this.tabs[this.active]!.report(answer, this.loaded.query)
    const rows = shown.bands.flatMap((band) => band.rows)
    if (this.held.learn(rows) && isOfHeld) this.loaded.query = this.held.query
    const { query } = this.loaded
    render(
      html`<button type="button" class="list-asked" @click=${this.held.open}>${this.held.heading(query)}</button>
        ${summary?.(answer, query) ?? nothing}
        ${rows.length ? reportTable(shown) : stateBox('empty', empty)}
        ${this.note}`,
      this.main,
    )
  }

  private get note(): TemplateResult | typeof nothing {
    const { note } = this.options
    return note ? html`<p class="muted">${note}</p>` : nothing
  }

  private showTabs(): void {
    this.bar.className = 'tabs'
    render(
      this.tabs.map(
        ({ text }, index) =>
          html`<button type="button" class="tab ${index === this.active ? 'active' : ''}">${text}</button>`,
      ),
      this.bar,
    )
    this.main.before(this.bar)
    watchTabs(this.bar, (_, index) => {
      this.active = index
      keepWithPage(TAB, index)
      this.draw()
    })
  }

  private paramsOf(page: number, query: Query): object {
    const { params, isPaged } = this.options
    const sent = this.held.sent(query)
    return { ...(params?.(sent) ?? sent), ...(isPaged && { page }) }
  }

  /** On paper the columns always stand in the same order. */
  private storeTable = async (): Promise<void> => {
    if (!this.loaded) return
    const { answer, query } = this.loaded
    const paper = document.createElement('div')
    paper.className = 'report-paper'
    const report = this.tabs[this.active]!.report(answer, query)
    render(reportTable(report, { id: PAPER, isForPaper: true }), paper)
    // The first one is found, and an earlier file may still be in the making.
    document.body.prepend(paper)
    try {
      await table2excel(PAPER, this.options.fileTitle!)
    } finally {
      paper.remove()
    }
  }
}
