// Where the user says what to ask for: a form over the page, opened by the magnifier in the title bar. What stands there
// holds once the user searches.
import { FormSheet } from '#blocks/form'
import { alert, type TemplateResult } from '#kit'
import { t } from '#runtime'
import type { Query } from './query'

interface QueryPanelOptions {
  rows: TemplateResult
  title?: string
  /** What a reset leads back to. */
  first: () => Query
  /** Keeps what stands there, also while it is closed. */
  held: { entered: Query }
  /** As the fields show it. */
  shown: (query: Query) => Query
  /** What keeps this from being asked for: the panel stays open and says it. */
  lacks?: (query: Query) => string | undefined
  onSearch: (query: Query) => void
}

type Field = HTMLInputElement | HTMLSelectElement

export class QueryPanel {
  private readonly sheet: FormSheet
  /** Choices, and whole rows, can come late. */
  private readonly late = new MutationObserver(() => this.show())

  constructor(private readonly options: QueryPanelOptions) {
    const { rows, title = t('common.dlgQueryTitle'), first, held } = options
    this.sheet = new FormSheet({
      id: 'formQuery',
      title,
      fields: rows,
      buttons: [
        { text: t('common.btnReset'), tap: () => this.show({ ...held.entered, ...first() }) },
        { text: t('common.btnQuery'), id: 'btnSearch', tap: this.search },
      ],
    })
  }

  open = (): void => {
    if (!this.sheet.open()) return
    const { form } = this.sheet
    form.oninput = form.onchange = this.note
    this.late.observe(form, { childList: true, subtree: true })
    this.show()
  }

  private search = (): void => {
    const { held, lacks, onSearch } = this.options
    const lack = lacks?.(held.entered)
    if (lack) return void alert(lack)
    this.sheet.close()
    onSearch(held.entered)
  }

  /** The page keeps the query that holds, so it needn't keep these fields as well. */
  private note = (event: Event): void => {
    event.stopPropagation()
    const { name, id, value } = event.target as Field
    const { held } = this.options
    held.entered = { ...held.entered, [name || id]: value }
  }

  /** Rows that depend on others hear of each change, and may clear their fields. These follow, and are told in their turn. */
  private show(query = this.options.held.entered): void {
    const texts = this.options.shown(query)
    for (const field of this.sheet.form.querySelectorAll<Field>('input, select')) {
      const text = texts[field.name || field.id]
      // What is asked for is seen, also in a row that waits for its choices.
      if (text) field.closest('[hidden]')?.removeAttribute('hidden')
      if (text === undefined || text === field.value) continue
      field.value = text
      field.dispatchEvent(new Event('change', { bubbles: true }))
    }
    // All these events have been noted, too.
    this.options.held.entered = query
  }
}
