// What a list is asked for: a form opened by the magnifier in the title bar.

import { FormSheet } from '#blocks/form'
import { addToTitleBar, html, icon, type TemplateResult } from '#kit'
import { t } from '#runtime'

export class QueryPanel extends FormSheet {
  constructor(rows: TemplateResult, onQuery: () => void, title = t('common.dlgQueryTitle')) {
    super({
      id: 'formQuery',
      title,
      fields: rows,
      buttons: [
        { text: t('common.btnReset'), tap: () => this.reset() },
        {
          text: t('common.btnQuery'),
          id: 'btnSearch',
          tap: () => {
            this.close()
            onQuery()
          },
        },
      ],
    })
    addToTitleBar(
      html`<button type="button" id="btnShowSearch" aria-label=${t('common.btnQuery')} @click=${this.open}>
        ${icon('search')}
      </button>`,
    )
  }

  /** What was chosen from a picker is kept in hidden fields, which a form's own reset leaves as they are. */
  private reset(): void {
    this.form.reset()
    for (const field of this.form.querySelectorAll<HTMLInputElement>('[type=hidden]')) {
      field.value = ''
    }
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
