// Lists that load page by page: one core, and the operations by which screens drive it.
import {
  alert,
  hideProgress,
  PullRefresh,
  render,
  showProgress,
  stateBox,
  type TemplateResult,
} from '#kit'
import { type Answer, ajax, isOk, loginExpired, networkError } from './ajax'
import { translateDict } from './dicts'
import type { Target } from './elements'
import { fillFormData, fillNodeData, getJSON } from './forms'
import { t } from './texts'
import { fireReloadListOnLeave } from './windows'

type Fields = Record<string, unknown>

/** What a list call answers: a page of records, or a plain list that is all there is. */
interface ListPage<T = Fields> {
  entities?: T[]
  entityCount?: number
  pageCount?: number
  pageNo?: number
}

interface PagedListOptions<T> {
  /** The element that receives the rows. */
  box: HTMLElement
  /** The scroll area with the pull controls; none: the list shows one page. */
  area?: HTMLElement
  url: string
  /** The query, asked when a list starts afresh; its further pages keep it. */
  params?: () => Fields
  row: (record: T, index: number) => TemplateResult
  type?: string
  pageSize?: number
  /** Texts of the list's own for "nothing here". */
  empty?: string
  /** Sees each answer before its rows are shown, for counts and side values. */
  onAnswer?: (answer: Answer, page: number) => void
  /** Runs when the rows are on the screen. */
  onShown?: (rows: T[]) => void
}

/**
 * A list of records from the server. Pulling down starts it afresh, reaching its end loads the next page
 * of the same query, and of two loads under way only the later one counts.
 */
export class PagedList<T = Fields> {
  rows: T[] = []
  /** The page shown last. */
  page = 0
  entityCount = 0
  /** Of the rows shown, which further pages belong to. */
  private query: Fields = {}
  private loads = 0
  private failed = ''
  private loading: 'nothing' | 'afresh' | 'more' = 'nothing'
  private pageCount = 1
  private readonly pull?: PullRefresh

  constructor(private readonly options: PagedListOptions<T>) {
    if (options.area) {
      this.pull = new PullRefresh(options.area, {
        down: () => this.reload(),
        up: () => this.more(),
      })
    }
  }

  /** Loads the list from its first page with the query as it stands now. */
  reload = (): Promise<void> => this.load(1, { ...this.options.params?.() })

  /** Loads the page behind the last one shown. */
  more = async (): Promise<void> => {
    // A list that starts afresh is about to have another end.
    if (this.loading === 'afresh') return
    if (!this.rows.length || this.page >= this.pageCount) this.pull?.endUp(true)
    else await this.load(this.page + 1, this.query)
  }

  /** Loads further pages while there is room for them, for example when the list comes into view. */
  fill = (): void => this.pull?.fill()

  /** Draws the rows again after their records have changed. */
  redraw = (): void => {
    const { box, row, empty, onShown } = this.options
    if (this.rows.length) render(this.rows.map(row), box)
    else if (this.failed) render(stateBox('failed', this.failed, this.reload), box)
    else if (this.loading !== 'nothing') render(stateBox('loading'), box)
    else render(stateBox('empty', empty), box)
    translateDict()
    onShown?.(this.rows)
  }

  /** Takes a record out, for example after it has been deleted. */
  remove = (record: T): void => {
    this.rows = this.rows.filter((row) => row !== record)
    this.redraw()
  }

  private async load(page: number, query: Fields): Promise<void> {
    const { url, type, pageSize = 10, onAnswer } = this.options
    const load = ++this.loads
    this.loading = page === 1 ? 'afresh' : 'more'
    if (!this.rows.length) this.redraw()
    const answer = await requestQuietly(url, { ...query, page, pageSize }, type)
    if (load !== this.loads) return
    this.loading = 'nothing'
    if (typeof answer === 'string') {
      this.failed = answer
      // Rows stay, and the next pull tries again, unless something else was asked for.
      if (JSON.stringify(query) !== JSON.stringify(this.query)) this.rows = []
    } else {
      this.failed = ''
      this.query = query
      onAnswer?.(answer, page)
      this.take(answer.data, page, pageSize)
    }
    this.redraw()
    this.pull?.endDown()
    if (page === 1) this.pull?.reset()
    this.pull?.endUp(this.page >= this.pageCount)
    if (typeof answer !== 'string') this.fill()
    else if (this.rows.length) await alert(answer)
  }

