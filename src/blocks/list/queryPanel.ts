// What a list is asked for: a form in a sheet, opened by the magnifier in the title bar.
import { html, icon, openSheet, render, type Sheet, type TemplateResult } from '#kit'
import { getJSON, t } from '#runtime'

export class QueryPanel {
  private readonly content = document.createElement('div')
  private readonly form = document.createElement('form')
  private sheet: Sheet | undefined

  constructor(rows: TemplateResult, onQuery: () => void) {
    this.content.id = 'dlgShowSearch'
    this.content.append(this.form)
    this.form.id = 'formQuery'
    this.form.onsubmit = (event) => {
      event.preventDefault()
      this.sheet?.close()
      onQuery()
    }
    render(
      html`${rows}
        <div class="actions">
          <button type="reset" class="btn">${t('common.btnReset')}</button>
          <button type="submit" class="btn btn-primary" id="btnSearch">${t('common.btnQuery')}</button>
        </div>`,
      this.form,
    )
    addToTitleBar(
      html`<button type="button" id="btnShowSearch" aria-label=${t('common.btnQuery')} @click=${this.open}>
        ${icon('search')}
      </button>`,
    )
  }

  open = (): void => {
    this.sheet = openSheet(this.content, { title: t('common.dlgQueryTitle') })
  }

  get values(): Record<string, string> {
    return getJSON(this.form)
  }

  /** What is filled in as a person reads it, one text a row. */
  get texts(): string[] {
    return [...this.form.querySelectorAll('.row')].map(rowText).filter(Boolean)
  }
}

function rowText(row: Element): string {
  const fields = [...row.querySelectorAll<HTMLInputElement | HTMLSelectElement>('input, select')]
  const texts = fields
    .filter(({ type }) => type !== 'hidden')
    .map((field) =>
      field instanceof HTMLSelectElement
        ? field.value && field.selectedOptions[0]!.text
        : field.value,
    )
  return texts.some(Boolean) ? texts.join(' – ').trim() : ''
}

/** Further buttons of a screen's title bar, right of those in its .html. */
function addToTitleBar(buttons: TemplateResult): void {
  const bar = document.querySelector('.title-bar')
  const place = document.createElement('nav')
  place.className = 'bar-actions'
  render(buttons, place)
  bar?.append(place)
}
