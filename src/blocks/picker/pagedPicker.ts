// A picker whose records come page by page; a tap hands one over.
import { html } from '#kit'
import { type Answer, PagedList, t } from '#runtime'
import { asTexts, Choice } from './choice'

interface PagedPickerOptions<T> {
  url: string
  pageSize?: number
  params?: () => Record<string, unknown>
  /** Sees each answer before its rows are shown. */
  onAnswer?: (answer: Answer, page: number) => void
  id: (record: T) => string | number
  /** What a row shows. */
  content: (record: T) => unknown
  /** What the caller gets for the record. */
  answer: (record: T) => Record<string, unknown>
}

export function pagedPicker<T>(options: PagedPickerOptions<T>): PagedList<T> {
  const { url, pageSize, params, onAnswer, id, content, answer } = options
  const area = document.createElement('section')
  const box = document.createElement('ul')
  area.className = 'list-area'
  box.className = 'list'
  area.append(box)
  document.querySelector('main')!.prepend(area)
  const choice = new Choice<T>({
    id,
    records: () => list.rows,
    redraw: () => list.redraw(),
    answer: (records) =>
      records.length ? records.map((record) => asTexts(answer(record))) : undefined,
    single: true,
  })
  const list: PagedList<T> = new PagedList<T>({
    url,
    pageSize,
    params,
    onAnswer,
    area,
    box,
    key: id,
    row: (record) => html`<li>${choice.row(record, content(record))}</li>`,
    empty: t('common.txtNoData'),
  })
  list.restart()
  return list
}
