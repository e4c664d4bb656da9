// A picker whose records come all at once; they are tapped, or ticked when the caller wants several.

import { LetterList } from '#blocks/letterList'
import type { TemplateResult } from '#kit'
import { t } from '#runtime'
import { asTexts, Choice } from './choice'

interface ListPickerOptions<T> {
  id: (record: T) => string | number
  /** What a row shows. */
  content: (record: T) => unknown
  /** Stands at the end of the row. */
  tag?: (record: T) => TemplateResult | undefined
  /** Buttons that a swipe uncovers. */
  actions?: (record: T) => TemplateResult
  /** Gives the list a search field, which looks for what is typed in this text. */
  text?: (record: T) => string
  placeholder?: string
  empty?: string
  /** What the caller gets for a record. */
  answer: (record: T) => Record<string, unknown>
  /** Sees what is handed over. */
  onAnswer?: (records: T[]) => void
  /** OK does nothing until something is ticked; otherwise it hands over an empty list. */
  atLeastOne?: boolean
  /** One record at a time, whatever the caller asks for. */
  single?: boolean
}

export function listPicker<T>(options: ListPickerOptions<T>): {
  list: LetterList<T>
  choice: Choice<T>
} {
  const { id, content, tag, actions, answer, onAnswer, atLeastOne, single } = options
  const choice = new Choice<T>({
    id,
    single,
    records: () => list.records,
    redraw: () => list.redraw(),
    answer(records) {
      if (!records.length && (atLeastOne || !choice.isMultiple)) return undefined
      onAnswer?.(records)
      return records.map((record) => asTexts(answer(record)))
    },
  })
  const list: LetterList<T> = new LetterList<T>({
    box: document.querySelector('main')!,
    key: id,
    row: (record) => choice.row(record, content(record), tag?.(record)),
    actions,
    text: options.text,
    placeholder: options.placeholder,
    empty: options.empty ?? t('common.txtNoData'),
  })
  return { list, choice }
}
