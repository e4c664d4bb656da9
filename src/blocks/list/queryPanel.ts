// What a list is asked for: a form opened by the magnifier in the title bar.

import { emptyFields, FormSheet } from '#blocks/form'
import { addToTitleBar, alert, html, icon, type TemplateResult } from '#kit'
import { hasKeptFields, keepWithPage, keptWithPage, t } from '#runtime'
import './list.css'

interface QueryPanelOptions {
  rows: TemplateResult
  title?: string
  /** What the list is narrowed to from the start. Each holds until its field says something else. */
  presets: Record<string, string>
  /** What stands in its fields when it is first opened, though nothing has been narrowed to it yet. */
  offers?: Record<string, string>
  /** What keeps this from being asked for, like a choice that is missing: the panel stays open and says it. */
  lacks?: (query: Record<string, string>) => string | undefined
  onQuery: () => void
}

/** Of what an address can name, what it does. */
export const given = (presets: Record<string, unknown> = {}): Record<string, string> =>
  Object.fromEntries(
    Object.entries(presets)
      .filter(([, value]) => value !== undefined && value !== null && value !== '')
      .map(([name, value]) => [name, String(value)]),
  )

const ID = 'formQuery'
const ASKED = 'asked'

export class QueryPanel extends FormSheet {
  private readonly presets: Record<string, string>
  /** The names of its fields, all empty, as long as nobody has drawn it. */
  private readonly names: string[] | undefined

  constructor(options: QueryPanelOptions) {
    const { rows, title = t('common.dlgQueryTitle'), presets, lacks, onQuery } = options
    let { offers } = options
    super({
      id: ID,
      title,
      fields: rows,
      onOpen: () => {
        const isAsked = Object.keys(offers ?? {}).some((name) => this.values[name])
        if (offers && !isAsked) this.put(offers)
        offers = undefined
      },
      buttons: [
        { text: t('common.btnReset'), tap: () => this.reset() },
        {
          text: t('common.btnQuery'),
          id: 'btnSearch',
          tap: () => {
            const lack = lacks?.(this.values)
            if (lack) return void alert(lack)
            this.close()
            keepWithPage(ASKED, true)
            onQuery()
          },
        },
      ],
    })
    this.presets = presets
    this.names = hasKeptFields(ID) ? undefined : emptyFields(rows)
    this.fill()
    addToTitleBar(
      html`<button type="button" id="btnShowSearch" aria-label=${t('common.btnQuery')} @click=${this.open}>
        ${icon('search')}
      </button>`,
    )
  }

  /** Something was asked for already, before the user went on from here and came back. */
  get wasAsked(): boolean {
    return keptWithPage(ASKED) === true
  }

  /** Fills fields in for the user. What is seen of a hidden one always goes along with it. */
  put(values: Record<string, string>): void {
    for (const [name, value] of Object.entries(values)) {
      const field = this.field(name)
      if (!field) continue
      field.value = value
      const shown = shownFor(field)
      if (shown) shown.value = value && t('list.given')
    }
  }

  /** Nobody has asked for anything yet. */
  private get isUntouched(): boolean {
    return !this.isDrawn && this.names !== undefined
  }

  private field = (name: string) => this.form.querySelector<HTMLInputElement>(`[name="${name}"]`)

  /** What was chosen from a picker is kept in hidden fields, which a form's own reset leaves as they are. */
  private reset(): void {
    this.form.reset()
    for (const field of this.form.querySelectorAll<HTMLInputElement>('[type=hidden]')) {
      if (!field.value) continue
      field.value = ''
      field.dispatchEvent(new Event('change', { bubbles: true }))
    }
    this.fill()
  }

  private fill(): void {
    for (const [name, value] of Object.entries(this.presets)) {
      if (!this.field(name)?.value) this.put({ [name]: value })
    }
  }

  /** An address names a customer by its key; a record found tells how people call it. Answers whether it did. */
  learnNames(record: object): boolean {
    if (this.isUntouched) return false
    const values = record as Record<string, unknown>
    let isLearned = false
    for (const field of this.form.querySelectorAll<HTMLInputElement>('[type=hidden]')) {
      const shown = shownFor(field)
      const name = shown && values[shown.id]
      if (!name || shown.value !== t('list.given') || String(values[field.name]) !== field.value) {
        continue
      }
      shown.value = String(name)
      isLearned = true
    }
    return isLearned
  }

  override get values(): Record<string, string> {
    if (this.isUntouched) return Object.fromEntries(this.names!.map((name) => [name, '']))
    const values = { ...super.values }
    // A name that isn't known yet is nobody's.
    for (const name in values) if (values[name] === t('list.given')) values[name] = ''
    for (const [name, value] of Object.entries(this.presets)) values[name] ||= value
    return values
  }

  /** What is filled in as a person reads it, one text a row. */
  get texts(): string[] {
    if (this.isUntouched) return []
    this.fill()
    return [...this.form.querySelectorAll('.row')].map(rowText).filter(Boolean)
  }
}

/** The field that shows the name of what a hidden one holds. */
const shownFor = (field: HTMLInputElement) =>
  field.type === 'hidden'
    ? field.parentElement!.querySelector<HTMLInputElement>('input:not([type=hidden])')
    : null

function rowText(row: Element): string {
  const fields = [...row.querySelectorAll<HTMLInputElement | HTMLSelectElement>('input, select')]
  const texts = fields
    .filter(({ type }) => type !== 'hidden')
    .map((field) =>
      field instanceof HTMLSelectElement
        ? field.value && field.selectedOptions[0]!.text
        : field.value,
    )
  const text = texts.some(Boolean) ? texts.join(' – ').trim() : ''
  // A number alone doesn't say what it counts.
  if (/^[\d.]+$/.test(text)) return `${row.querySelector('label')?.textContent} ${text}`
  // A hundred chips that were read are no heading.
  return text.length > 60 ? `${text.slice(0, 60)}…` : text
}
