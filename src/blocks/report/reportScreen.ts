// Loads what the query panel asks for, all at once, and shows it as a table that fills the screen.
import { given, QueryPanel } from '#blocks/list'
import {
  addToTitleBar,
  html,
  icon,
  render,
  showProgress,
  stateBox,
  type TemplateResult,
} from '#kit'
import { type Answer, loadList, t } from '#runtime'
import { table2excel } from '#runtime/files'
import { type Report, reportTable } from './reportTable'

export interface ReportScreenOptions<Row> {
  /** The call that answers everything at once. */
  url: string
  /** What is sent, from what the query panel holds; the panel's fields themselves unless told otherwise. */
  params?: (query: Record<string, string>) => object
  /** The rows of the query panel. */
  query: TemplateResult
  queryTitle?: string
  /** What the report is narrowed to from the start, for example by its address. */
  presets?: Record<string, unknown>
  report: (answer: Answer) => Report<Row>
  /** What the spreadsheet is called. */
  fileTitle: string
  /** What a report without rows says. */
  empty?: string
}

const PAPER = 'tblPaper'

export class ReportScreen<Row> {
  private readonly main = document.querySelector('main')!
  private readonly panel: QueryPanel
  private shown: Report<Row> | undefined

  constructor(private readonly options: ReportScreenOptions<Row>) {
    const { query, queryTitle, presets } = options
    document.body.classList.add('fills', 'report-page')
    this.panel = new QueryPanel({
      ...{ rows: query, title: queryTitle, presets: given(presets) },
      onQuery: () => showProgress(this.load(), t('common.txtLoading')),
    })
    addToTitleBar(
      html`<button type="button" id="btnExport" aria-label=${t('common.btnExport')} @click=${this.export}>
        ${icon('download')}
      </button>`,
    )
    window.addEventListener('reloadList', this.load)
    this.load()
  }

  private load = async (): Promise<void> => {
    const { url, params, report, empty } = this.options
    const { values, texts } = this.panel
    const answer = await loadList(this.main, url, params?.(values) ?? values, this.load)
    if (!answer) return
    this.shown = report(answer)
    const hasRows = this.shown.bands.some(({ rows }) => rows.length)
    render(
      html`<button type="button" class="list-asked" @click=${this.panel.open}>${texts.join('，')}</button>
        ${hasRows ? reportTable(this.shown) : stateBox('empty', empty)}`,
      this.main,
    )
  }

  /** On paper the columns always stand in the same order. */
  private export = async (): Promise<void> => {
    if (!this.shown) return
    const paper = document.createElement('div')
    paper.className = 'report-paper'
    render(reportTable(this.shown, { id: PAPER, isForPaper: true }), paper)
    document.body.append(paper)
    await table2excel(PAPER, this.options.fileTitle)
    paper.remove()
  }
}
