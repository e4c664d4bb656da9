// The buttons below a record.
import { type StateChange, updateState } from '#blocks/list'
import { html, nothing, render, type TemplateResult } from '#kit'
import { leaveTo, t } from '#runtime'
import type { Values } from './field'

export interface RecordAction<T> {
  text: string
  id?: string
  /** What most people are here for. */
  isMain?: boolean
  /** For what can't be undone. */
  danger?: boolean
  /** Whether it is offered for this record; `loaded` is the record as the server has told it. */
  when?: (record: Values<T>, loaded: T) => boolean
  tap: (record: Values<T>, button: HTMLElement, loaded: T) => unknown
}

interface DeletionOptions<T> extends Pick<StateChange, 'url' | 'question' | 'done'> {
  /** What names the record there, for example `{ id: [id] }`. */
  data: (record: Values<T>) => Record<string, unknown>
  when?: (record: Values<T>) => boolean
  /** The record's list, which comes next; without it the way leads back. */
  list?: string
}

/** Asks, deletes the record and leaves its screen. */
export const deletion = <T>({
  data,
  when,
  list,
  ...change
}: DeletionOptions<T>): RecordAction<T> => ({
  text: t('common.btnDelete'),
  danger: true,
  when,
  tap: async (record, button) => {
    if (await updateState({ ...change, data: data(record), button })) leaveTo(list)
  },
})

const footer = document.createElement('div')
footer.className = 'actions'

/** `main` is the button that most people are here for. */
export function drawActions<T>(
  actions: RecordAction<T>[] = [],
  { values, record }: { values: Values<T>; record: T },
  main: TemplateResult | typeof nothing = nothing,
): void {
  const offered = actions.filter(({ when }) => when?.(values, record) ?? true)
  const draw = ({ text, id, isMain, danger, tap }: RecordAction<T>) =>
    html`<button
      type="button"
      class="btn ${danger ? 'btn-danger' : ''} ${isMain ? 'btn-primary' : ''}"
      id=${id ?? nothing}
      @click=${({ currentTarget }: Event) => tap(values, currentTarget as HTMLElement, record)}
    >${text}</button>`
  footer.hidden = !offered.length && main === nothing
  // Moved within the page, a button would lose the tap that is just being made on it.
  if (!footer.isConnected) document.querySelector('main')!.after(footer)
  render(html`${offered.map(draw)}${main}`, footer)
}
