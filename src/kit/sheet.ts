// Sheets that rise from the lower edge: a screen's own content, a list to choose from, a few actions.
import { html, nothing, render, type TemplateResult } from 'lit-html'
import { repeat } from 'lit-html/directives/repeat.js'
import { icon } from './icon'
import { openLayer } from './layers'
import { texts } from './texts'

export interface Sheet {
  /** Where the content stands. Render into it again to redraw. */
  element: HTMLElement
  /** Closes without asking `onClose`. */
  close(): void
}

interface SheetOptions {
  title?: string
  buttons?: { text: string; kind?: 'primary' | 'default' | 'danger'; tap: (sheet: Sheet) => void }[]
  /** The user wants to leave by the back key, the mask or the cross; false keeps the sheet open. */
  onClose?: () => boolean | void
  /** A tap beside it doesn't close it, as where the user goes elsewhere for what has to be entered. */
  isFirm?: boolean
}

export function openSheet(
  content: TemplateResult | HTMLElement,
  { title, buttons, onClose, isFirm }: SheetOptions = {},
): Sheet {
  const layer = document.createElement('div')
  layer.className = 'layer'
  const leave = () => {
    if (onClose?.() !== false) sheet.close()
  }
  render(
    html`<div class="weui-mask" @click=${isFirm ? nothing : leave}></div>
      <section class="sheet" role="dialog" aria-modal="true" aria-label=${title ?? nothing}>
        <header>
          <h2>${title}</h2>
          <button type="button" aria-label=${texts.close} @click=${leave}>${icon('x')}</button>
        </header>
        <div class="sheet-body"></div>
        ${
          buttons?.length
            ? html`<footer class="actions">
                ${buttons.map(
                  ({ text, kind = 'default', tap }) =>
                    html`<button type="button" class="btn btn-${kind}" @click=${() => tap(sheet)}>${text}</button>`,
                )}
              </footer>`
            : nothing
        }
      </section>`,
    layer,
  )
  const element = layer.querySelector<HTMLElement>('.sheet-body')!
  if (content instanceof HTMLElement) element.append(content)
  else render(content, element)
  const sheet = { element, close: openLayer(layer, leave) }
  return sheet
}

/** A sheet that answers once: with a choice, or with undefined when the user leaves. */
export function choose<T>(
  title: string | undefined,
  draw: (answer: (value: T) => void, redraw: () => void) => TemplateResult,
): Promise<T | undefined> {
  return new Promise((resolve) => {
    const answer = (value: T) => {
      sheet.close()
      resolve(value)
    }
    const redraw = () => render(draw(answer, redraw), sheet.element)
    const sheet = openSheet(draw(answer, redraw), { title, onClose: () => resolve(undefined) })
    sheet.element.querySelector('[aria-pressed=true]')?.scrollIntoView({ block: 'center' })
  })
}

export function actionSheet<T extends string>(
  items: { value: T; text: string; danger?: boolean }[],
  { title }: { title?: string } = {},
): Promise<T | undefined> {
  return choose<T>(
    title,
    (answer) =>
      html`${items.map(
        ({ value, text, danger }) =>
          html`<button type="button" class="choice ${danger ? 'danger' : ''}" @click=${() => answer(value)}>
          ${text}
        </button>`,
      )}`,
  )
}

/** More rows than this are drawn only when the list is scrolled to them. */
const screenful = 60

/** Lets the user choose one entry of a list; long lists can be searched. */
export function pickFromList<T extends { value: string | number; text: string }>(
  items: T[],
  { title }: { title?: string } = {},
): Promise<T | undefined> {
  let words = ''
  let shown = screenful

  return choose<T>(title, (choice, redraw) => {
    const found = items.filter(({ text }) => String(text).toLowerCase().includes(words))
    const search = html`<form
      class="search-bar"
      @submit=${(event: Event) => {
        event.preventDefault()
        if (words && found[0]) choice(found[0])
      }}
    >
      <input
        type="search"
        placeholder=${texts.search}
        ?data-focus=${matchMedia('(hover: hover)').matches}
        @input=${(event: Event) => {
          const input = event.target as HTMLInputElement
          words = input.value.trim().toLowerCase()
          shown = screenful
          redraw()
          input.form!.nextElementSibling!.scrollTop = 0
        }}
      />
    </form>`
    return html`${items.length > 12 ? search : nothing}
      <div
        class="choices"
        @scroll=${({ target }: Event) => {
          const { scrollHeight, scrollTop, clientHeight } = target as HTMLElement
          if (shown >= found.length || scrollHeight - scrollTop - clientHeight > 400) return
          shown += screenful
          redraw()
        }}
      >
        ${repeat(
          found.slice(0, shown),
          (item) => item,
          (item) =>
            html`<button type="button" class="choice" @click=${() => choice(item)}>${item.text}</button>`,
        )}
        ${found.length ? nothing : html`<p class="state-box">${texts.empty}</p>`}
      </div>`
  })
}
