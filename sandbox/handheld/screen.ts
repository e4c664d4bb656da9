// The handheld's screen: what the system itself draws around and over the app.
import { html, render, type TemplateResult } from 'lit-html'
import { say } from '../texts'

const element = (name: string) => {
  const made = document.createElement('div')
  made.className = name
  return made
}

/** Windows lie in it, the home screen beneath them, notices and system sheets over them. */
export const screen = element('screen')
export const home = element('home')
const over = element('over')
screen.append(home, over)

/** Things of the system that lie over the app, the latest last. `back` is what the back key does to one. */
const layers: { back: (() => void) | undefined }[] = []

/** The back key belongs to what lies on top; answers whether anything took it. */
export function backInLayers(): boolean {
  const top = layers.filter((layer) => layer.back).pop()
  top?.back?.()
  return !!top
}

/** Lays something over the app; answers how to take it away. */
export function lay(content: HTMLElement, back?: () => void): () => void {
  const layer = { back }
  layers.push(layer)
  over.append(content)
  return () => {
    if (layers.includes(layer)) layers.splice(layers.indexOf(layer), 1)
    content.remove()
  }
}

/** A system sheet from below: resolves with the tapped button's value, with nothing for cancel and the back key. */
export function ask<T>(
  title: string,
  content: TemplateResult | string,
  buttons: { text: string; value: T; main?: boolean }[] = [],
): Promise<T | undefined> {
  return new Promise((resolve) => {
    const sheet = element('sheet-mask')
    const answer = (value?: T) => {
      close()
      resolve(value)
    }
    render(
      html`<section class="sheet" role="dialog" aria-label=${title}>
        <h2>${title}</h2>
        <div class="sheet-text">${content}</div>
        ${buttons.map(
          ({ text, value, main }) =>
            html`<button class=${main ? 'btn btn-primary' : 'btn'} @click=${() => answer(value)}>${text}</button>`,
        )}
        <button class="btn" @click=${() => answer()}>${buttons.length ? say('Cancel', '取消') : say('Close', '关闭')}</button>
      </section>`,
      sheet,
    )
    const close = lay(sheet, () => answer())
  })
}
