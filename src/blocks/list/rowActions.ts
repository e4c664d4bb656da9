// What a swipe uncovers behind a row.
import { html, nothing, type TemplateResult } from '#kit'
import { t } from '#runtime'
import { type StateChange, updateState } from './updateState'

export interface RowAction {
  text: string
  /** For what can't be undone. */
  danger?: boolean
  css?: string
  tap: (button: HTMLElement) => unknown
}

export interface Deletion<T> extends Pick<StateChange, 'url' | 'title' | 'yes' | 'no' | 'done'> {
  /** Whether to delete it, unless told otherwise; it may depend on the record, and `false` asks nothing. */
  question?: string | false | ((record: T) => string | undefined)
  /** Names it in the question, where many rows have the same heading. */
  about?: (record: T) => string
  /** What names the record there, for example `{ id }`, or `{ id: [id] }` for calls that take a list. */
  data: (record: T) => Record<string, unknown>
  /** Which records can be deleted; all unless told otherwise. */
  can?: (record: T) => boolean
  /** Of the button. */
  text?: string
  css?: string
}

/** Names a record whose kind nobody has a name for. */
function titleOfRow(button: HTMLElement): string {
  const row = button.closest('li')
  const title = row?.querySelector('h2, h3') ?? row?.querySelector('b')
  return title?.textContent?.replace(/\s+/g, ' ').trim() ?? ''
}

/** After a refusal the list has to be loaded again: somebody else may have been faster. */
export function deleteAction<T>(
  record: T,
  deletion: Deletion<T>,
  after: () => void,
  afterRefusal: () => unknown,
): RowAction {
  const { data, text = t('common.btnDelete'), css, question: asked, about: name } = deletion
  const question = typeof asked === 'function' ? asked(record) : asked
  const tap = async (button: HTMLElement) => {
    const about = name?.(record) ?? titleOfRow(button)
    const change = { ...deletion, question, about, data: data(record), button, afterRefusal }
    if (await updateState(change)) after()
  }
  return { text, css, danger: true, tap }
}

const buttonOf = ({ text, danger, css = '', tap }: RowAction) =>
  html`<button
    type="button"
    class="${css} ${danger ? 'danger' : ''}"
    @click=${({ currentTarget }: Event) => tap(currentTarget as HTMLElement)}
  >${text}</button>`

/** For lists that draw their items in a way of their own. */
export const actionButtons = (actions: RowAction[]): TemplateResult | typeof nothing =>
  actions.length ? html`${actions.map(buttonOf)}` : nothing

/** The item of a list, with its actions if there are any. */
export function swipeItem(content: TemplateResult, actions: RowAction[]): TemplateResult {
  if (!actions.length) return html`<li>${content}</li>`
  return html`<li class="swipe-row">
    ${content}
    <div class="swipe-actions">${actionButtons(actions)}</div>
  </li>`
}
