// A small form over the page. What is typed in it stays when it is closed and opened again.
import { html, nothing, openSheet, render, type Sheet, type TemplateResult } from '#kit'
import { askBeforeLoss, restoreFields, retryDicts, t, toJSON } from '#runtime'
import { tells } from './rowFields'

interface FormSheetOptions {
  id?: string
  /**
   * The record that the form is for, as it stands: what was typed before it was closed, or before the login ended, comes back
   * for the same one only. A form without it is always for the same; where that is made anew, it begins anew.
   */
  about?: unknown[]
  title: string
  fields: TemplateResult
  /** The last one is the main one, which Enter presses, too. */
  buttons: {
    text: string
    id?: string
    css?: string
    data?: string | number
    tap: (button: HTMLElement) => unknown
  }[]
  /** The user leaves it by the back key, the mask or the cross. */
  onClose?: () => void
  /** A tap beside it doesn't close it. */
  isFirm?: boolean
  /** People write more than a few words in it: whoever leaves the page is asked. One sheet of a page can be. */
  isLong?: boolean
}

interface NoteFieldOptions {
  name: string
  label: string
  id?: string
  rows?: number
  value?: string
}

/** Many notes travel in an address, where each character takes nine; servers refuse those of more than 8,000. */
const noteLength = 200

/** A field for several lines of text. */
export const noteField = ({
  name,
  label,
  id = name,
  rows = 2,
  value = '',
}: NoteFieldOptions): TemplateResult =>
  html`<label class="field">
    <span>${label}</span>
    <textarea id=${id} name=${name} rows=${rows} maxlength=${noteLength} .defaultValue=${value}></textarea>
  </label>`

interface TextRowOptions {
  name: string
  label: string
  /** Stands there at first, and again after a reset. */
  value?: string
  hint?: string
}

/** A row for one line of text, like those of a query panel. */
export function textRow({ name, label, value, hint }: TextRowOptions): TemplateResult {
  const row = html`<div class="row">
    <label for=${name}>${label}</label>
    <input
      id=${name}
      name=${name}
      value=${value ?? ''}
      placeholder=${hint ?? t('common.txtEnter')}
      autocomplete="off"
    />
  </div>`
  return tells(row, { label, fields: [{ name, begins: value }] })
}

export class FormSheet {
  private drawn: HTMLFormElement | undefined
  private sheet: Sheet | undefined

  constructor(private readonly options: FormSheetOptions) {
    // What was written before the page was loaded again counts as well.
    if (options.isLong) this.draw()
  }

  /** Drawn when somebody first asks for it: most are never opened, and a slow phone notices. */
  get form(): HTMLFormElement {
    return this.drawn ?? this.draw()
  }

  private draw(): HTMLFormElement {
    const { id, about, isLong } = this.options
    const form = document.createElement('form')
    this.drawn = form
    if (id) form.id = id
    if (about) form.dataset.about = about.join(' ')
    form.onsubmit = (event) => event.preventDefault()
    this.drawFields(form)
    if (isLong) askBeforeLoss(form)
    restoreFields(form)
    return form
  }

  private drawFields(form: HTMLFormElement): void {
    const { fields, buttons } = this.options
    const main = buttons.length - 1
    render(
      html`${fields}
        <div class="actions">
          ${buttons.map(
            ({ text, id, css = '', data, tap }, index) =>
              html`<button
                type=${index === main ? 'submit' : 'button'}
                class="btn ${index === main ? 'btn-primary' : ''} ${css}"
                id=${id ?? nothing}
                data=${data ?? nothing}
                @click=${({ currentTarget }: Event) => tap(currentTarget as HTMLElement)}
              >${text}</button>`,
          )}
        </div>`,
      form,
    )
  }

  /** Whoever taps twice opens it once: answers whether this tap did. */
  open = (): boolean => {
    if (this.drawn?.isConnected) return false
    const { title, onClose, isFirm } = this.options
    // Choices that couldn't be had before are asked for again.
    retryDicts()
    if (this.drawn) this.drawFields(this.drawn)
    this.sheet = openSheet(this.form, { title, onClose, isFirm })
    return true
  }

  close = (): void => this.sheet?.close()

  get values(): Record<string, string> {
    return toJSON(this.form)
  }
}
