// Records to be marked in a sheet over the page: one, or several. A button takes them.
import { html, live, nothing, openSheet, render, stateBox, type TemplateResult } from '#kit'
import { inBrackets, t } from '#runtime'

export interface ChoiceSheetOptions<T> {
  title: string
  records: T[]
  id: (record: T) => unknown
  name: (record: T) => string
  /** What a choice shows beneath its name. */
  note?: (record: T) => unknown
  /** By what else it is found than by its name. */
  number?: (record: T) => string
  isMultiple?: boolean
  /** A tap on a record takes it, without the button. */
  takesTapped?: boolean
  /** What is marked at first. */
  isMarked?: (record: T) => boolean
  /** Stands above the choices. */
  tip?: TemplateResult
  /** Stands below them, for example a way to a new record. */
  more?: TemplateResult
  /**
   * Gets the marked records in the order of the list, perhaps none. The sheet stays until it is closed, which the user can't do
   * before this is done.
   */
  take: (records: T[], button: HTMLElement) => unknown
  /** The user wants to leave without taking any; false keeps the sheet open. */
  onClose?: () => boolean | void
}

/** A list is searched when it is longer than a look. */
const SEARCHED_FROM = 13

/** Answers what closes the sheet. */
export function openChoices<T>(options: ChoiceSheetOptions<T>): () => void {
  const { title, records, id, note, number, isMultiple, tip = nothing, more = nothing } = options
  const name = (record: T) => options.name(record) ?? ''
  const marked = new Set<T>(options.isMarked && records.filter(options.isMarked))
  let words = ''
  let isTaking = false

  const mark = (record: T, isMarked: boolean) => {
    if (!isMultiple) marked.clear()
    if (isMarked) marked.add(record)
    else marked.delete(record)
    draw()
  }
  const isFound = (record: T) =>
    [name(record), number?.(record)].some((text) => text?.toLowerCase().includes(words))
  const choice = (record: T) =>
    html`<label class="list-item" ?hidden=${!isFound(record)}>
      <input
        type=${isMultiple ? 'checkbox' : 'radio'}
        name="marked"
        value=${String(id(record))}
        .checked=${live(marked.has(record))}
        @change=${({ target }: Event) => {
          const box = target as HTMLInputElement
          mark(record, box.checked)
          if (options.takesTapped) take(box)
        }}
      />
      <span class="grow">${name(record)}<p>${note?.(record)}</p></span>
    </label>`
  const search = html`<div class="search-bar">
    <input
      type="search"
      placeholder=${t('kit.search')}
      @input=${({ target }: Event) => {
        words = (target as HTMLInputElement).value.trim().toLowerCase()
        draw()
      }}
    />
  </div>`
  // Of several, those marked before a search count as well, and the button tells how many. A single one has to be in sight.
  const isTaken = (record: T) => marked.has(record) && (isMultiple || isFound(record))
  /** Whoever taps twice takes them once, and has to learn how it went. */
  async function take(tapped: HTMLElement): Promise<void> {
    if (isTaking) return
    isTaking = true
    try {
      await options.take(records.filter(isTaken), tapped)
    } finally {
      isTaking = false
    }
  }
  const draw = () =>
    render(
      html`${tip}${records.length < SEARCHED_FROM ? nothing : search}
        <div class="choices">
          ${records.map(choice)}${records.some(isFound) ? nothing : stateBox('empty', words ? t('kit.notFound') : undefined)}
        </div>
        ${more}
        <div class="actions">
          <button
            type="button"
            class="btn btn-primary"
            id="btnTake"
            @click=${({ currentTarget }: Event) => take(currentTarget as HTMLElement)}
          >
            ${t('common.btnOK')}${isMultiple ? inBrackets(marked.size || '') : nothing}
          </button>
        </div>`,
      sheet.element,
    )
  const sheet = openSheet(html``, {
    title,
    onClose: () => (isTaking ? false : options.onClose?.()),
  })
  draw()
  return sheet.close
}
