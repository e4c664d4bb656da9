// Loads what the query panel asks for, all at once, and shows it as a table that fills the screen.
import { exportButton, given, QueryPanel } from '#blocks/list'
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
import { type Answer, json2parameter, loadList, rowsOf, t } from '#runtime'
import { table2excel } from '#runtime/files'
import { type Report, reportTable } from './reportTable'

/** What the panel held when it was asked. */
export type Query = Record<string, string>

interface ReportTab<Row> {
  text: string
  report: (answer: Answer, query: Query) => Report<Row>
}

interface ReportScreenOptions<Row extends object> {
  /** The call that answers everything at once. */
  url: string
  /** What is sent, from what the query panel holds; the panel's fields themselves unless told otherwise. */
  params?: (query: Query) => object
  /**
   * The call answers a plain list of ten rows at a time, asked for by `page`; fewer are the last ones. The table's end
   * loads more, and pulling it down begins anew.
   */
  isPaged?: boolean
  /** The rows of the query panel; a report without them has none. */
  query?: TemplateResult
  queryTitle?: string
  /** What the report is narrowed to from the start, for example by its address. */
  presets?: Record<string, unknown>
  /** What the query panel offers when it is first opened, while the report shows more than that. */
  offers?: Query
  /** Nothing is loaded until the user asks for something: the query panel opens by itself, and this stands there. */
  waits?: string
  /** What keeps a query from being sent, like a choice that is missing. */
  lacks?: (query: Query) => string | undefined
  /** One table, or several of the same answer. */
  report: ReportTab<Row>['report'] | ReportTab<Row>[]
  /** What stands above the table, and stays in view. */
  summary?: (answer: Answer, query: Query) => TemplateResult
  /** Stands below it. */
  note?: string
  /** Offers a spreadsheet: of the table, under this name, or by a call that makes one of all that is asked for. */
  fileTitle?: string
  fileUrl?: string
  /** What a report without rows says. */
  empty?: string
}

const PAPER = 'tblPaper'
const PAGE_SIZE = 10

export class ReportScreen<Row extends object> {
  private readonly main = document.querySelector('main')!
  private readonly panel: QueryPanel | undefined
  private readonly tabs: ReportTab<Row>[]
  private readonly bar = document.createElement('div')
  private active = 0
  /** Heading, rows and sums are always those of one answer, and of what was asked for it. */
  private loaded: { answer: Answer; query: Query; texts: string[] } | undefined
  private asked: Query
  /** The last page in view. */
  private page = 1
  private isBeginning = false
  private pull: PullRefresh | undefined

  constructor(private readonly options: ReportScreenOptions<Row>) {
    const { query, queryTitle, presets, offers, lacks, report, waits, fileTitle, fileUrl } = options
    this.asked = given(presets)
    this.tabs = Array.isArray(report) ? report : [{ text: '', report }]
    document.body.classList.add('fills', 'report-page')
    if (query) {
      this.panel = new QueryPanel({
        rows: query,
        title: queryTitle,
        presets: this.asked,
        offers,
        lacks,
        onQuery: this.query,
      })
    }
    if (fileUrl) exportButton(() => `${fileUrl}?${json2parameter(this.paramsOf(1))}`)
    else if (fileTitle) exportButton(this.storeTable)
    if (this.tabs.length > 1) this.showTabs()
    window.addEventListener('reloadList', this.load)
    // On the way back the panel still says what was asked for.
    if (waits && (lacks ? lacks(this.values) : !this.panel?.wasAsked)) {
      render(html`${stateBox('empty', waits)}${this.note}`, this.main)
      this.panel?.open()
    } else this.load()
  }

  /** Asks for something else from outside the panel, which then says the same. */
  ask(query: Query): Promise<void> {
    this.panel?.put(query)
    this.asked = { ...this.asked, ...query }
    return this.query()
  }

  private query = (): Promise<void> => showProgress(this.load(), t('common.txtLoading'))

  private load = async (): Promise<void> => {
    const query = this.values
    if (this.options.lacks?.(query)) return
    const texts = this.panel?.texts ?? []
    this.isBeginning = true
    const answer = await loadList(this.main, this.options.url, this.paramsOf(1), this.load)
    this.isBeginning = false
    this.pull?.endDown()
    this.pull?.endUp(false)
    if (!answer) return
    this.loaded = { answer, query, texts }
    this.showPage(answer, 1)
  }

  /** The page behind the last one, of the query that the table shows. */
  private loadMore = async (): Promise<void> => {
    const { loaded } = this
    // A table that begins anew is about to have another end.
    if (!loaded || this.isBeginning) return
    const page = this.page + 1
    const params = this.paramsOf(page, loaded.query)
    const answer = await loadList(this.main, this.options.url, params, this.loadMore)
    if (!answer) return this.pull?.endUp(false)
    const data = [...rowsOf(loaded.answer.data), ...rowsOf(answer.data)]
    this.loaded = { ...loaded, answer: { ...answer, data } }
    this.showPage(answer, page)
  }

  private showPage({ data }: Answer, page: number): void {
    this.page = page
    this.draw()
    const table = this.main.querySelector<HTMLElement>('.report')
    if (!this.options.isPaged || !table) return
    // A table that made way for another state is another one afterwards.
    if (this.pull?.element !== table) {
      this.pull = new PullRefresh(table, { down: this.load, up: this.loadMore })
    }
    const isLast = rowsOf(data).length < PAGE_SIZE
    this.pull.endUp(isLast)
    if (!isLast) this.pull.fill()
  }

  private draw(): void {
    if (!this.loaded) return
    const { summary, empty } = this.options
    const { answer, query } = this.loaded
    const shown = this.tabs[this.active]!.report(answer, query)
    const [first] = shown.bands.flatMap(({ rows }) => rows)
    if (first && this.panel?.learnNames(first)) this.loaded.texts = this.panel.texts
    render(
      html`<button type="button" class="list-asked" @click=${() => this.panel?.open()}>${this.loaded.texts.join('，')}</button>
        ${summary?.(answer, query) ?? nothing}
        ${first ? reportTable(shown) : stateBox('empty', empty)}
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
          html`<button type="button" class="tab ${index ? '' : 'active'}">${text}</button>`,
      ),
      this.bar,
    )
    this.main.before(this.bar)
    watchTabs(this.bar, (_, index) => {
      this.active = index
      this.draw()
    })
  }

  private get values(): Query {
    return this.panel?.values ?? this.asked
  }

  private paramsOf(page: number, query = this.values): object {
    const { params, isPaged } = this.options
    return { ...(params?.(query) ?? query), ...(isPaged && { page }) }
  }

  /** On paper the columns always stand in the same order. */
  private storeTable = async (): Promise<void> => {
    if (!this.loaded) return
    const { answer, query } = this.loaded
    const paper = document.createElement('div')
    paper.className = 'report-paper'
    const report = this.tabs[this.active]!.report(answer, query)
    render(reportTable(report, { id: PAPER, isForPaper: true }), paper)
    document.body.append(paper)
    await table2excel(PAPER, this.options.fileTitle!)
    paper.remove()
  }
}
