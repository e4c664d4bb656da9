import { html, type TemplateResult } from '#kit'
import { openUrl } from '#runtime'
import { downloadFile } from '#runtime/files'

interface SheetActions<T> {
  /** The document's address on the server. */
  path: (loaded: T) => string
  when?: (loaded: T) => boolean
  showText: string
  downloadText: string
}

/** A sheet that was signed, or is to be signed: to look at, and to keep. */
export const sheetActions = <T>(options: SheetActions<T>) => {
  const { path, showText, downloadText } = options
  const when = (_: unknown, loaded: T) => options.when?.(loaded) ?? true
  const viewer = '/html/pdfjs/view/viewpdf.html'
  return [
    {
      text: showText,
      when,
      tap: (_: unknown, _button: unknown, loaded: T) =>
        openUrl(`${viewer}?file=${encodeURIComponent(path(loaded))}`),
    },
    {
      text: downloadText,
      when,
      tap: (_: unknown, _button: unknown, loaded: T) => downloadFile(path(loaded)),
    },
  ]
}

/** The same as rows among the fields, where the buttons below are for something else. */
export const sheetRows = <T>(loaded: T, options: SheetActions<T>): TemplateResult =>
  html`<section class="card">
    ${sheetActions(options).map(
      ({ text, tap }) =>
        html`<button
          type="button"
          class="row opens"
          @click=${({ currentTarget }: Event) => tap({}, currentTarget as HTMLElement, loaded)}
        ><span>${text}</span></button>`,
    )}
  </section>`