  private take(data: ListPage<T> | T[] | undefined, page: number, pageSize: number): void {
    const {
      entities = [],
      entityCount,
      pageCount,
    } = Array.isArray(data)
      ? { entities: data, entityCount: data.length, pageCount: 1 }
      : (data ?? {})
    this.rows = page === 1 ? entities : [...this.rows, ...entities]
    this.page = page
    this.entityCount = Number(entityCount ?? this.rows.length)
    // Some calls tell only how many records there are.
    this.pageCount = Number(pageCount ?? Math.ceil(this.entityCount / pageSize))
  }
}

/** A request whose failure is shown where its result would stand: gives the answer, or what went wrong. */
export async function requestQuietly(
  url: string,
  data: Fields,
  type?: string,
): Promise<Answer | string> {
  let failure = ''
  const answer = await ajax({
    url: url,
    data,
    type,
    error: (request) => {
      failure = networkError(request.statusText)
    },
  })
  // Without a failure of its own the login has ended; an alert with the same words is up already.
  if (!answer) return failure || loginExpired()
  return isOk(answer) ? answer : answer.message || networkError()
}

const element = (id: string) => document.getElementById(id)

// One list per name on a screen; "Main" is the only one on most.

const lists = new Map<string, PagedList>()

/** The remembered query of the screen's list; a screen may preset it. */
export const currParams: Fields = {}

/** The fields of a query form that is open replace what was asked before. */
function queryNow(): Fields {
  const form = element('formQuery') as HTMLFormElement | null
  if (form?.getClientRects().length) {
    for (const key of Object.keys(currParams)) delete currParams[key]
    Object.assign(currParams, getJSON(form))
  }
  return currParams
}

interface ListBoxOptions<T> extends Omit<PagedListOptions<T>, 'box' | 'area' | 'params'> {
  name?: string
}

/** Equips the elements "ulListBox_" and "pullrefresh_" + name with the list of a call. */
export function initListBox<T = Fields>(options: ListBoxOptions<T>): PagedList<T> {
  const name = options.name ?? 'Main'
  const list = new PagedList<T>({
    ...options,
    box: element(`ulListBox_${name}`)!,
    area: element(`pullrefresh_${name}`) ?? undefined,
    params: queryNow,
  })
  lists.set(name, list as unknown as PagedList)
  fireReloadListOnLeave()
  return list
}

export const reloadListData = (name = 'Main'): Promise<void> =>
  lists.get(name)?.reload() ?? Promise.resolve()

/** Loads one record; nothing comes back when that failed, and the user has been told. */
async function loadRecord<T = Fields>(url: string, params: Fields): Promise<Answer<T> | undefined> {
  showProgress(t('common.txtLoading', '正在加载...'))
  const answer = await requestQuietly(url, params)
  hideProgress()
  if (typeof answer !== 'string') return answer
  await alert(answer)
  return undefined
}

/** Loads a record into the fields of a form. */
export async function reloadFormData<T extends Fields>(
  url: string,
  params: Fields,
  form?: Target,
): Promise<T | undefined> {
  const answer = await loadRecord<T>(url, params)
  if (answer?.data) fillFormData(answer.data, form)
  return answer?.data
}

/** Loads a record into the display elements of a view; `extra` of the answer carries related records. */
export async function reloadNodeData<T extends Fields>(
  url: string,
  params: Fields,
  view?: Target,
): Promise<Answer<T> | undefined> {
  const answer = await loadRecord<T>(url, params)
  if (answer?.data) fillNodeData(answer.data, view)
  return answer
}

/** Changes the state of a record (deleting is one, too) and loads the list again. */
export async function updateState(
  url: string,
  params: Fields,
  name?: string,
): Promise<Answer | undefined> {
  const answer = await ajax({ url: url, data: params })
  if (!answer) return undefined
  if (!isOk(answer)) {
    await alert(answer.message ?? '')
    return undefined
  }
  await reloadListData(name)
  return answer
}

/**
 * Equips every scroll area marked `data-list-box="1"` with pull controls for a screen that loads its lists itself.
 * The handlers are given the area's control.
 */
export function initPullRefresh(
  pullDown: (control: PullRefresh) => void,
  pullUp: (control: PullRefresh) => void,
): Record<string, PullRefresh> {
  const controls: Record<string, PullRefresh> = {}
  for (const area of document.querySelectorAll<HTMLElement>('[data-list-box="1"]')) {
    controls[area.id] = new PullRefresh(area, { down: pullDown, up: pullUp })
  }
  return controls
}
