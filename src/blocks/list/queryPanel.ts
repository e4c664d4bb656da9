// Where the user says what to ask for: a form over the page, opened by the magnifier in the title bar. It changes a copy,
// which holds once the user searches.
import { FormSheet } from '#blocks/form'
import { alert, type TemplateResult } from '#kit'
import { t } from '#runtime'
import type { Query } from './query'

interface QueryPanelOptions {
  rows: TemplateResult
  title?: string
  /** What a reset leads back to. */
  first: () => Query
  /** What stands in the fields. */
  shown: (query: Query) => Query
  /** What keeps this from being asked for: the panel stays open and says it. */
  lacks?: (query: Query) => string | undefined
  onSearch: (query: Query) => void
}

type Field = HTMLInputElement | HTMLSelectElement

export class QueryPanel {
  private copy: Query = {}
  private readonly sheet: FormSheet
  /** Choices, and whole rows, can come late. */
  private readonly late = new MutationObserver(() => this.show(this.copy))

  constructor(private readonly options: QueryPanelOptions) {
    const { rows, title = t('common.dlgQueryTitle'), first } = options
    this.sheet = new FormSheet({
      id: 'formQuery',
      title,
      fields: rows,
      buttons: [
        { text: t('common.btnReset'), tap: () => this.show({ ...this.copy, ...first() }) },
        { text: t('common.btnQuery'), id: 'btnSearch', tap: this.search },
      ],
    })
  }

  open(query: Query): void {
    if (!this.sheet.open()) return
    const { form } = this.sheet
    form.oninput = form.onchange = this.note
    this.late.observe(form, { childList: true, subtree: true })
    this.show(query)
  }

  private search = (): void => {
    const lack = this.options.lacks?.(this.copy)
    if (lack) return void alert(lack)
    this.sheet.close()
    this.options.onSearch(this.copy)
  }

  /** The page keeps the query that holds, so it needn't keep these fields as well. */
  private note = (event: Event): void => {
    event.stopPropagation()
    const { name, id, value } = event.target as Field
    this.copy = { ...this.copy, [name || id]: value }
  }

  /** Rows that depend on others hear of each change, and may clear their fields. These follow, and are told in their turn. */
  private show(query: Query): void {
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
    this.copy = query
  }
}
