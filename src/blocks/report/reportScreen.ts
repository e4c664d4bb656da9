// Loads what the query panel asks for, all at once, and shows it as a table that fills the screen.
import { given, QueryPanel } from '#blocks/list'
import {
  addToTitleBar,
  html,
  icon,
  nothing,
  render,
  showProgress,
  stateBox,
  type TemplateResult,
} from '#kit'
import { type Answer, json2parameter, loadList, t } from '#runtime'
import { downloadFile, table2excel } from '#runtime/files'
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
  /** Nothing is loaded until the user asks for something: the query panel opens by itself, and this stands there. */
  waits?: string
  /** What has to be chosen before anything can be asked for, if so. */
  lacks?: (query: Record<string, string>) => string | undefined
  report: (answer: Answer) => Report<Row>
  /** What stands above the table, and stays in view. */
  summary?: (answer: Answer) => TemplateResult
  /** Offers a spreadsheet: of the table, under this name, or by a call that makes one of all that is asked for. */
  fileTitle?: string
  fileUrl?: string
  /** What a report without rows says. */
  empty?: string
}

const PAPER = 'tblPaper'

export class ReportScreen<Row> {
  private readonly main = document.querySelector('main')!
  private readonly panel: QueryPanel
  private shown: Report<Row> | undefined

  constructor(private readonly options: ReportScreenOptions<Row>) {
    const { query, queryTitle, presets, waits, lacks, fileTitle, fileUrl } = options
    document.body.classList.add('fills', 'report-page')
    this.panel = new QueryPanel({
      ...{ rows: query, title: queryTitle, presets: given(presets) },
      lacks,
      onQuery: () => showProgress(this.load(), t('common.txtLoading')),
    })
    if (fileTitle || fileUrl) {
      addToTitleBar(
        html`<button type="button" id="btnExport" aria-label=${t('common.btnExport')} @click=${this.export}>
          ${icon('download')}
        </button>`,
      )
    }
    window.addEventListener('reloadList', this.load)
    if (waits) {
      render(stateBox('empty', waits), this.main)
      this.panel.open()
    } else this.load()
  }

  private load = async (): Promise<void> => {
    const { url, summary, report, empty, lacks } = this.options
    if (lacks?.(this.panel.values)) return
    const answer = await loadList(this.main, url, this.asked, this.load)
    if (!answer) return
    this.shown = report(answer)
    const hasRows = this.shown.bands.some(({ rows }) => rows.length)
    render(
      html`<button type="button" class="list-asked" @click=${this.panel.open}>${this.panel.texts.join('，')}</button>
        ${summary?.(answer) ?? nothing}
        ${hasRows ? reportTable(this.shown) : stateBox('empty', empty)}`,
      this.main,
    )
  }

  private get asked(): object {
    const { values } = this.panel
    return this.options.params?.(values) ?? values
  }

  /** On paper the columns always stand in the same order. */
  private export = async (): Promise<void> => {
    const { fileTitle = '', fileUrl } = this.options
    if (fileUrl) return void downloadFile(`${fileUrl}?${json2parameter(this.asked)}`)
    if (!this.shown) return
    const paper = document.createElement('div')
    paper.className = 'report-paper'
    render(reportTable(this.shown, { id: PAPER, isForPaper: true }), paper)
    document.body.append(paper)
    await table2excel(PAPER, fileTitle)
    paper.remove()
  }
}
